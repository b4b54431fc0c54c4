/*
 * Guards the sport table against two sports sharing an icon.
 */
import { expect, test } from 'vitest'
import { allSport } from '../../../../core/model/Sport'
import { SportStyle } from '../../../../core/model/SportStyle'
import { glyphFor } from './glyphFor'

test('every sport has an icon of its own, by which it is chosen in My Week', () => {
  // A shared icon would overwrite the earlier sport, leaving fewer values than sports.
  const icons = new Map(allSport.map((sport) => [glyphFor(SportStyle.of(sport).glyph), sport]))
  expect([...icons.values()]).toEqual(allSport)
})
