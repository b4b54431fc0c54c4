/*
 * Counts the tiles that the scene draws for a given score, by counting strokes, since the tray and
 * the clamp are only filled. The number does not depend on `t`, so one drawing at 0 will do.
 */
import { expect, test } from 'vitest'
import { previewPresentation } from '../../../gallery/previewPresentation'
import { drawn } from '../../testing/drawn'
import { CS2SeriesResultScene } from './CS2SeriesResultScene'

/** The map tiles in the tray, which alone have an outline. */
function tiles(side: 'home' | 'away' | 'none', home: number, away: number, resultOnly = false): number {
  const look = previewPresentation({
    recipeId: 'esports.cs-go.series_result.v1',
    side,
    variant: 'reducedMotion',
  })!
  const { context, ...entry } = look.entry
  const result = { ...entry, scoreAfter: { home, away }, context: { ...context, resultOnly } }
  const [stage] = CS2SeriesResultScene.stages
  const size = { width: 150, height: 78 }
  return drawn((canvas) => stage!.draw(canvas, size, { ...look, entry: result }, 0)).filter(
    ({ kind }) => kind === 'stroke',
  ).length
}

test("the tray holds the winner's maps, or all that were played when nobody has won", () => {
  expect([tiles('home', 2, 1), tiles('away', 2, 3), tiles('none', 1, 1)]).toEqual([2, 3, 2])
  // Nine maps were played, but the tray takes seven at most.
  expect(tiles('none', 5, 4)).toBe(7)
  expect(tiles('home', 1, 0, true)).toBe(0)
})
