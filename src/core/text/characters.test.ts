/*
 * Checks that splitting a text in pieces gives back its exact characters, and that each prefix
 * function keeps to its own unit.
 */
import { expect, it } from 'vitest'
import { characterCount, clusters, prefixCharacters, prefixCodePoints, prefixWithin } from './characters'

it('tells the characters of a long text apart as those of a short one, and in time', () => {
  const characters = ['д', '👍🏽', '🇬🇧', '🇫🇷', 'e\u0301', '👩‍👩‍👧', `o${'\u0308'.repeat(2500)}`, '\r\n']
  // Whatever stands before them, so that every one of them meets the end of a piece.
  for (let before = 0; before < 30; before++) {
    // The `o` with 2500 accents outgrows a piece of 1000 units, so the piece doubles twice, to
    // 4000.
    const all = [...'é'.repeat(970 + before), ...characters, ...characters]
    expect([...clusters(all.join(''))]).toEqual(all)
  }
  expect(characterCount('д'.repeat(300_000))).toBe(300_000)
})

it('cuts a text by what a person sees, by code points or to a size', () => {
  const text = 'e\u0301👩‍🚀🇬🇧x'
  expect([characterCount(text), prefixCharacters(text, 2)]).toEqual([4, 'e\u0301👩‍🚀'])
  expect(prefixCodePoints('👍🏽a', 1)).toBe('👍')
  // The clusters measure 2, 5, 4 and 1 units: 6 holds one, 7 two.
  expect([1, 2, 6, 7, 99].map((units) => prefixWithin(text, units))).toEqual([
    '',
    'e\u0301',
    'e\u0301',
    'e\u0301👩‍🚀',
    text,
  ])
})
