/*
 * Pins down the small helpers that other code builds on: listeners, two kinds of cache, address
 * parsing, ordering, comparison and copying of stored values, and number reading. Most cases sit
 * at an edge, such as a listener removed during a call, a full cache or a negative zero. The cache
 * tests log each run of the make function, so the log shows which answers had been dropped.
 */
import { describe, expect, it, vi } from 'vitest'
import { compareTuples } from './compareTuples'
import { Emitter } from './Emitter'
import { Memo } from './Memo'
import { parseDouble, parseInt10 } from './numbers'
import { RecentAnswers } from './RecentAnswers'
import { canonical, copyOf, sameValue } from './values'
import { webURLParts } from './webURLParts'

describe('Emitter', () => {
  it('goes on past a failing listener and over a list taken at the start', () => {
    const emitter = new Emitter<number>()
    const heard: string[] = []
    emitter.on(() => {
      // The constant is declared further down, which works because this listener first runs at
      // emit. Emit goes over a copy of the list, so the removed listener still hears 1 but not 2.
      removeLast()
      throw new Error('mine')
    })
    const removeLast = emitter.on((value) => heard.push(`last ${value}`))
    emitter.emit(1)
    emitter.emit(2)
    expect(heard).toEqual(['last 1'])
  })

  it('tells of what fails, the same words once', () => {
    // The words already told are kept for the whole module, not per emitter, so a test that
    // expects a report needs words no earlier test has used.
    const told = vi.spyOn(Emitter, 'onFailure')
    const emitter = new Emitter<string>()
    emitter.on((words) => {
      throw new TypeError(words)
    })
    for (const words of ['first', 'second', 'first']) emitter.emit(words)
    expect(told.mock.calls.map(String)).toEqual(['TypeError: first', 'TypeError: second'])
    told.mockRestore()
  })
})

describe('kept answers', () => {
  it('of a memo are dropped all at once, and an absent answer counts as one', () => {
    const memo = new Memo<string, string | undefined>(2)
    const made: string[] = []
    const ask = (key: string) =>
      memo.value(key, () => {
        made.push(key)
        return undefined
      })
    // With a limit of 2, c finds a and b stored, clears both and stays alone, so the last a is
    // made again.
    for (const key of ['a', 'a', 'b', 'c', 'a']) ask(key)
    expect(made).toEqual(['a', 'b', 'c', 'a'])
  })

  it('of large inputs drop the oldest made, not the oldest asked for', () => {
    const recent = new RecentAnswers<string, string>(2)
    const made: string[] = []
    // Asking for a again doesn't renew its place: c pushes it out, b is still kept, and the last a
    // is made anew.
    for (const key of ['a', 'b', 'a', 'c', 'b', 'a']) {
      recent.value(key, () => {
        made.push(key)
        return key
      })
    }
    expect(made).toEqual(['a', 'b', 'c', 'a'])
  })
})

describe('web addresses', () => {
  it.each([
    ['FTP://Example.COM/a', { scheme: 'FTP', host: 'example.com', hasUserOrPassword: false }],
    ['https://me@example.com', { scheme: 'https', host: 'example.com', hasUserOrPassword: true }],
    ['https:///example.com', undefined],
    ['https://example.com/a b', undefined],
    ['mailto:a@example.com', undefined],
    ['https://example.com:65536/', undefined],
  ])('%s', (text, parts) => expect(webURLParts(text)).toEqual(parts))
})

it('tuples compare element by element, then by length', () => {
  // [10] equals the start of the longer rows and goes first by length; "Z" precedes "c" by code
  // unit.
  const rows = [[10, 'c'], [10], [5, 'a'], [10, 'Z']]
  expect(rows.sort(compareTuples)).toEqual([[5, 'a'], [10], [10, 'Z'], [10, 'c']])
})

describe('stored values', () => {
  it('are equal whatever the order of members and set elements, but not of lists', () => {
    expect(sameValue({ a: 1, b: undefined, s: new Set(['x', 'y']) }, { s: new Set(['y', 'x']), a: 1 })).toBe(
      true,
    )
    expect(sameValue([1, 2], [2, 1])).toBe(false)
    expect(canonical(new Set(['b', 'a']))).toEqual({ set: ['"a"', '"b"'] })
  })

  it('compare as their canonical forms do', () => {
    // Every value meets every other, and itself. In a list undefined equals null, but as a member
    // undefined counts as absent and null doesn't.
    const values = [
      undefined,
      [undefined],
      [null],
      {},
      { a: undefined },
      { a: null },
      { a: 1 },
      { b: 1 },
      new Set([{ a: 1 }]),
      new Set([{ a: 1, b: undefined }]),
      new Set([{ a: 2 }]),
      new Map([['a', 1]]),
      1n,
      2n,
    ]
    const text = (value: unknown) => JSON.stringify(canonical(value))
    for (const a of values) for (const b of values) expect(sameValue(a, b)).toBe(text(a) === text(b))
  })

  it('are copied to the last depth', () => {
    const value = { list: [{ set: new Set(['a']) }] }
    const copy = copyOf(value)
    copy.list[0]!.set.add('b')
    expect(value.list[0]!.set.size).toBe(1)
  })
})

it('numbers are read from plain digits alone', () => {
  // Adding 0 turns -0 into 0, which toEqual tells apart. The last text is a full-width seven,
  // which \d doesn't match.
  expect(['+7', '-0', '7a', '', '1.0', '７'].map(parseInt10)).toEqual([
    7,
    0,
    undefined,
    undefined,
    undefined,
    undefined,
  ])
  expect(['.5', '5.', '.', '1.2.3', '-1', '1e3', ''].map(parseDouble)).toEqual([
    0.5,
    5,
    ...Array(5).fill(undefined),
  ])
})
