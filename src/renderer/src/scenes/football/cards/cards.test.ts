/*
 * Draws the red card scene at one instant and compares the colours of its fills in drawing order,
 * the card before the player. The lane's lines are strokes and do not count.
 */
import { expect, test } from 'vitest'
import type { Side } from '../../../../../core/model/Incident'
import { RGB } from '../../../../../core/theme/RGB'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { drawn } from '../../testing/drawn'
import { FootballRedCardScene } from './FootballRedCardScene'

/** The colours of what is filled half a second after a red card. */
function filled(side: Side | undefined, width = 150) {
  // Blue sets the away side apart from the white expected for home.
  const look = presentation(moment('red_card', { side }), { awayColour: RGB.fromHex(0x0000ff) })
  const [stage] = FootballRedCardScene.stages
  // At this instant the player is still large enough to be drawn and the gate has not begun, hence
  // two fills.
  const marks = drawn((context) => stage!.draw(context, { width, height: 78 }, look, look.startedAt + 500))
  return marks.filter(({ kind }) => kind === 'fill').map(({ color }) => color)
}

test('a red card is red, whoever is sent off; the player is in the colour of their side', () => {
  const red = 'rgb(229, 56, 59)'
  expect(filled('away')).toEqual([red, 'rgb(0, 0, 255)'])
  expect(filled('home')).toEqual([red, 'rgb(255, 255, 255)'])
  // A moment without a side still draws its player, in the same white as home.
  expect(filled(undefined)).toEqual([red, 'rgb(255, 255, 255)'])
  // No room for a lane beside it.
  expect(filled('away', 8)).toEqual([red])
})
