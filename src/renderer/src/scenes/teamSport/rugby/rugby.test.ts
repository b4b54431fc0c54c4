/*
 * Plays rugby scenes into a recorder and judges them by the bounds of what was painted, so no
 * pixels are compared. Each test builds a presentation, finds its scene by recipe id and draws the
 * first stage at chosen times.
 */
import { expect, test } from 'vitest'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { drawn } from '../../testing/drawn'
import { rugby } from '.'

const size = { width: 150, height: 78 }

test.each(['try', 'converted_try', 'kickoff'] as const)('the ball of a %s is in one flow', (kind) => {
  const look = presentation(moment(kind, { key: { sport: 'rugby', kind }, side: 'home' }))
  const [stage] = rugby.scenes[look.recipe.id]!.stages
  /** The ball lies over everything else. */
  const ballAt = (t: number) => {
    // The duration is in seconds and the date in milliseconds, hence the 1000.
    const date = look.startedAt + t * look.recipe.durations.notchAction * 1000
    const marks = drawn((context) => stage!.draw(context, size, look, date))
    // The ball's outline and seam are strokes, so the last fill is its body.
    return marks.findLast((mark) => mark.kind === 'fill')!.path.boundingRect
  }
  const path = Array.from({ length: 201 }, (_, step) => ballAt(step / 200))
  const strides = path
    .slice(1)
    .map((ball, step) => Math.hypot(ball.midX - path[step]!.midX, ball.midY - path[step]!.midY))
  // Samples lie 1/200 of the motion apart, so a jump between two beats shows as one long stride.
  expect(Math.max(...strides)).toBeLessThan(4)
  expect(path.at(-1)!.midX - path[0]!.midX).toBeGreaterThan(60)
})

test('extra time has room beyond both ends of the pitch on the tallest stage', () => {
  const kind = 'extra_time_start'
  const look = presentation(moment(kind, { key: { sport: 'rugby', kind } }))
  const [stage] = rugby.scenes[look.recipe.id]!.stages
  const tallest = { width: 150, height: 108 }
  const marks = drawn((context) => stage!.draw(context, tallest, look, look.startedAt + 60_000))
  const bands = marks.filter((mark) => mark.kind === 'fill').map(({ path }) => path.boundingRect)
  // Comparing with two values also demands that exactly two fills were painted.
  expect(bands.map(({ minX, maxX }) => minX > 0 && maxX < tallest.width)).toEqual([true, true])
})
