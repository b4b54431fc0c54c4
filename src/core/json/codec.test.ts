/*
 * Pins down how the codecs read and write: the messages for refused values, the strengths of
 * record fields, lists that fail or skip, and the sorted JSON text. The record and list tests
 * share `Row`. The log of unknown sports outlives a single test, so the order of the checks on it
 * matters.
 */
import { describe, expect, it } from 'vitest'
import { KnownSportRows, LenientArray, LenientSportPairs } from '../model/lists'
import {
  arrayCodec,
  boolCodec,
  type Codec,
  codecApi,
  doubleCodec,
  enumCodec,
  intCodec,
  lazyCodec,
  lenient,
  lenientDefault,
  optional,
  required,
  stringCodec,
  struct,
  withDefault,
} from './codec'
import { isoCodec } from './isoCodec'
import { JSONCoding } from './JSONCoding'
import { UnknownSportLog } from './UnknownSportLog'
import { writeSorted } from './writeSorted'

describe('single values', () => {
  // `1e400` parses to Infinity, which is no integer, and JSON.stringify writes it as null; hence
  // the message `number null`.
  it.each([
    [stringCodec, 5, 'Expected a string, found number 5'],
    [stringCodec, null, 'Expected a string, found null'],
    [intCodec, 2.5, 'Expected an integer, found number 2.5'],
    [intCodec, JSON.parse('1e400'), 'Expected an integer, found number null'],
    [doubleCodec, 'yes', 'Expected a number, found string "yes"'],
    [boolCodec, 1, 'Expected a Bool, found number 1'],
    [boolCodec, [], 'Expected a Bool, found an array'],
    [isoCodec, {}, 'Expected a string, found an object'],
    [isoCodec, '2026-10-13', 'Invalid ISO-8601 date: 2026-10-13'],
    [enumCodec(['home']), 'Home', 'Unknown case: Home'],
  ])('%# refuses %j', (codec, raw, message) => {
    // Given a plain string, `toThrow` accepts any message that contains it. The anchored pattern
    // demands the whole message, so brackets, braces and dots are escaped first.
    expect(() => codec.decode(raw)).toThrow(new RegExp(`^${message.replace(/[[\]{}.]/g, '\\$&')}$`))
  })

  it('reads whole numbers however they are written', () => {
    expect(JSONCoding.decode('[2.0, 1e3, -0]', arrayCodec(intCodec))).toEqual([2, 1000, -0])
  })
})

/**
 * One field of each strength, so that a single record shows how they differ.
 */
const Row = codecApi(
  struct({
    id: required(stringCodec),
    count: withDefault(intCodec, () => 3),
    note: optional(stringCodec),
    soft: lenient(intCodec),
    list: lenientDefault(arrayCodec(intCodec), () => []),
  }),
)

describe('records', () => {
  it('fills defaults, drops what it may and leaves unlisted members out', () => {
    const raw = { id: 'a', soft: 'x', list: 'no', note: null, extra: 1 }
    // The bad `soft` is dropped, the bad `list` becomes empty, and the null `note` counts as
    // missing. `toStrictEqual` would also refuse a `note` that is present but undefined.
    expect(Row.decode(raw)).toStrictEqual({ id: 'a', count: 3, list: [] })
    expect(Row.encode({ id: 'a', count: 4, list: [] })).toStrictEqual({ id: 'a', count: 4, list: [] })
  })

  it('reads members in whatever order they come', () => {
    const sorted = { count: 4, extra: 1, id: 'a', list: [1], note: 'n', soft: 2 }
    const { extra, ...record } = sorted
    expect(Row.decode(sorted)).toStrictEqual(record)
    // `count` and `list` are absent from the input, so they are filled in after the walk over its
    // members.
    expect(Row.decode({ soft: 2, note: null, id: 'a' })).toStrictEqual({
      id: 'a',
      soft: 2,
      count: 3,
      list: [],
    })
  })

  it('gives the same record whatever the order of the members', () => {
    const pair = struct({
      a: optional(stringCodec),
      row: required(Row.codec),
      z: withDefault(intCodec, () => 0),
    })
    const row = { id: 'a', count: 4, note: 'n', soft: 1, list: [2] }
    // Decoding a list makes a new array, so even the first input, which holds just what is
    // declared, is rebuilt from `row` on. The others add a changed order, undeclared members and a
    // null.
    for (const raw of [
      { a: 'x', row, z: 1 },
      { z: 1, row: { list: [2], soft: 1, extra: 1, note: 'n', count: 4, id: 'a' }, a: 'x' },
      { a: 'x', extra: {}, row: { ...row, last: null }, z: 1 },
    ]) {
      expect(pair.decode(raw)).toStrictEqual({ a: 'x', row, z: 1 })
    }
  })

  it('may hold records of their own kind', () => {
    interface Branch {
      name: string
      parts: Branch[]
    }
    // `branch` has no value yet while `struct` is being called. `lazyCodec` puts off reading it
    // until the first decode or encode.
    const branch: Codec<Branch> = struct({
      name: required(stringCodec),
      parts: withDefault(arrayCodec(lazyCodec(() => branch)), () => []),
    })
    const tree = { name: 'a', parts: [{ name: 'b', parts: [] }] }
    expect(branch.decode({ name: 'a', parts: [{ name: 'b' }] })).toEqual(tree)
    expect(branch.encode(tree)).toEqual(tree)
  })

  it('names the first failing field in declaration order', () => {
    // The walk meets the bad `count` first, yet the error is about `id`: after a failure the
    // fields are read again in declared order, and `id` comes first.
    expect(() => Row.decodeOrThrow({ count: 'x' })).toThrow('Missing key: id')
    expect(() => Row.decodeOrThrow({ count: 'x', id: 5 })).toThrow('Expected a string, found number 5')
    expect(() => Row.decodeOrThrow({ id: null })).toThrow('Missing key: id')
    expect(() => Row.decodeOrThrow({ note: 1, id: 2 })).toThrow('Expected a string, found number 2')
    expect(() => Row.decodeOrThrow({ id: 'a', count: 'x' })).toThrow('Expected an integer, found string "x"')
    expect(() => Row.decodeOrThrow([])).toThrow('Expected an object, found an array')
    // An optional field may be missing but not wrong, so the bad `note` costs the whole record.
    expect(Row.decode({ id: 'a', note: 1 })).toBeUndefined()
  })

  it('never mistakes an inherited member for a served one', () => {
    // An empty object inherits both names from Object.prototype, so a plain lookup would find
    // functions there.
    const odd = struct({ constructor: optional(stringCodec), toString: optional(stringCodec) })
    expect(Object.keys(odd.decode({}))).toEqual([])
  })
})

describe('lists', () => {
  const rows = [{ id: 'a' }, { id: 1 }, { id: 'c' }]

  it('fail as a whole or skip the bad rows', () => {
    expect(() => arrayCodec(Row.codec).decode(rows)).toThrow('Expected a string, found number 1')
    // `toMatchObject` is used because the rows that survive also carry the defaults for `count`
    // and `list`.
    expect(LenientArray.codec(Row.codec).decode(rows)).toMatchObject([{ id: 'a' }, { id: 'c' }])
  })

  it('note a sport that this build does not know once for each kind of row', () => {
    const codec = KnownSportRows.codec(Row.codec, 'Row')
    const unknown = [{ sport: 'curling' }, { sport: 'curling' }, { sport: 'football' }, { sport: 5 }]
    codec.decode(unknown)
    codec.decode(unknown)
    // The exact set holds only while nothing else has been noted in this process. Two decodes with
    // two curling rows each still leave one entry.
    expect(UnknownSportLog.noted).toEqual(new Set(['curling|Row']))
    expect(UnknownSportLog.note('curling', 'Row')).toBe(false)
    // This adds `curling|Other` to the shared log, so an exact check of `noted` placed after it
    // would see two entries.
    expect(UnknownSportLog.note('curling', 'Other')).toBe(true)
  })

  it('hold sports and values in turn, written in the order of sports', () => {
    const codec = LenientSportPairs.codec(stringCodec)
    // Three pairs drop out: `curling` is an unknown sport, `tennis` has a number for a value, and
    // `esports` has no value at all.
    expect(codec.decode(['football', 'a', 'curling', 'b', 'tennis', 5, 'esports'])).toEqual({ football: 'a' })
    expect(codec.encode({ esports: 'A', football: 'B' })).toEqual(['football', 'B', 'esports', 'A'])
  })
})

describe('JSON text', () => {
  it('is written compact, with keys sorted at every depth', () => {
    const value = { b: 1, a: [{ d: 2, c: undefined }], 10: 0, 9: 0, B: null, _: '\u0001/é\ud800' }
    // An object lists the key 9 before 10 however it is built, but as text "10" sorts first.
    // Capitals come before the underscore and small letters, the undefined `c` is left out, and
    // the lone surrogate is escaped.
    expect(writeSorted(value)).toBe('{"10":0,"9":0,"B":null,"_":"\\u0001/é\\ud800","a":[{"d":2}],"b":1}')
    // In a list, undefined keeps its place as null, so later entries don't shift. NaN also becomes
    // null, and -0 loses its sign.
    expect(writeSorted([undefined, 1e21, 1.5e-7, -0, Number.NaN])).toBe('[null,1e+21,1.5e-7,0,null]')
  })

  it('that is broken raises the one decoding error', () => {
    expect(() => JSONCoding.parse('{')).toThrow('The data is not valid JSON')
  })
})
