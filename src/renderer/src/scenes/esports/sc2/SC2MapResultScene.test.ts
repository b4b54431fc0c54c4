/*
 * Checks who ends up with the contested cells by drawing the scene's first stage with reduced
 * motion and counting the recorded fills by colour and half.
 */
import { expect, test } from 'vitest'
import { previewPresentation } from '../../../gallery/previewPresentation'
import { drawn } from '../../testing/drawn'
import { SC2MapResultScene } from './SC2MapResultScene'

const colours = { homeColour: { r: 1, g: 0, b: 0 }, awayColour: { r: 0, g: 0, b: 1 } }

/** How many cells are filled in a colour in each half of the stage, once all has settled. */
function filled(side: 'home' | 'away' | 'none', colour: string): { left: number; right: number } {
  const look = previewPresentation({
    recipeId: 'esports.starcraft-2.map_result.v1',
    side,
    variant: 'reducedMotion',
  })!
  const [stage] = SC2MapResultScene.stages
  const cells = drawn((canvas) =>
    stage!.draw(canvas, { width: 150, height: 76 }, { ...look, ...colours }, look.startedAt),
  ).filter(({ kind, color }) => kind === 'fill' && color === colour)
  // The stage is 150 wide, so its middle is at 75. The landed cell nearest to it is centred about
  // 17 away, so the halves are told apart clearly.
  const left = cells.filter(({ path }) => path.boundingRect.midX < 75).length
  return { left, right: cells.length - left }
}

test("the contested cells join the winner's cluster on its own side of the bar", () => {
  // Six are the three cells of the winner's own cluster and the three contested ones that landed
  // beside it.
  expect(filled('home', 'rgb(255, 0, 0)')).toEqual({ left: 6, right: 0 })
  expect(filled('away', 'rgb(0, 0, 255)')).toEqual({ left: 0, right: 6 })
})

test('without a winner nobody takes them', () => {
  for (const colour of ['rgb(255, 0, 0)', 'rgb(0, 0, 255)']) {
    expect(filled('none', colour)).toEqual({ left: 0, right: 0 })
  }
})
