/*
 * Checks how many plates the series result scene paints, and in what role, for given scores. The
 * helper takes a preview presentation, replaces its score and `resultOnly`, records what `draw`
 * paints, and sorts the fills by colour. A `t` of 0 is enough, since only the ribbon changes with
 * `t`.
 */
import { expect, test } from 'vitest'
import { previewPresentation } from '../../../gallery/previewPresentation'
import { drawn } from '../../testing/drawn'
import { CoDSeriesResultScene } from './CoDSeriesResultScene'

/** The plates beside the ribbon and those that it is woven through, once all stands still. */
function plates(side: 'home' | 'away' | 'none', home: number, away: number, resultOnly = false) {
  const recipeId = 'esports.cod-mw.series_result.v1'
  const look = previewPresentation({ recipeId, side, variant: 'reducedMotion' })!
  const { context, ...entry } = look.entry
  const result = { ...entry, scoreAfter: { home, away }, context: { ...context, resultOnly } }
  const [stage] = CoDSeriesResultScene.stages
  const size = { width: 150, height: 78 }
  const marks = drawn((canvas) => stage!.draw(canvas, size, { ...look, entry: result }, 0))
  // The black fills are dropped because `weave` paints a patch in the surface colour under every
  // second plate, which would otherwise count as a plate.
  const plates = marks.filter(({ kind, color }) => kind === 'fill' && color !== 'rgb(0, 0, 0)')
  const woven = plates.filter(({ color, alpha }) => color === 'rgb(255, 255, 255)' && alpha === 1).length
  return { beside: plates.length - woven, woven }
}

test("the ribbon is woven through the winner's maps alone, at most seven", () => {
  expect(plates('home', 3, 1)).toEqual({ beside: 1, woven: 3 })
  // Both scores exceed the cap, so 9 and 8 each become 7.
  expect(plates('away', 9, 8)).toEqual({ beside: 7, woven: 7 })
  expect(plates('none', 2, 2)).toEqual({ beside: 4, woven: 0 })
  expect(plates('home', 1, 0, true)).toEqual({ beside: 0, woven: 0 })
})
