/*
 * Runs the store against a real temporary folder, with three calls of `node:fs` wrapped so that a
 * test can make them fail. Each test starts with a new folder, log and store, then checks the
 * value that comes back and the names and bytes left on disk. The two groups at the end cover a
 * file that others hold and an unreadable one that could not be moved. There the order of refusals
 * matters, since each `mockImplementationOnce` is used up by the next call of that function,
 * whoever makes it.
 */
import * as fs from 'node:fs'
import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { codecApi, intCodec, struct, withDefault } from '../json/codec'
import { clearKilledSaves, JSONFileStore } from './JSONFileStore'

// The store imports these functions by name and so gets the same wrappers. Each does the real work
// until a test gives it another implementation.
vi.mock('node:fs', async (actual) => {
  const real = await actual<typeof fs>()
  return {
    ...real,
    readFileSync: vi.fn(real.readFileSync),
    renameSync: vi.fn(real.renameSync),
    copyFileSync: vi.fn(real.copyFileSync),
  }
})

/**
 * Month 9 is October, as months count from zero. The last millisecond of a day shows that a
 * backup's stamp drops the fraction: rounding up would name the next day.
 */
const now = Date.UTC(2026, 9, 15, 23, 59, 59, 999)
/**
 * `b` stands before `a`, so the text `{"a":2,"b":1}` can only come from sorting the keys.
 */
const codec = codecApi(struct({ b: withDefault(intCodec, () => 0), a: withDefault(intCodec, () => 0) }))

let directory: string
let log: string[]
let store: JSONFileStore<{ a: number; b: number }>

beforeEach(() => {
  directory = join(temporaryFolder(), 'data')
  log = []
  store = new JSONFileStore({ directory, fileName: 'follows.json', codec, log: (line) => log.push(line) })
})

/**
 * Functions, since `directory` changes before each test.
 */
const path = () => join(directory, 'follows.json')
const names = () => readdirSync(directory).sort()
const text = (name: string) => readFileSync(join(directory, name), 'utf8')

it('starts without a file and saves the same value as the same bytes', () => {
  expect(store.load(now)).toBeUndefined()
  expect(store.saveLogged({ b: 1, a: 2 })).toBe(true)
  expect(text('follows.json')).toBe('{"a":2,"b":1}')
  expect(names()).toEqual(['follows.json'])
  expect(store.load(now)).toEqual({ a: 2, b: 1 })
  expect(log).toEqual([])
})

it('moves every unreadable file aside under a name of its own', () => {
  store.save({ a: 1, b: 1 })
  const backup = 'follows.json.corrupt-20261015T235959Z'
  // The first text fails in `JSON.parse`, the second only in the codec. Both loads use the same
  // `now`, so the second backup finds its name taken and gets eight random digits.
  for (const broken of ['', '{"a":"x"}']) {
    writeFileSync(path(), broken)
    expect(store.load(now)).toBeUndefined()
  }
  const [first, second] = names()
  expect([first, second]).toEqual([backup, expect.stringMatching(`^${backup}-[0-9a-f]{8}$`)])
  expect([text(first!), text(second!)]).toEqual(['', '{"a":"x"}'])
  expect(log).toEqual([
    `follows.json unreadable, moving it to ${backup}: SyntaxError: Unexpected end of JSON input`,
    `follows.json unreadable, moving it to ${second}: Error: the file does not hold the expected value`,
  ])
})

it('keeps the old file and no temporary one when a save fails', () => {
  store.save({ a: 1, b: 1 })
  // By the time of the rename the temporary file is fully written, so `save` has to remove it.
  vi.mocked(fs.renameSync).mockImplementationOnce(() => {
    throw new Error('disk full')
  })
  expect(store.saveLogged({ a: 2, b: 2 })).toBe(false)
  expect(log).toEqual(['Saving follows.json failed: Error: disk full'])
  expect(names()).toEqual(['follows.json'])
  expect(store.load(now)).toEqual({ a: 1, b: 1 })
})

it('tries a failed save again, and never writes it over a newer one', () => {
  const failOnce = () =>
    vi.mocked(fs.renameSync).mockImplementationOnce(() => {
      throw new Error('disk full')
    })
  failOnce()
  store.saveLogged({ a: 1, b: 1 })
  // `save` forgets the waiting value before it writes, so this second failure shows that
  // `saveAgain` puts it back for the third try.
  failOnce()
  store.saveAgain()
  expect(names()).toEqual([])
  store.saveAgain()
  expect(text('follows.json')).toBe('{"a":1,"b":1}')

  // Both ways of saving drop the waiting 2 before they write 3, which leaves `saveAgain` nothing
  // to do. Taken off the store, the methods need `call` to get their `this`.
  for (const save of [store.save, store.saveLogged]) {
    failOnce()
    store.saveLogged({ a: 2, b: 2 })
    save.call(store, { a: 3, b: 3 })
    store.saveAgain()
    expect(text('follows.json')).toBe('{"a":3,"b":3}')
  }
})

it('clears away what killed saves left, and nothing else', () => {
  // The folder does not exist yet, which counts as empty.
  clearKilledSaves(directory)
  store.save({ a: 1, b: 1 })
  // In ascending order, as `names` returns them. The last one stays because `.json` is missing
  // before `.tmp-`.
  const others = ['follows.json', 'follows.json.corrupt-20261015T235959Z', 'notes.tmp-0123abcd']
  for (const name of [...others.slice(1), 'follows.json.tmp-0123abcd', 'settings.json.tmp-89abcdef']) {
    writeFileSync(join(directory, name), '')
  }
  clearKilledSaves(directory)
  expect(names()).toEqual(others)
})

it('says which folder can not be used', () => {
  // A file in the folder's place exists but can't be listed. `ENOTDIR` is not worth waiting for,
  // so it is thrown at once.
  writeFileSync(directory, '')
  expect(() => clearKilledSaves(directory)).toThrow(`${directory} can't be used now: ENOTDIR`)
})

describe('a file that others hold', () => {
  const refuse = (code: string) => () => {
    throw Object.assign(new Error(`${code}: in use`), { code })
  }
  // The pauses return at once, so two seconds of patience cost the tests no time, while the calls
  // still record how long each would have been.
  const waits = vi.spyOn(Atomics, 'wait').mockReturnValue('timed-out')

  beforeEach(() => {
    store.save({ a: 1, b: 1 })
    waits.mockClear()
  })
  afterEach(() => {
    // Brings back the real reading, which `text` and the later tests use too.
    vi.mocked(fs.readFileSync).mockReset()
  })

  it('is read once they let go', () => {
    // Either code is worth another try. The third read is the real one.
    for (const code of ['EBUSY', 'EPERM']) {
      vi.mocked(fs.readFileSync).mockImplementationOnce(refuse(code))
    }
    expect(store.load(now)).toEqual({ a: 1, b: 1 })
    expect([names(), log]).toEqual([['follows.json'], []])
  })

  // `EACCES` is thrown at the first read, `EPERM` only when patience has run out. Neither becomes
  // a `HeldFileError`, so the file is treated as unreadable.
  it.each(['EACCES', 'EPERM'])('is told from one that the person may not read, moved aside: %s', (code) => {
    vi.mocked(fs.readFileSync).mockImplementation(refuse(code))
    expect(store.load(now)).toBeUndefined()
    expect(names()).toEqual(['follows.json.corrupt-20261015T235959Z'])
  })

  it.each([false, true])(
    'is never written over when they keep it, dispensable or not: %s',
    (isDispensable) => {
      store = new JSONFileStore({ directory, fileName: 'follows.json', codec, isDispensable })
      vi.mocked(fs.readFileSync).mockImplementation(refuse('EBUSY'))
      if (isDispensable) expect(store.load(now)).toBeUndefined()
      else expect(() => store.load(now)).toThrow(`${path()} can't be used now: EBUSY`)
      // Twenty pauses of 100 ms: the read after the last finds 2000 ms waited and gives up.
      expect(waits.mock.calls.reduce((sum, [, , , ms]) => sum + ms!, 0)).toBe(2000)

      vi.mocked(fs.readFileSync).mockReset()
      // The file could be read again by now, but the store remembers that it was held. It refuses
      // before it keeps the value, so `saveAgain` has nothing to write either.
      expect(store.saveLogged({ a: 2, b: 2 })).toBe(false)
      store.saveAgain()
      expect([names(), text('follows.json')]).toEqual([['follows.json'], '{"a":1,"b":1}'])
    },
  )
})

describe('an unreadable file that could not be moved aside', () => {
  const refuse = () => {
    throw new Error('in use')
  }
  const backups = () => names().filter((name) => name.includes('.corrupt-'))

  beforeEach(() => {
    store.save({ a: 1, b: 1 })
    writeFileSync(path(), 'precious')
    // Uses up the one refusal in `load`, which notes the file as stranded. Later renames work
    // unless a test refuses them again.
    vi.mocked(fs.renameSync).mockImplementationOnce(refuse)
    expect(store.load(now)).toBeUndefined()
    expect(text('follows.json')).toBe('precious')
  })
  afterEach(() => {
    vi.mocked(fs.renameSync).mockReset()
    vi.mocked(fs.copyFileSync).mockReset()
  })

  it.each(['moved', 'copied'])('is %s before a save replaces it, once', (way) => {
    // The next rename is the one that moves the stranded file, not the one that puts the new file
    // in place, so the store falls back to copying.
    if (way === 'copied') vi.mocked(fs.renameSync).mockImplementationOnce(refuse)
    expect([store.saveLogged({ a: 2, b: 2 }), store.saveLogged({ a: 3, b: 3 })]).toEqual([true, true])
    expect(backups().map(text)).toEqual(['precious'])
    expect(store.load(now)).toEqual({ a: 3, b: 3 })
  })

  it('is never overwritten while no copy of it can be made', () => {
    vi.mocked(fs.renameSync).mockImplementationOnce(refuse)
    vi.mocked(fs.copyFileSync).mockImplementationOnce(refuse)
    expect(store.saveLogged({ a: 2, b: 2 })).toBe(false)
    expect(names()).toEqual(['follows.json'])
    expect(text('follows.json')).toBe('precious')
    // The failed save left the file marked as stranded, so this one tries the backup again before
    // it replaces anything.
    expect(store.saveLogged({ a: 2, b: 2 })).toBe(true)
    expect(backups().map(text)).toEqual(['precious'])
  })
})
