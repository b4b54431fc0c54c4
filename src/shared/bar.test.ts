/*
 * Checks the score bar's sizes and the round trip of a scene. Sizes and the largest fitting scale
 * rest on the clamp to whole steps, so the tables start there. The last test turns a presentation
 * into its wire form, copies that and rebuilds it.
 */
import { expect, test } from 'vitest'
import { AnimationRegistry } from '../core/animations/AnimationRegistry'
import { PresentationEntry } from '../core/animations/PresentationEntry'
import { ScenePresentation } from '../core/animations/ScenePresentation'
import type { AnimationReason } from '../core/moments/AnimationEligibility'
import { moment } from '../testing/moment'
import { BarScene } from './BarScene'
import { barLayoutVars, barSizesAt, clampBarScale, maxBarScale, restFromWindow } from './barSizes'

// What isn't finite gives the standard 1; the rest is clamped, then rounded to a step: 0.83 lies
// 0.6 steps above 0.8 and becomes 0.85.
test.each([
  [Number.NaN, 1],
  [Number.NEGATIVE_INFINITY, 1],
  [-5, 0.8],
  [0.1 + 0.05, 0.8],
  [0.83, 0.85],
  [1.024, 1],
  [100, 2],
])('a scale of %d becomes %d', (asked, scale) => {
  expect(clampBarScale(asked)).toBe(scale)
})

// Lengths are rounded to four one by one: at 0.95 the width 285 becomes 284, and the scene's
// height is 52 + 84 = 136.
test.each([
  [0.8, [240, 44], [384, 116]],
  [0.95, [284, 52], [456, 136]],
  [1, [300, 56], [480, 144]],
  [1.25, [376, 72], [600, 184]],
  [1.5, [452, 84], [720, 216]],
  [7, [600, 112], [960, 288]],
])('the windows at %d', (scale, rest, scene) => {
  const sizes = barSizesAt(scale)
  expect([sizes.rest.width, sizes.rest.height]).toEqual(rest)
  expect([sizes.scene.width, sizes.scene.height]).toEqual(scene)
})

// 960 + 16 = 976 just holds scale 2, and one pixel less costs a step. No scale fits the first
// area, which still gets the smallest.
test.each([
  [400, 100, 0.8],
  [600, 300, 1.2],
  [800, 560, 1.6],
  [976, 304, 2],
  [975, 304, 1.95],
])('a work area of %d × %d holds the bar at %d', (width, height, scale) => {
  expect(maxBarScale({ width, height })).toBe(scale)
})

test('the bar keeps its layout and fills its window by zoom', () => {
  expect(restFromWindow(0, 56)).toBeUndefined()
  expect(restFromWindow(300, 0)).toBeUndefined()
  // The zoom follows the rounded window width, so it is 452 / 300 rather than 1.5.
  const layout = barLayoutVars(restFromWindow(452, 84)!)
  expect(layout).toMatchObject({ restWidth: 452, restHeight: 84, zoom: 452 / 300, layoutWidth: 300 })
  expect(layout.layoutHeight * layout.zoom).toBeCloseTo(84)
})

test.each<[bigint, string, AnimationReason[]]>([
  [0n, '0', []],
  [2n ** 64n - 1n, '18446744073709551615', ['teamFollow', 'matchFollow']],
])('a scene with seed %d comes back as it went out', (seed, text, reasons) => {
  const presentation = ScenePresentation.make({
    entry: PresentationEntry.make(moment('goal'), new Set(reasons)),
    recipe: AnimationRegistry.shared.recipe({ sport: 'football', kind: 'goal' }),
    variant: 'full',
    seed,
    startedAt: 5,
  })
  const wire = BarScene.wire(presentation)
  expect(wire.seed).toBe(text)
  expect(wire.entry.reasons).toEqual(reasons)
  const back = BarScene.presentation(structuredClone(wire))
  expect(back).toEqual(presentation)
  // Equality of sets ignores order, so the list checks that as well.
  expect([...back.entry.reasons]).toEqual(reasons)
})
