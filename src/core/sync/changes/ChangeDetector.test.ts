/*
 * Replays one football match as a series of reads and checks what is announced after each. A read
 * is a short text: its time, the start, then optionally a phase and marks. The watch and the log
 * of what was told pass from read to read, because the detector keeps nothing itself. Each row of
 * the table pairs its reads with as many answers, empty where nothing is told.
 */
import { expect, it } from 'vitest'
import { match } from '../../../testing/match'
import { DeliveredLog } from '../../model/DeliveredLog'
import type { Event, Phase } from '../../model/Event'
import { ScheduleChange } from '../../snapshot/ScheduleChange'
import { ChangeDetector, type ChangeWatch } from './ChangeDetector'

const day = '2026-10-17T'
const at = (time: string) => Date.parse(`${day}${time}:00Z`)

/** A copy as read at a time: "15:00 18:00 postponed TBD". */
function copy(start: string, phase: string, ...marks: string[]): Event {
  return match('football', phase as Phase, {
    startTime: at(start),
    status: marks.includes('TBD') ? { detail: 'Time TBD' } : {},
    ...(marks.includes('open') && { away: undefined }),
    ...(marks.includes('decided') && { sidesDecidedAt: at('13:00') }),
  })
}

/** Reads the match again and again, as refreshes do, and gives back what was announced each time. */
function read(...copies: string[]): string[] {
  const delivered = DeliveredLog.make()
  let watch: ChangeWatch = {}
  return copies.map((text) => {
    const [time, start, phase = 'scheduled', ...marks] = text.split(' ') as [
      string,
      string,
      string?,
      ...string[],
    ]
    // With nothing wanted, observe drops the match from the watch, and the next read counts as
    // first sight.
    const wanted = new Set(marks.includes('unwanted') ? [] : ['fb:m:1'])
    const result = ChangeDetector.observe([copy(start, phase, ...marks)], watch, wanted, delivered, at(time))
    watch = result.watch
    // Filed before the next read, because observe leaves out whatever the log already holds.
    for (const change of result.changes) ScheduleChange.file(change, delivered)
    const told = result.changes.map(ScheduleChange.identifier)
    // Cuts the match id and the date; two changes from one read are joined by a space.
    return told.map((identifier) => identifier.replace(':fb:m:1', '').replace(day, '')).join(' ')
  })
}

// In the first row, 19:30 is held at 12:01, announced by the second agreeing read at 12:02, and is
// the known start by 12:03. In the third, the 18:00 at 12:02 clears the hold, so the next 19:30
// counts as a first read again. At 17:50 a start of 18:20 is exactly 30 minutes off, which still
// needs no second read.
it.each([
  [
    'a move is told once two reads agree',
    ['12:00 18:00', '12:01 19:30', '12:02 19:30', '12:03 19:30'],
    ['', '', 'moved:19:30:00Z', ''],
  ],
  [
    'another new start is held afresh',
    ['12:00 18:00', '12:01 19:30', '12:02 20:00', '12:03 20:00'],
    ['', '', '', 'moved:20:00:00Z'],
  ],
  [
    'a start that comes back was never moved',
    ['12:00 18:00', '12:01 19:30', '12:02 18:00', '12:03 19:30'],
    ['', '', '', ''],
  ],
  ['a move into the next half hour is told at once', ['17:45 18:00', '17:50 18:20'], ['', 'moved:18:20:00Z']],
  [
    'postponed, then back on, then cancelled, then back on',
    [
      '12:00 18:00',
      '12:01 18:00 postponed',
      '12:02 18:00 scheduled TBD',
      '12:03 20:00',
      '12:04 20:00 cancelled',
      '12:05 20:00 postponed',
      '12:06 21:00',
    ],
    ['', 'postponed:18:00:00Z', '', 'backon:20:00:00Z', 'cancelled', '', 'backon:21:00:00Z'],
  ],
  [
    'a postponed match may still be cancelled',
    ['12:00 18:00', '12:01 18:00 postponed', '12:02 18:00 cancelled'],
    ['', 'postponed:18:00:00Z', 'cancelled'],
  ],
  [
    'the same start may come back on, and be cancelled again',
    ['12:00 18:00', '12:01 18:00 cancelled', '12:02 18:00', '12:03 18:00 cancelled'],
    ['', 'cancelled', 'backon:18:00:00Z', 'cancelled'],
  ],
  [
    'a start that was never certain does not move',
    ['12:00 18:00 scheduled TBD', '12:01 19:00', '12:02 19:00', '12:03 20:00 scheduled TBD'],
    ['', '', '', ''],
  ],
  [
    'a match in play, or wanted no more, starts afresh',
    ['12:00 18:00', '12:01 18:00 live', '12:02 12:10', '12:03 12:20 scheduled unwanted', '12:04 12:30'],
    ['', '', '', '', ''],
  ],
  [
    'an opponent is told when decided, after a move',
    ['17:45 18:00 scheduled open', '17:50 18:20'],
    ['', 'moved:18:20:00Z sides'],
  ],
  [
    'also at first sight, while it is news',
    ['18:59 20:00 scheduled decided', '19:00 20:00 scheduled decided'],
    ['sides', ''],
  ],
  ['but not six hours later', ['19:01 20:00 scheduled decided'], ['']],
])('%s', (_, copies, told) => expect(read(...copies)).toEqual(told))

it('a Formula 1 session has no opponent to wait for', () => {
  // True here would mark the session as undecided in the watch, as if a side were still to come.
  expect(ChangeDetector.missesASide(match('formula-1'))).toBe(false)
})
