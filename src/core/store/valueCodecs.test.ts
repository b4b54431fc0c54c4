/*
 * Checks that the strict codecs reject a whole collection for one bad member, and that sets and
 * sport maps are written in a fixed order, whatever order they were read in.
 */
import { describe, expect, it } from 'vitest'
import { intCodec, stringCodec } from '../json/codec'
import { dictCodec, rawObjectCodec, setCodec, sportPairsCodec } from './valueCodecs'

describe('stored collections', () => {
  it('fail as a whole', () => {
    // Each case is a function, so that `expect` makes the call and catches the error. `toThrow`
    // looks for the text anywhere in the message, so a part of it is enough.
    const cases = [
      [() => dictCodec(intCodec).decode({ a: 1, b: 'x' }), 'Expected an integer, found string "x"'],
      [() => dictCodec(intCodec).decode([]), 'Expected an object, found an array'],
      [() => rawObjectCodec.decode(null), 'Expected an object, found null'],
      [() => setCodec(stringCodec).decode('a'), 'Expected an array, found string "a"'],
      [() => sportPairsCodec(intCodec).decode(['football']), 'Expected an even number of elements in a '],
      [() => sportPairsCodec(intCodec).decode(['tennis', 1, 'curling', 2]), 'Unknown sport: curling'],
    ] as const
    for (const [decode, message] of cases) expect(decode).toThrow(message)
  })

  it('are written in one order', () => {
    // The repeated `b` disappears in the set, and encoding sorts what is left.
    expect(setCodec(stringCodec).encode(setCodec(stringCodec).decode(['b', 'a', 'b']))).toEqual(['a', 'b'])
    const pairs = sportPairsCodec(intCodec)
    expect(pairs.encode(pairs.decode(['tennis', 1, 'football', 2]))).toEqual(['football', 2, 'tennis', 1])
  })
})
