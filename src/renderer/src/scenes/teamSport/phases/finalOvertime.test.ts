/*
 * Plays the whole final overtime animation in 101 steps for two sports and measures how much of
 * the overtime shows beside the posts. It relies on the order of drawing: the first fill must be
 * the overtime and the others the posts.
 */
import { expect, test } from 'vitest'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { sceneFor } from '../../sceneRegistry'
import { drawn } from '../../testing/drawn'

test.each(['basketball', 'american-football'] as const)('in %s no post ever hides the overtime', (sport) => {
  const look = presentation(moment('final_overtime', { key: { sport, kind: 'final_overtime' } }))
  const [stage] = sceneFor(look).stages
  const seen = Array.from({ length: 101 }, (_, step) => {
    const date = look.startedAt + (step / 100) * look.recipe.durations.notchAction * 1000
    const fills = drawn((context) => stage!.draw(context, { width: 150, height: 78 }, look, date)).filter(
      ({ kind }) => kind === 'fill',
    )
    const [overtime, ...posts] = fills.map(({ path }) => path.boundingRect)
    // What the posts leave free to the right of them.
    const free = Math.max(...posts.filter(({ minX }) => minX < overtime!.maxX).map(({ maxX }) => maxX))
    // An overtime from 100 to 120 with a post reaching to 110 leaves 10. With no post in reach,
    // its own left edge counts.
    return overtime!.maxX - Math.max(overtime!.minX, free)
  })
  expect(Math.min(...seen)).toBeGreaterThan(1.9)
})
