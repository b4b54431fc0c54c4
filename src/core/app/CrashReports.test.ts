/*
 * Covers the way from a crash to its handling: picking the program's own newest report from a
 * folder, reading a time and a type out of its text, and deciding whether a lost page is loaded
 * again. The functions take the folder, the last date seen and the clock as arguments, so plain
 * values stand in for them here.
 */
import { expect, it } from 'vitest'
import { CrashReportParser } from './CrashReportParser'
import { CrashReportFinder } from './CrashReports'
import { shouldReloadAfterCrash } from './shouldReloadAfterCrash'

it('tells its own reports from others, and takes the newest after the last seen', () => {
  const own = ['Tallyfin-17.ips', 'Tallyfin-17.CRASH']
  const others = ['Tallyfin-x.crash', 'Tallyfin.crash', 'Tallyfin-1.txt', '.crash', 'Tallyfin Helper-1.crash']
  expect([...own, ...others].filter((name) => CrashReportFinder.isOwnReport(name, 'Tallyfin'))).toEqual(own)
  // The name does start with "-" and a digit, so only the check for an empty executable refuses
  // it.
  expect(CrashReportFinder.isOwnReport('-1.crash', '')).toBe(false)
  const reports = [
    { name: 'Tallyfin-1.crash', date: 10 },
    { name: 'Tallyfin-2.crash', date: 20 },
    { name: 'Tallyfin-3.crash', date: 20 },
    { name: 'Other-4.crash', date: 30 },
  ]
  const folder = { files: () => reports, read: () => undefined }
  // Two reports share date 20, and on a tie the one listed later wins. The date must be greater
  // than the last seen, so 20 finds nothing.
  expect(CrashReportFinder.newest(folder, 'Tallyfin', 19)?.name).toBe('Tallyfin-3.crash')
  expect(CrashReportFinder.newest(folder, 'Tallyfin', 20)).toBeUndefined()
})

// An offset is subtracted: 21:14:03 at -0330 becomes 00:44:03 on the next day. 30 February fits
// the pattern of timestamp and is left to parseIso, while hour 24 fails the pattern itself.
it.each([
  ['2026-11-04 21:14:03.00 +0700', '2026-11-04T14:14:03.000Z'],
  ['2026-11-04 21:14:03 -0330', '2026-11-05T00:44:03.000Z'],
  ['2026-02-30 10:00:00 +0000', undefined],
  ['2026-11-04 24:00:00 +0000', undefined],
  ['2026-11-04T21:14:03 +0700', undefined],
])('reads the time %s', (text, expected) => {
  const time = CrashReportParser.timestamp(text)
  expect(time === undefined ? time : new Date(time).toISOString()).toBe(expected)
})

it('takes only codes from the text of a report', () => {
  const header = '{"bug_type":"309","timestamp":"2026-11-04 21:14:03.00 +0700"}'
  const parse = (exception: unknown) => CrashReportParser.parse(`${header}\n${JSON.stringify({ exception })}`)
  expect(parse({ type: 'EXC_BAD_ACCESS', signal: 'SIGSEGV' })).toEqual({
    time: Date.UTC(2026, 10, 4, 14, 14, 3),
    type: 'EXC_BAD_ACCESS (SIGSEGV)',
  })
  expect(parse({ type: 'EXC_CRASH', signal: 'at /home/person' }).type).toBe('EXC_CRASH')
  // Lower case, spaces and slashes are no part of a code, so the type falls back to the header's
  // bug_type.
  expect(parse({ type: 'at /home/person' }).type).toBe('bug type 309')
  expect(CrashReportParser.parse('not JSON\n{"exception":{"type":"EXC_CRASH"}}')).toEqual({})
})

it('loads a lost page again, at most once a minute', () => {
  expect(shouldReloadAfterCrash('crashed', 0, undefined, false)).toBe(true)
  expect(shouldReloadAfterCrash('crashed', 59_999, 0, false)).toBe(false)
  expect(shouldReloadAfterCrash('oom', 60_000, 0, false)).toBe(true)
  // The clock was set back.
  expect(shouldReloadAfterCrash('crashed', 0, 7_200_000, false)).toBe(true)
  expect(shouldReloadAfterCrash('killed', 0, undefined, false)).toBe(false)
  expect(shouldReloadAfterCrash('crashed', 0, undefined, true)).toBe(false)
})
