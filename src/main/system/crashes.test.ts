/*
 * Builds small minidumps in memory and checks what becomes of them at three levels: the reading of
 * a single dump, the listing of dump folders, and the offer made after the next start. The
 * `minidump` helper lays out just the fields that the reader follows, so a test can damage one
 * field by its fixed offset. The later tests write such dumps to temporary folders and set the
 * file times by hand, because the order and the age of a crash are taken from them.
 */
import { mkdirSync, readFileSync, utimesSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { HandClock } from '../../testing/HandClock'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { CrashDumpFolder } from './CrashDumpFolder'
import { makeCrashOffer } from './makeCrashOffer'
import { annotationsOf, type DumpSource, inspectDump, maxTotalReadBytes } from './minidump'

type Keys = [name: string, value: string][]

/** A small minidump that holds these crash keys: some of the process, some of its one module. */
function minidump(simple: Keys, ofModule: Keys = []): Buffer {
  const parts: Buffer[] = []
  let end = 0
  // Gives back the offset at which the part begins, so a part that points to others has to be put
  // after them.
  const put = (part: Buffer) => {
    parts.push(part)
    end += part.length
    return end - part.length
  }
  const words = (...values: number[]) => {
    const buffer = Buffer.alloc(values.length * 4)
    for (const [i, value] of values.entries()) buffer.writeUInt32LE(value, i * 4)
    return buffer
  }
  const text = (value: string) => put(Buffer.concat([words(Buffer.byteLength(value)), Buffer.from(value)]))
  // These three are reserved first, at 0, 32 and 56, and filled in last, when the offsets they
  // hold are known. Tests below overwrite fields by these places.
  const header = put(Buffer.alloc(32))
  const directory = put(Buffer.alloc(24))
  const stream = put(Buffer.alloc(52))
  const pairs = simple.map(([name, value]) => [text(name), text(value)])
  const dictionary = put(words(pairs.length, ...pairs.flat()))
  const annotations = ofModule.map(([name, value]) => [text(name), 1, text(value)])
  const list = put(words(annotations.length, ...annotations.flat()))
  // Its 28 bytes are the least the reader accepts for a module. The last two words are the size
  // and location of the annotation list.
  const module = put(words(1, 0, 0, 0, 0, 4 + annotations.length * 12, list))
  const links = put(words(1, 0, 28, module))
  const dump = Buffer.concat(parts)
  dump.write('MDMP', header, 'latin1')
  words(2, directory).copy(dump, 8)
  // The first entry has another type, so the reader must go on to the second to find the stream.
  words(7, 0, 0, 0x43500001, 52, stream).copy(dump, directory)
  // Byte 36 of the stream starts the size and location of the dictionary, byte 44 those of the
  // module links. One pair makes a dictionary of 4 + 8 = 12 bytes.
  words(4 + pairs.length * 8, dictionary, 16, links).copy(dump, stream + 36)
  return dump
}

function sourceOf(dump: Buffer): DumpSource {
  return { size: dump.length, read: (offset, length) => dump.subarray(offset, offset + length) }
}

const inspect = (dump: Buffer) => inspectDump(sourceOf(dump))
const browser: Keys = [['ptype', 'browser']]

// No reason means that the dump is offered. The key of 5000 bytes is over the limit of 1024, so it
// is passed over and the `ptype` after it still counts.
it.each<[string, Buffer, string | undefined]>([
  ['of the main process', minidump(browser), undefined],
  ['whose key is a module’s', minidump([], [['process_type', 'browser']]), undefined],
  ['with a key too long to read', minidump([['x'.repeat(5000), 'y'], ...browser]), undefined],
  ['of a page', minidump([['ptype', 'renderer']]), 'a renderer process, not the main process'],
  [
    'of a process that carried on',
    minidump(browser, [['DumpWithoutCrashing-line', '7']]),
    'a DumpWithoutCrashing dump',
  ],
  ['without a process type', minidump([['ver', '1']]), 'process type not found'],
  [
    'of 31 bytes',
    minidump(browser).subarray(0, 31),
    'the dump could not be read: it is not a Crashpad minidump',
  ],
  ['of another kind', Buffer.alloc(500), 'the dump could not be read: it is not a Crashpad minidump'],
])('a dump %s', (_, dump, reason) => {
  expect(inspect(dump)).toMatchObject({ isMainProcessCrash: reason === undefined })
  expect(inspect(dump).reason).toBe(reason)
})

it('decides on what it read of a dump that breaks off', () => {
  const cut = minidump(browser)
  // The location of the module links now lies past the end. The process type was read before that,
  // so the crash is still offered, with the reason noted.
  cut.writeUInt32LE(0xfffffff0, 56 + 48)
  expect(inspect(cut)).toEqual({
    processType: 'browser',
    isMainProcessCrash: true,
    reason: 'offered although its crash keys were read only in part: a read is out of bounds',
  })
  const small = minidump(browser)
  // The size in the second directory entry becomes 40, below the 52 bytes the stream needs, so no
  // key is read at all.
  small.writeUInt32LE(40, 32 + 12 + 4)
  expect(inspect(small).reason).toBe(
    'the dump could not be read: process type not found, the Crashpad stream is damaged',
  )
  const long = minidump([
    ...Array.from({ length: 50 }, (): [string, string] => ['x'.repeat(1000), '']),
    ...browser,
  ])
  // Each long key costs 8 + 4 + 1000 bytes. After 68 bytes of headers and 19 keys the total is
  // 19,296, and the twentieth key would pass 20,000.
  expect(annotationsOf(sourceOf(long), 20_000)?.stoppedBy).toBe('the total read cap was reached')
})

it('reads a damaged dump within its bounds, however it is damaged', () => {
  const whole = minidump(
    [['ver', '1.2.0'], ...browser],
    [
      ['prod', 'Tallyfin'],
      ['guid', 'abc'],
    ],
  )
  const values = [0, 1, 0x7f, 0xff]
  const damaged: Buffer[] = []
  // Each offset gives a dump with one byte replaced, one cut off there and, where four bytes fit,
  // three with a whole word replaced.
  for (let offset = 0; offset < whole.length; offset++) {
    const copy = Buffer.from(whole)
    copy[offset] = values[offset % values.length]!
    damaged.push(copy, whole.subarray(0, offset))
    if (offset + 4 > whole.length) continue
    // A huge value, one just over the largest single read, and one that makes a field point at
    // itself.
    for (const word of [0xffffffff, 0x10000, offset]) {
      const other = Buffer.from(whole)
      other.writeUInt32LE(word, offset)
      damaged.push(other)
    }
  }
  expect(damaged.length).toBeGreaterThan(300)
  // Collected and checked at the end: the reader catches errors thrown while it reads, so a failed
  // expectation inside `read` would go unnoticed.
  const outside: string[] = []
  for (const dump of damaged) {
    let total = 0
    const read: DumpSource['read'] = (offset, length) => {
      total += length
      if (offset < 0 || length < 0 || length > 65_536 || offset + length > dump.length) {
        outside.push(`${length} bytes at ${offset} of ${dump.length}`)
      }
      return dump.subarray(offset, offset + length)
    }
    inspectDump({ size: dump.length, read })
    expect(total).toBeLessThanOrEqual(maxTotalReadBytes)
  }
  expect(outside).toEqual([])
})

it('lists the newest crashes of the main process from both folders of Linux', () => {
  const crashDumps = temporaryFolder()
  const log: string[] = []
  const folder = new CrashDumpFolder(crashDumps, 'Tallyfin', (line) => log.push(line), 'linux')
  expect(folder.files()).toBeUndefined()
  const [completed, pending] = ['completed', 'pending'].map((name) => join(crashDumps, name)) as [
    string,
    string,
  ]
  const put = (path: string, seconds: number, dump: Buffer) => {
    writeFileSync(path, dump)
    utimesSync(path, seconds, seconds)
  }
  mkdirSync(completed)
  for (let i = 0; i < 11; i++)
    put(join(completed, `page ${i}.dmp`), 100 + i, minidump([['ptype', 'renderer']]))
  // The time is 120,000.7 ms: the name carries the whole milliseconds, the date keeps the
  // fraction.
  put(join(completed, 'a b.DMP'), 120.0007, minidump(browser))
  put(join(completed, 'notes.txt'), 130, minidump(browser))
  // A main process crash, but the oldest of 13 dumps, so it falls outside the newest 10 and must
  // not be listed.
  put(join(completed, 'old.dmp'), 1, minidump(browser))
  // Emptied in place, because the folder's log callback pushes to this same array.
  log.length = 0
  expect(folder.files()).toEqual([{ name: 'Tallyfin-120000-a_b.crash', date: expect.closeTo(120_000.7, 2) }])
  expect(log.slice(0, 3)).toEqual([
    `Crash dumps: the folder ${pending} could not be read (it is missing until a first crash)`,
    `Crash dumps: ${completed} holds 14 entries, 13 of them dump files (.dmp); the newest 10 are read`,
    `Crash dump a b.DMP: ${minidump(browser).length} bytes, process type "browser", of the main process, offered`,
  ])
  // One line for the missing folder, one for the count and one for each of the 10 dumps read.
  expect(log).toHaveLength(12)

  mkdirSync(pending)
  // The line break in the process type must not start a line of its own in the log.
  put(join(pending, 'odd.dmp'), 150, minidump([['ptype', 'gpu\nforged']]))
  put(join(pending, 'later.dmp'), 140, minidump(browser))
  expect(folder.files()?.map(({ name }) => name)).toEqual([
    'Tallyfin-140000-later.crash',
    'Tallyfin-120000-a_b.crash',
  ])
  expect(log.filter((line) => line.includes('\n'))).toEqual([])
})

it('offers a crash once, a moment after the next start', () => {
  const folder = temporaryFolder()
  const reports = join(folder, 'reports')
  mkdirSync(reports)
  const clock = new HandClock(Date.UTC(2026, 9, 17, 10))
  const crash = () => {
    const path = join(reports, `${clock.now()}.dmp`)
    writeFileSync(path, minidump(browser))
    utimesSync(path, clock.now() / 1000, clock.now() / 1000)
    return clock.now()
  }
  const launch = (supportEmail = 'help@example.com') =>
    makeCrashOffer({
      supportEmail,
      crashDumps: folder,
      dataFolder: folder,
      platform: 'win32',
      now: clock.now,
      log: () => {},
    })
  const lastSeen = () => JSON.parse(readFileSync(join(folder, 'crash-prompt.json'), 'utf8')).lastSeen

  crash()
  clock.advance(60)
  expect(launch('').offer()).toEqual({ waitMs: 0 })
  // Without an address no store is built, so there is no file to read yet.
  expect(lastSeen).toThrow()
  expect(launch().offer()).toEqual({ waitMs: 0 })

  clock.advance(60.4)
  crash()
  clock.advance(60)
  const newer = crash()
  clock.advance(300)
  // A start that never asks for its offer must not use up the crash for the next one.
  launch()
  const offer = launch()
  clock.advance(2)
  // The launch was at 480.4 s and the offer is due 3 s later, so at 482.4 s one second is left.
  expect(offer.offer()).toEqual({ waitMs: 1000 })
  clock.advance(1)
  expect(offer.offer()).toEqual({ crash: { reportDate: newer, crashedAt: newer }, waitMs: 0 })
  offer.settle()
  expect(offer.offer()).toEqual({ waitMs: 0 })
  // Settled at 483.4 s after ten o'clock; the expected time is the next whole second, 484 s.
  expect(lastSeen()).toBe('2026-10-17T10:08:04.000Z')
  expect(launch().offer()).toEqual({ waitMs: 0 })
})
