/*
 * Checks the last scene of a shoot-out in its finished state, for a home win, an away win and no
 * stated winner, which gives a white disc.
 */
import { expect, test } from 'vitest'
import { RGB } from '../../../../../core/theme/RGB'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { drawn } from '../../testing/drawn'
import { FootballShootoutFinalScene } from './FootballShootoutFinalScene'

test.each([
  ['home', 'rgb(255, 0, 0)'],
  ['away', 'rgb(0, 0, 255)'],
  [undefined, 'rgb(255, 255, 255)'],
] as const)('a shoot-out leads to the winner that is stated: %s', (side, winner) => {
  const colours = { homeColour: RGB.fromHex(0xff0000), awayColour: RGB.fromHex(0x0000ff) }
  const look = presentation(moment('shootout_final', { side }), colours)
  const [stage] = FootballShootoutFinalScene.stages
  const marks = drawn((context) =>
    stage!.draw(context, { width: 150, height: 78 }, look, look.startedAt + 60_000),
  )
  // The winner's disc is the scene's one fill; all the rest is stroked.
  expect(marks.filter(({ kind }) => kind === 'fill').map(({ color }) => color)).toEqual([winner])
  // Relies on the scene stroking the home side first and the away side second.
  expect(marks.slice(0, 2).map(({ color }) => color)).toEqual(['rgb(255, 0, 0)', 'rgb(0, 0, 255)'])
})
