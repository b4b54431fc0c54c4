/*
 * Tests the goal scenes by what they draw: `marksAt` builds a moment, finds its scene by recipe id
 * and collects the marks of one frame. The tests then pick marks by their place in the drawing
 * order or by line width, so a change to that order in a scene can break them. They cover
 * direction and colour, detail updates, scenes that take no side, the score's tick and the gap of
 * a missed penalty.
 */
import { describe, expect, test } from 'vitest'
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import type { Side } from '../../../../../core/model/Incident'
import type { MomentKind } from '../../../../../core/moments/MomentKind'
import { RGB } from '../../../../../core/theme/RGB'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { drawn } from '../../testing/drawn'
import { footballGoals } from '.'

const colours = { homeColour: RGB.fromHex(0xff0000), awayColour: RGB.fromHex(0x0000ff) }
const size = { width: 150, height: 78 }

/** What a scene shows at a part of its action, from 0 to 1. */
function marksAt(t: number, kind: MomentKind, side?: Side, fields: Partial<ScenePresentation> = colours) {
  // Seed 0 makes each `choice` return 1, so frames can be compared; `fields` comes last and may
  // replace it.
  const look = presentation(moment(kind, { side }), { seed: 0n, ...fields })
  const { id, durations } = look.recipe
  // Turns the part of the action into seconds, since the stage is drawn by date: the compact
  // variant runs for 0.8 s, the other for as long as its recipe says.
  const seconds = t * (look.variant === 'compact' ? 0.8 : durations.notchAction)
  const [stage] = footballGoals.scenes[id]!.stages
  return drawn((context) => stage!.draw(context, size, look, look.startedAt + seconds * 1000))
}

describe('a goal', () => {
  /** The trail is the one thing in a colour; the ball is drawn last. */
  const shot = (side?: Side, fields?: Partial<ScenePresentation>) => {
    // Just before the strike ends at 0.55, so the ball is nearly at the net and its trail is still
    // there.
    const marks = marksAt(0.54, 'goal', side, fields)
    const trail = marks.find(({ line }) => line?.width === 2)
    return { colour: trail?.color, ball: marks.at(-1)!.path.boundingRect }
  }

  test('flies into the net of the side that concedes, in the colour of the one that scores', () => {
    const [home, away, nobody] = [shot('home'), shot('away'), shot()]
    expect([home.colour, away.colour, nobody.colour]).toEqual([
      'rgb(255, 0, 0)',
      'rgb(0, 0, 255)',
      'rgb(255, 255, 255)',
    ])
    expect(home.ball.midX).toBeGreaterThan(125)
    // With the same seed the two halves mirror each other across the width of 150.
    expect(away.ball.midX).toBeCloseTo(150 - home.ball.midX)
    expect(nobody.ball.midY).toBeLessThan(25)
    // With no team colours given, the trail falls back to white.
    expect(shot('home', {}).colour).toBe('rgb(255, 255, 255)')
  })

  test('is not scored again when only its details change', () => {
    const details = presentation(moment('goal', { side: 'home' })).entry
    const fields = { ...colours, variant: 'compact', entry: { ...details, isDetailUpdate: true } } as const
    // A detail update must show the finished picture from its first frame, the same as the end of
    // a full run.
    expect(marksAt(0, 'goal', 'home', fields)).toEqual(marksAt(1, 'goal', 'home'))
  })
})

test.each(['own_goal', 'goal_disallowed', 'correction'] as const)('%s is nobody’s', (kind) => {
  // The second call drops both the side and the colours, so a scene that used either would differ.
  expect(marksAt(0.5, kind, 'away')).toEqual(marksAt(0.5, kind, undefined, {}))
})

test.each([
  ['home', [1, 0]],
  ['away', [0, 1]],
  [undefined, [1, 1]],
] as const)('the block of the side whose score rose ticks: %s', (side, ticks) => {
  // Mark 0 is the pitch; the two blocks follow it.
  const blocks = (t: number) => marksAt(t, 'score_update', side).slice(1, 3)
  const tops = (t: number) => blocks(t).map(({ path }) => path.boundingRect.minY)
  const [peak, rest] = [tops(0.835), tops(1)]
  // In units of the scene's hop, 0.06 of the height: 1 is a full tick and 0 is a block that stayed
  // put.
  expect(rest.map((top, index) => (top - peak[index]!) / (0.06 * size.height))).toEqual(
    ticks.map((tick) => expect.closeTo(tick)),
  )
})

test.each([0n, 1n])('a missed penalty passes the target clear of its edge (seed %s)', (seed) => {
  // From 0.6 to 1, when the ring has reached its narrow size.
  const gaps = Array.from({ length: 41 }, (_, step) => {
    const marks = marksAt(0.6 + step / 100, 'penalty_missed', 'home', { seed })
    // The spot is drawn first, the ring second and the ball last.
    const [target, ball] = [marks[1]!.path.boundingRect, marks.at(-1)!.path.boundingRect]
    const apart = Math.hypot(ball.midX - target.midX, ball.midY - target.midY)
    return apart - target.width / 2 - ball.width / 2
  })
  // The scene's clearance leaves 4 between the two edges; the small allowance is for rounding.
  expect(Math.min(...gaps)).toBeGreaterThanOrEqual(4 - 1e-6)
})
