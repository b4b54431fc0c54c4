/*
 * Checks the limits at which Cadence changes its answer, mostly with inputs just to either side of
 * them. Times are fixed or counted from a shared kick-off, so the real clock plays no part.
 * Covered are the sleep between ticks, when a refresh is due, and which day lists and matches are
 * read.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import type { Event } from '../model/Event'
import { HOUR, SECOND } from '../time/iso'
import { Cadence } from './Cadence'

/**
 * The moment that many seconds before kick-off; a negative number lies after it.
 */
const ahead = (seconds: number) => kickOff - seconds * SECOND

describe('the sleep between two ticks', () => {
  const timeless = match('football', 'scheduled', { status: { detail: 'Time TBD' } })
  it.each<[string, Event[], number, number]>([
    ['a match is about to start', [match()], ahead(120), 10],
    ['it has not quite come to that', [match()], ahead(121), 300],
    ['it should have started', [match()], ahead(-1800), 10],
    ['it should have started long ago', [match()], ahead(-1801), 300],
    ['its time is not known', [timeless], kickOff, 300],
    ['a match is at half time', [match('football', 'break')], ahead(-9000), 10],
    ['nothing is on', [], kickOff, 300],
  ])('when %s', (_, matches, now, seconds) => {
    expect(Cadence.interval(matches, false, now)).toBe(seconds)
    // The fourth argument caps the sleep: 300 becomes 60, while 10 stays 10.
    expect(Cadence.interval(matches, false, now, true)).toBe(Math.min(seconds, 60))
    // The second argument brings 10 seconds even with no match in the list.
    expect(Cadence.interval(matches, true, now)).toBe(10)
  })

  it('looks further ahead for a match whose reminder is being checked', () => {
    expect([300, 301].map((lead) => Cadence.isNearAwaitedKickoff(match(), ahead(lead)))).toEqual([
      true,
      false,
    ])
  })
})

it('a refresh is due at first, after its period, after a change of the follows and once the clock was set back', () => {
  // The current version is 1, so a 2 stands for changed follows. A last refresh at kickOff + HOUR
  // lies in the future, as after the clock was set back.
  const due = (last?: number, version = 1) => Cadence.needsRewardsRefresh(last, last && version, 1, kickOff)
  expect([due(), due(ahead(21_599)), due(ahead(21_600)), due(kickOff, 2), due(kickOff + HOUR)]).toEqual([
    true,
    false,
    true,
    true,
    true,
  ])
})

it('matches near their start are found in the lists of their UTC days', () => {
  const at = (text: string, sport: Event['sport'] = 'football') =>
    match(sport, 'scheduled', { startTime: Date.parse(text) })
  // Four matches make three lists, since two football matches share 17 October. The keys come back
  // by day, then sport, whatever the input order.
  const lists = Cadence.dayLists([
    at('2026-10-18T00:30:00Z'),
    at('2026-10-17T23:30:00Z'),
    at('2026-10-17T20:00:00Z'),
    at('2026-10-17T20:00:00Z', 'cricket'),
  ])
  expect(lists.map(Cadence.dayListKey)).toEqual([
    '2026-10-17|cricket',
    '2026-10-17|football',
    '2026-10-18|football',
  ])
  expect([8 * HOUR, 8 * HOUR + 1].map((gap) => Cadence.isWithinShortHorizon(match(), kickOff - gap))).toEqual(
    [true, false],
  )
})

it('the reminder watch takes every match of what fires within the hour', () => {
  const request = (fireDate: number, ...ids: string[]) => ({
    fireDate,
    members: ids.map((eventId) => ({ eventId, lead: { minutes: 15 } })),
  })
  const reminders = {
    now: request(kickOff, 'now'),
    bundle: request(kickOff + HOUR, 'b', 'a'),
    later: request(kickOff + HOUR + 1, 'later'),
  }
  // "now" fires at this very moment and "later" a millisecond past the hour, so both stay out.
  expect(Cadence.watchIds(reminders, {}, kickOff)).toEqual(['a', 'b'])
  // The second argument adds c; d is not later than now, and b, named twice, appears once.
  expect(Cadence.watchIds(reminders, { c: kickOff + 1, b: kickOff + 1, d: kickOff }, kickOff)).toEqual([
    'a',
    'b',
    'c',
  ])
})
