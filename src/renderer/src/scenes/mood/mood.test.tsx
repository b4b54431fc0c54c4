// @vitest-environment happy-dom
import { cleanup, render } from '@testing-library/react'
import { afterEach, describe, expect, test } from 'vitest'
import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { RGB } from '../../../../core/theme/RGB'
import { moment } from '../../../../testing/moment'
import { presentation } from '../../../../testing/presentation'
import { drawn } from '../testing/drawn'
import { drawMood } from './drawMood'
import { MoodLayer } from './MoodLayer'
import { MoodMath } from './MoodMath'
import { unit } from './unit'

afterEach(cleanup)

const region = { width: 480, height: 88 }

/** An important scene moves for 1.2 s and stays for 1.5 s more. */
const goal = (fields: Partial<ScenePresentation>) => presentation(moment('goal'), fields)

function marksOf(scene: ScenePresentation, seconds: number) {
  // `startedAt` and the date are in milliseconds, the tests' moments in seconds.
  return drawn((context) => drawMood(context, region, scene, scene.startedAt + seconds * 1000))
}

test('what a seed decides is the same for ever', () => {
  // Compared to the last digit, up to the largest 64-bit seed: another constant or shift in `unit`
  // would move every piece and stroke of a known seed.
  expect([unit(0n, 0, 1), unit(1n, 7, 3), unit(2n ** 64n - 1n, 39, 5)]).toEqual([
    0.5079605879681605, 0.17204362768835668, 0.40533893714250957,
  ])
})

describe('confetti', () => {
  const won = (fields: Partial<ScenePresentation> = {}) =>
    goal({ mood: 'celebrate', moodSide: 'away', awayColour: RGB.fromHex(0xff0000), seed: 2n, ...fields })

  test('falls from above the scene until the scene ends', () => {
    // The 40 launches spread over 1.2 s, one each 0.03 s. At 1.1 s pieces 0 to 36 are out and none
    // has landed; at 2.69 s only 37 to 39 still fall. The last would land at 2.77 s, but the
    // scene's end at 2.7 s takes it away.
    const counts = [0, 0.05, 1.1, 2.69, 2.7].map((seconds) => marksOf(won(), seconds).length)
    expect(counts).toEqual([1, 2, 37, 3, 0])
    expect(MoodMath.piece(0, 2n, 0, 1.2, region)).toMatchObject({ point: { y: -6 }, opacity: 1 })
    // The fade fills the last 0.4 s of a 1.6 s fall: (1.6 - 1.3) / 0.4 = 0.75.
    expect(MoodMath.piece(0, 2n, 1.3, 1.2, region)?.opacity).toBeCloseTo(0.75)
    expect(MoodMath.piece(0, 2n, 1.6, 1.2, region)).toBeUndefined()
  })

  test('has the colours of the side, white and amber', () => {
    // By 0.1 s four pieces are out. Seed 2 leaves 2 when divided by 3, so the colour indices run
    // 2, 0, 1, 2 and amber begins.
    const colours = (scene: ScenePresentation) => marksOf(scene, 0.1).map(({ color }) => color)
    const [red, white, amber] = ['rgb(255, 0, 0)', 'rgb(255, 255, 255)', 'rgb(255, 176, 0)']
    expect(colours(won())).toEqual([amber, red, white, amber])
    expect(colours(won({ moodSide: 'home' }))).toEqual([amber, white, white, amber])
  })

  test('lies at the bottom where nothing may move', () => {
    const still = won({ variant: 'reducedMotion' })
    const [half, whole] = [0.075, 60].map((seconds) => marksOf(still, seconds))
    expect(half!.map(({ alpha }) => alpha)).toEqual(Array(14).fill(0.5))
    expect(whole!.map(({ path }) => path)).toEqual(half!.map(({ path }) => path))
    // Resting centres lie 4 to 16 points above the bottom, within the band of 20.
    for (const { path } of whole!) expect(path.boundingRect.midY).toBeGreaterThan(region.height - 20)
  })
})

test('a loss darkens the scene for good, and a few strokes drift down once', () => {
  const lost = goal({ mood: 'commiserate', moodSide: 'home' })
  // The veil is painted first, halfway up its 0.6 s ramp to 0.2. Only the strokes that start at 0
  // and 0.2 s are out; the third waits until 0.4 s.
  const [veil, ...strokes] = marksOf(lost, 0.3)
  expect(veil!.alpha).toBeCloseTo(0.1)
  expect(strokes).toHaveLength(2)
  // Long after the end the veil alone is left, at full strength. Reduced motion has that same
  // picture from the first frame.
  expect(marksOf(lost, 9).map(({ alpha }) => alpha)).toEqual([0.2])
  expect(marksOf({ ...lost, variant: 'reducedMotion' }, 0).map(({ alpha }) => alpha)).toEqual([0.2])
})

test('most scenes have no mood', () => {
  const layers = [goal({}), goal({ mood: 'celebrate' })].map(
    (scene) => render(<MoodLayer presentation={scene} />).container.childElementCount,
  )
  expect(layers).toEqual([0, 1])
})
