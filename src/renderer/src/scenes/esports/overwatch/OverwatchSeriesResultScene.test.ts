/*
 * Checks how many checkpoints the result scene draws and where, by recording its shapes and
 * keeping the filled ones near the top. A preview entry is given another score and drawn at time
 * 0. Its reducedMotion variant must show the passed checkpoints there already, as unlit dots are
 * only stroked.
 */
import { expect, test } from 'vitest'
import { previewPresentation } from '../../../gallery/previewPresentation'
import { drawn } from '../../testing/drawn'
import { OverwatchSeriesResultScene } from './OverwatchSeriesResultScene'

/** Where the checkpoints stand: the small dots above the rail. */
function checkpoints(home: number, away: number, resultOnly = false): number[] {
  const look = previewPresentation({
    recipeId: 'esports.ow.series_result.v1',
    side: 'home',
    variant: 'reducedMotion',
  })!
  const { context, ...entry } = look.entry
  const result = { ...entry, scoreAfter: { home, away }, context: { ...context, resultOnly } }
  const [stage] = OverwatchSeriesResultScene.stages
  const size = { width: 150, height: 76 }
  // On this stage the dots end at about 31.3, while the payload reaches well below 32.
  return drawn((canvas) => stage!.draw(canvas, size, { ...look, entry: result }, 0))
    .filter(({ kind, path }) => kind === 'fill' && path.boundingRect.maxY < 32)
    .map(({ path }) => path.boundingRect.midX)
}

test('the payload passes a checkpoint for each map played, evenly spaced before the seal', () => {
  const places = checkpoints(2, 1)
  expect(places).toHaveLength(3)
  for (const [index, x] of [37.548, 57.192, 76.836].entries()) expect(places[index]).toBeCloseTo(x, 2)
  // Eleven maps are capped at seven dots.
  expect([checkpoints(4, 3), checkpoints(6, 5)].map(({ length }) => length)).toEqual([7, 7])
  expect(checkpoints(2, 1, true)).toEqual([])
})
