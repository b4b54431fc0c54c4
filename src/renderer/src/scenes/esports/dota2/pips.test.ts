/*
 * Checks the order, spacing, limit and squeezing of the pips' row, with a radius of 5 throughout.
 */
import { expect, test } from 'vitest'
import { pipRow } from './pips'

const row = (home: number, away: number, room = 100) =>
  pipRow({ home, away }, 5, room).map(({ side, x }) => `${side} ${Math.round(x)}`)

test("the sides' pips stand apart from each other, four a side at most", () => {
  expect(row(2, 1)).toEqual(['home -18', 'home -4', 'away 18'])
  expect(row(2, 0)).toEqual(['home -7', 'home 7'])
  expect(row(0, 0)).toEqual([])
  expect(row(6, 5, 200).filter((pip) => pip.startsWith('home'))).toHaveLength(4)
})

test('a row without room moves together', () => {
  // Unsqueezed, the row is 7 * 14 + 8 = 106 long, so a room of 53 halves every distance.
  const places = pipRow({ home: 4, away: 4 }, 5, 53).map(({ x }) => x)
  expect([places[0], places.at(-1)]).toEqual([expect.closeTo(-26.5), expect.closeTo(26.5)])
})
