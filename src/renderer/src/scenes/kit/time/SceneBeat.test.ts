/*
 * Follows the settling and the fade of a scene through time, then the curves beneath them. Each
 * row pairs seconds since the start with the expected `t` and opacity by index, so its three lists
 * must be equally long.
 */
import { expect, test } from 'vitest'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { cubic, mix, pulse, quadratic, segment } from '../motion'
import { sceneBeat, sceneBeatOnce } from './SceneBeat'

// An important moment's action lasts 1.2 s.
test.each([
  ['full', false, [-1, 0, 0.6, 1.2, 60], [0, 0, 0.5, 1, 1], [1, 1, 1, 1, 1]],
  ['compact', false, [-1, 0, 0.4, 0.8, 60], [0.2, 0.2, 0.6, 1, 1], [1, 1, 1, 1, 1]],
  ['compact', true, [0, 0.08, 0.16, 60], [1, 1, 1, 1], [0, 0.5, 1, 1]],
  ['reducedMotion', true, [0, 0.075, 0.15, 60], [1, 1, 1, 1], [0, 0.5, 1, 1]],
] as const)(
  'a %s scene keeps its beat (only a detail: %s)',
  (variant, isDetailUpdate, seconds, ts, opacities) => {
    const shown = presentation(moment('goal', { isDetailUpdate }), { variant })
    const beats = seconds.map((passed) => sceneBeatOnce(shown, shown.startedAt + passed * 1000))
    for (const [index, { t, opacity }] of beats.entries()) {
      expect([t, opacity]).toEqual([expect.closeTo(ts[index]!), expect.closeTo(opacities[index]!)])
    }
    // `sceneBeat` takes no notice of a detail update, so even that row starts opaque here, where
    // `sceneBeatOnce` starts at 0.
    if (variant === 'compact') expect(sceneBeat(shown, shown.startedAt).opacity).toBe(1)
  },
)

test('a beat begins and ends exactly', () => {
  // A segment without length steps straight from 0 to 1 at its start.
  expect([0.49, 0.5].map((t) => segment(t, 0.5, 0.5))).toEqual([0, 1])
  expect([-1, 0, 0.5, 1, 1.3].map((t) => pulse(t))).toEqual([0, 0, 1, 0, 0])
  for (const curve of [cubic, quadratic]) {
    for (const ease of Object.values(curve)) expect([-1, 0, 1, 2].map(ease)).toEqual([0, 0, 1, 1])
    expect([curve.in(0.5) < 0.5, curve.out(0.5) > 0.5, curve.inOut(0.5)]).toEqual([true, true, 0.5])
  }
  // `mix` runs on past 1: 0 + 4 × 1.5 = 6 and 10 − 10 × 1.5 = −5.
  expect(mix({ x: 0, y: 10 }, { x: 4, y: 0 }, 1.5)).toEqual({ x: 6, y: -5 })
})
