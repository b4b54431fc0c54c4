/*
 * Runs the state functions against small hand-built states: copies arriving from lists and from
 * live answers, pruning by age, dropping football, and a round trip through the file format. The
 * functions change the state in place, so a test builds one, calls them and then looks at the same
 * object. Times are offsets from kickOff, and many cases sit right on a limit, with one value just
 * before it and one exactly on it.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import { writeSorted } from '../json/writeSorted'
import { DeliveredLog } from '../model/DeliveredLog'
import type { Event, Phase } from '../model/Event'
import type { Sport } from '../model/Sport'
import { DAY, MINUTE, SECOND } from '../time/iso'
import { SnapshotState } from './SnapshotState'

const stateOf = (fields: Partial<SnapshotState>): SnapshotState => ({ ...SnapshotState.make(), ...fields })
const holding = (...copies: Event[]) =>
  stateOf({ baseline: Object.fromEntries(copies.map((copy) => [copy.id, copy])) })

describe('a copy from a list or a match page', () => {
  // The number is the last live tick in seconds after kickOff. At 599 the match is not yet stale,
  // so the stored copy stays scheduled and its start can still be told. At 600, which is
  // staleCopyAge, the live copy replaces it and is marked as reference only.
  it.each<[string, Phase | undefined, Phase, number | undefined, 'taken' | 'marked' | 'left']>([
    ['of a match nobody saw before', undefined, 'scheduled', undefined, 'taken'],
    ['that comes in play at once', undefined, 'live', undefined, 'marked'],
    ['that is postponed now', 'scheduled', 'postponed', undefined, 'taken'],
    ['in play, asked about until just after the start', 'scheduled', 'live', 599, 'left'],
    ['in play, not asked about when it began', 'scheduled', 'live', 600, 'marked'],
    ['that has finished meanwhile', 'scheduled', 'finished', 9999, 'left'],
    ['of a match already followed live', 'live', 'finished', 9999, 'left'],
  ])('%s', (_, stored, phase, lastTick, outcome) => {
    const state = stored ? holding(match('football', stored)) : SnapshotState.make()
    if (lastTick !== undefined) state.lastLiveTickAt = kickOff + lastTick * SECOND
    const copy = match('football', phase, { source: 'list' })
    SnapshotState.mergeReference(state, [copy])
    // Identity matters here: when a known match has begun, mergeReference may build a new object
    // from the stored copy, and that has to count as left.
    const isTaken = state.baseline[copy.id] === copy
    expect(isTaken ? (state.referenceOnly.has(copy.id) ? 'marked' : 'taken') : 'left').toBe(outcome)
    expect(SnapshotState.alertBaseline(state)).toHaveLength(outcome === 'marked' ? 0 : 1)
    // A live answer lifts the mark, so whatever the outcome was before, the copy is compared with
    // from now on.
    SnapshotState.applyLive(state, [copy], kickOff)
    expect(SnapshotState.alertBaseline(state)).toEqual([copy])
  })

  it.each(['scheduled', 'cancelled'] as const)(
    'of a match that is over tells where to look for its result: known as %s on another day',
    (phase) => {
      // The stored start is a day late. The merge keeps this copy but sets it to scheduled with
      // the start of the finished one, which makes it equal to a plain match at kickOff.
      const state = holding(match('football', phase, { startTime: kickOff + DAY }))
      SnapshotState.mergeReference(state, [match('football', 'finished')])
      expect(Object.values(state.baseline)).toEqual([match()])
    },
  )
})

describe('a finished copy', () => {
  const won = match('football', 'finished', { score: { home: 2, away: 1 }, winnerSide: 'home' })
  const awarded: Event = {
    ...won,
    status: { phase: 'finished', detail: 'Awarded' },
    score: { home: 0, away: 3 },
    winnerSide: 'away',
  }
  const race = (...drivers: string[]) =>
    match('formula-1', 'finished', { results: drivers.map((id) => ({ driver: side(id, id) })) })

  // The number is minutes after the end was seen. Corrections wait for settlingTime, 1500 seconds
  // or 25 minutes, so 24 is too early. The rows at 60 are past that wait and are turned down for
  // what the copy holds: a missing score, or a classification where none was stored.
  it.each<[string, Event, Event, number, 'corrects' | 'leaves']>([
    ['awards the match to the other side', won, awarded, 25, 'corrects'],
    ['may be older than the last live one', won, awarded, 24, 'leaves'],
    ['has no score', won, { ...awarded, score: {} }, 60, 'leaves'],
    ['disqualifies the winner of a race', race('Fast', 'Slow'), race('Slow'), 25, 'corrects'],
    ['has the first classification, which is still to be told', race(), race('Fast'), 60, 'leaves'],
  ])('that %s', (_, stored, copy, minutes, outcome) => {
    const state = SnapshotState.make()
    // Applying the finished copy live records its end in endsSeen at kickOff, and the waiting time
    // is measured from there.
    SnapshotState.applyLive(state, [stored], kickOff)
    // A correction takes over only the status, score, segments, winner and results, so the source
    // of the list copy must not show up in the stored match.
    SnapshotState.mergeReference(state, [{ ...copy, source: 'list' }], kickOff + minutes * MINUTE)
    expect(state.baseline[stored.id]).toEqual(outcome === 'corrects' ? copy : stored)
  })
})

describe('pruning', () => {
  const test = match('cricket', 'break', {
    format: 'test',
    playDates: ['2026-10-17', '2026-10-18', '2026-10-19', '2026-10-20', '2026-10-21'],
  })

  it('keeps a five-day Test until four days after its last day began', () => {
    const left = (copy: Event, days: number, milliseconds = 0) => {
      const state = holding(copy)
      SnapshotState.prune(state, kickOff + days * DAY + milliseconds)
      return Object.keys(state.baseline).length
    }
    // The fifth day starts at kickOff plus 4 days and the retention is another 4, so the copy goes
    // at exactly day 8 and is still there a millisecond earlier.
    expect([left(test, 4), left(test, 8, -1), left(test, 8)]).toEqual([1, 1, 0])
    const oneDay = match('cricket', 'live', { format: 'odi', playDates: ['2026-10-17'] })
    expect([left(oneDay, 4, -1), left(oneDay, 4)]).toEqual([1, 0])
    // A match 30 days ahead has a negative age, which can't reach the retention.
    expect([left(match(), 4, -1), left(match(), 4), left(match(), -30)]).toEqual([1, 0, 1])
  })

  it('takes what belonged to the match along, but not the schedule that may still change', () => {
    const entry = (phase: Phase, start = kickOff) => ({
      start,
      phase,
      confirmed: true,
      heldPolls: 0,
      undecided: false,
    })
    const state = stateOf({
      ...holding(test, match()),
      referenceOnly: new Set([test.id, 'fb:m:1']),
      playerStatus: { 'fb:m:1': { 'fb:pl:1': 'bench' }, [test.id]: {} },
      shortcutRuns: new Set(['shortcut:fb:m:1:kickOff', `shortcut:${test.id}:reminder`, 'other']),
      changeWatch: {
        [test.id]: entry('scheduled'),
        'fb:m:1': entry('finished'),
        followed: entry('finished'),
        postponed: entry('postponed'),
        longPostponed: entry('postponed', kickOff - 56 * DAY),
      },
    })
    // By now the football match is 4 days old and goes, while the Test stays. Without a copy, an
    // entry needs to be followed or called off: the followed one stays although it is finished.
    // The long postponed one began 56 days before kickOff, so it is now 60 days old, exactly
    // changeWatchRetention, and goes.
    SnapshotState.prune(state, kickOff + 4 * DAY, new Set(['followed']))
    expect([state.referenceOnly, Object.keys(state.playerStatus)]).toEqual([new Set([test.id]), [test.id]])
    expect(state.shortcutRuns).toEqual(new Set([`shortcut:${test.id}:reminder`]))
    expect(Object.keys(state.changeWatch)).toEqual([test.id, 'followed', 'postponed'])
  })
})

it('a change of football source leaves nothing under the old ids', () => {
  const reminder = (...ids: string[]) => ({
    fireDate: kickOff,
    members: ids.map((eventId) => ({ eventId, lead: { minutes: 15 } })),
  })
  const fill = (...sports: Sport[]) => {
    const copies = sports.map((sport) => match(sport))
    const state = holding(...copies)
    for (const { id } of copies) {
      // The value is a football match under either id, because only the key decides what is
      // dropped.
      state.catchUpCopies[id] = match()
      state.playerStatus[id] = {}
      state.referenceOnly.add(id)
      state.unread.add(id)
      state.shortcutRuns.add(`shortcut:${id}:kickOff`)
      state.scheduledReminders[`rem:${id}:15`] = reminder(id)
      // The delivered log is searched in two ways: for ids that begin with the football prefix,
      // and for those that hold it after a colon.
      for (const identifier of [`${id}:goal:-`, `rem:${id}:15`])
        DeliveredLog.insert(state.delivered, identifier)
    }
    return state
  }
  const state = fill('football', 'esports')
  state.scheduledReminders['bundle:1:15'] = reminder('es:m:1', 'fb:m:1')
  // One football member is enough to drop a whole bundle. The result is sorted, so the bundle
  // comes first although it was added last.
  expect(SnapshotState.dropFootball(state)).toEqual(['bundle:1:15', 'rem:fb:m:1:15'])
  expect(state).toEqual(fill('esports'))
  expect(SnapshotState.dropFootball(state)).toEqual([])
})

it('the file keeps what it can, and refuses a baseline it cannot read', () => {
  expect(SnapshotState.decode({})).toEqual(SnapshotState.make())
  const state = stateOf({
    ...holding(match('football', 'live')),
    widgetTable: { a: [null] },
    lastPlannedAt: kickOff,
  })
  const written = JSON.parse(writeSorted(SnapshotState.encode(state)))
  expect(SnapshotState.decode(written)).toEqual(state)

  const unknown = { 'pk:m:1': { ...match(), sport: 'padel' } }
  // The baseline is the strict field: one unreadable match makes the whole state undecodable. The
  // same content in catchUpCopies, or a number as moments, only falls back to the empty default.
  expect(SnapshotState.decode({ ...written, baseline: unknown })).toBeUndefined()
  expect(SnapshotState.decode({ ...written, catchUpCopies: unknown, moments: 3 })).toEqual(state)
})
