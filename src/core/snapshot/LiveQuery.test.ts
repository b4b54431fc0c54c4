/*
 * Checks which teams and matches the live question names, in what order, and where it stops.
 * `LiveQuery.make` gets the followed teams and competitions, the known matches and the time, and
 * in some tests also ids to put first and a further set of ids. The cases fix the limits of 100
 * matches and 200 teams and the time around a match in which it is asked about.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import type { Event } from '../model/Event'
import { HOUR, SECOND } from '../time/iso'
import { LiveQuery } from './LiveQuery'

const ahead = (seconds: number) => kickOff - seconds * SECOND

describe('the live question', () => {
  const league = new Set(['fb:lg:1', 'cr:lg:1'])
  const ask = (known: Event[], now = kickOff) => LiveQuery.make(new Set(), league, known, now).events

  it('names each match once, and drops those of competitions first', () => {
    // A higher number means an earlier start, and earlier starts go first. Four places are taken
    // by ids given directly, which leaves 96 for the competitions: 118 down to 23.
    const known = Array.from({ length: 120 }, (_, i) =>
      match('football', 'live', { id: `fb:m:${i}`, startTime: kickOff - i * SECOND }),
    )
    const { events } = LiveQuery.make(
      new Set(),
      league,
      known,
      kickOff,
      ['pin', 'fb:m:119'],
      new Set(['b', 'a', 'pin']),
    )
    expect(events.slice(0, 5)).toEqual(['pin', 'fb:m:119', 'a', 'b', 'fb:m:118'])
    expect([events.length, events.at(-1)]).toEqual([100, 'fb:m:23'])
  })

  it('leaves out what a followed team brings, what is over and what is not near', () => {
    const own = match('football', 'live', { id: 'own', away: side('fb:tm:9', 'Westbury') })
    const { teams, events } = LiveQuery.make(
      new Set(['fb:tm:9', 'fb:tm:10']),
      league,
      [own, match()],
      kickOff,
    )
    // Teams are sorted as text, so "10" comes before "9".
    expect([teams, events]).toEqual([['fb:tm:10', 'fb:tm:9'], ['fb:m:1']])
    expect(
      ask([match('football', 'finished'), match('football', 'live', { competitionId: 'fb:lg:2' })]),
    ).toEqual([])
    // The window opens 900 seconds before the start and closes 8 hours after it, both ends
    // included.
    expect(
      [ahead(901), ahead(900), kickOff + 8 * HOUR, kickOff + 8 * HOUR + 1].map(
        (now) => ask([match()], now).length,
      ),
    ).toEqual([0, 1, 1, 0])
  })

  it('asks about the matches of the teams that it has no room for, before those of competitions', () => {
    const ids = Array.from({ length: 203 }, (_, index) => `ru:tm:${1000 + index}`)
    const ofTeam = (index: number, more: Partial<Event> = {}) =>
      match('rugby', 'scheduled', { id: `ru:m:${index}`, home: side(ids[index]!, 'Eastfield'), ...more })
    // Teams 0 to 199 fit, so the match of team 199 needs no place of its own. Of the other three,
    // 201 starts now and 200 in 600 seconds, while 202 is an hour away and too far off. The
    // football match began earliest but still comes last, as it is there only for its competition.
    const known = [
      match('football', 'live', { startTime: kickOff - HOUR }),
      ofTeam(199),
      ofTeam(200, { startTime: kickOff + 600 * SECOND }),
      ofTeam(201),
      ofTeam(202, { startTime: kickOff + HOUR }),
    ]
    const { teams, events } = LiveQuery.make(new Set(ids.toReversed()), league, known, kickOff, ['pin'])
    expect([teams, events]).toEqual([ids.slice(0, 200), ['pin', 'ru:m:201', 'ru:m:200', 'fb:m:1']])
  })

  it('asks about a Test until its fifth day is over', () => {
    const playDates = ['17', '18', '19', '20', '21'].map((day) => `2026-10-${day}`)
    const asked = (copy: Event, hours: number) => ask([copy], kickOff + hours * HOUR).length
    const test = match('cricket', 'break', { format: 'test', playDates })
    // The fifth day begins 96 hours after the first, so the usual 8 hours from the start would
    // have ended long before.
    expect([asked(test, 4 * 24 + 8.5), asked(test, 4 * 24 + 9)]).toEqual([1, 0])
    const short = match('cricket', 'live', { format: 't20' })
    expect([asked(short, 8), asked(short, 8.1)]).toEqual([1, 0])
  })
})
