/*
 * Sends values to text and back and compares them with what `structuredClone` makes of them, then
 * checks that functions and symbols are refused.
 */
import { expect, test } from 'vitest'
import { fromText, toText } from './structuredText'

test('a value arrives as a structured clone would copy it', () => {
  const value = {
    kinds: new Set(['goal', 'card']),
    byId: new Map<unknown, unknown>([[1, { at: new Date(5) }]]),
    bytes: new Uint8Array([0, 255, 7]),
    part: new Uint16Array([1, 2, 3]).subarray(1),
    seed: 2n ** 63n,
    nothing: null,
    absent: undefined,
    odd: [Number.NaN, Number.POSITIVE_INFINITY, -0],
    $: 'a member that looks like a mark',
    nested: { $: undefined },
    pattern: /a+/gi,
  }
  const copy = fromText(toText(value)) as typeof value
  expect(copy).toEqual(structuredClone(value))
  // `toEqual` overlooks members that are `undefined`, so the names are compared too, which shows
  // that `absent` is kept.
  expect(Object.keys(copy)).toEqual(Object.keys(value))
  expect(Object.is(copy.odd[2], -0)).toBe(true)
  expect(fromText(toText(new RangeError('too far')))).toMatchObject({
    name: 'RangeError',
    message: 'too far',
  })
})

test('what a structured clone refuses is refused', () => {
  expect(() => toText({ run: () => {} })).toThrow('could not be cloned')
  expect(() => toText([Symbol('x')])).toThrow('could not be cloned')
})
