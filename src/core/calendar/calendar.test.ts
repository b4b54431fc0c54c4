/*
 * Follows the calendar sync from followed matches to the entries wanted, then to the changes
 * against entries already held, and checks the links that tie an entry to its match. The
 * subscription link to the feed is checked at the end. The cases share one football match and a
 * present moment an hour before its kick-off, so starts are given as distances from these two.
 */
import { expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { FollowedCompetition } from '../follows/FollowedCompetition'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import type { Estimate } from '../model/Event'
import { MINUTE } from '../time/iso'
import { CalendarPlan } from './CalendarPlan'
import { FeedLink } from './FeedLink'

const football = match()
const now = kickOff - 60 * MINUTE
const team = (id: string) => FollowedTeam.make({ id, name: id, sport: 'football', alertKinds: new Set() })
/**
 * Left undefined, the calendar choice falls back to the kind of follow, which for a competition
 * means off.
 */
const league = (id: string, calendar?: boolean) =>
  FollowedCompetition.make({ id, name: id, sport: 'football', calendar })
const estimate: Estimate = {
  startTime: kickOff + 30 * MINUTE,
  confidence: 'high',
  basis: 'predecessor',
  at: now,
}

it('enters the matches of follows, each once, at the start that is expected', () => {
  // The listed start is an hour before now, so this match gets in only because its estimate moves
  // it to half an hour after kick-off.
  const ofLeague = { ...football, id: 'fb:m:2', startTime: kickOff - 120 * MINUTE }
  // The first match is listed by both the team and the competition but may be entered once. Its
  // known copy starts one millisecond later than the listed one, which is enough for the estimate
  // to be ignored: the entry keeps the listed start and has no "About" line.
  const fixtures = {
    teamDetails: {
      'fb:tm:1': { next: [football, match('football', 'scheduled', { status: { detail: 'Time TBD' } })] },
    },
    playerDetails: {},
    competitionDetails: { 'fb:lg:1': { upcoming: [football, ofLeague] } },
    knownEvents: {
      'fb:m:1': { ...football, startTime: kickOff + 1, estimate },
      'fb:m:2': { ...ofLeague, estimate },
    },
  }
  const desired = (calendar?: boolean) =>
    CalendarPlan.desired(
      FollowsState.make({ teams: [team('fb:tm:1')], competitions: [league('fb:lg:1', calendar)] }),
      fixtures,
      now,
    )
  const entry = {
    eventId: 'fb:m:1',
    title: 'Northgate v Southport',
    start: kickOff,
    end: kickOff + 120 * MINUTE,
    notes: 'Football, First League\nAdded by Tallyfin',
  }
  expect(desired()).toEqual([entry])
  expect(desired(true)).toEqual([
    entry,
    {
      ...entry,
      eventId: 'fb:m:2',
      start: estimate.startTime,
      end: estimate.startTime + 120 * MINUTE,
      notes: 'Football, First League\nAbout 15:30 (high)\nAdded by Tallyfin',
    },
  ])
})

it('notes what is at stake, and how long a series may take', () => {
  const series = match('esports', 'scheduled', {
    title: 'valorant',
    competitionName: 'VALORANT',
    stageName: 'Playoffs',
    stakes: ['derby', 'final'],
  })
  // The type and the competition differ only in case, and the comparison is exact, so both are
  // named. The stakes come out in their own ranking, not in the order given.
  expect(CalendarPlan.notes(series, 'UTC', 'twelveHour')).toBe(
    'Valorant, VALORANT, Playoffs\nFinal, Derby\nAdded by Tallyfin',
  )
  const lengths = [{ bestOf: 5 }, { bestOf: undefined }, { bestOf: 3, title: 'mlbb' }]
  const hours = lengths.map((more) => CalendarPlan.duration({ ...series, ...more }) / 3600)
  // An hour a game gives 5, and 3 where the number of games is missing. The last series takes 75
  // minutes for three games, so it has a length of its own that goes before that fallback.
  expect(hours).toEqual([5, 3, 1.25])
  expect(CalendarPlan.title({ ...football, away: undefined })).toBe('Northgate v TBD')
})

it('changes only its own entries that are still to come', () => {
  const entry = (eventId: string, start = kickOff) => ({ eventId, title: '', start, end: start, notes: '' })
  // One entry for each outcome. Starts 500 and 1000 ms before kick-off fall in the same whole
  // second, so "same" needs no update, while "moved" is a full second off. Of those no longer
  // wanted, "begun" is kept because its match has started and "past" because it lies before now,
  // which leaves "gone" to delete.
  const existing = [
    entry('same', kickOff - 500),
    entry('moved'),
    entry('gone'),
    entry('begun'),
    entry('past', now - 1),
  ]
  const started = CalendarPlan.started([{ ...match('football', 'live'), id: 'begun' }, football])
  const desired = [entry('new'), entry('same', kickOff - 1000), entry('moved', kickOff + 1000)]
  expect(CalendarPlan.diff(desired, existing, now, started)).toEqual({
    create: [desired[0]],
    update: [desired[2]],
    delete: ['gone'],
  })
})

it('finds its own entries again by their links', () => {
  const id = 'fb:m:1/a b?#%ü'
  const link = CalendarPlan.eventURL(id)
  // The slash stays, but the question mark and hash are escaped in a second step, because reading
  // the link back stops at either of them.
  expect(link).toBe('tallyfin://event/fb:m:1/a%20b%3F%23%25%C3%BC')
  expect(CalendarPlan.eventId(link)).toBe(id)
  // Another scheme, another host, an empty id and no link at all each give no event id, and one
  // such entry is enough to spare the calendar.
  const strange = ['https://event/fb:m:1', 'tallyfin://match/fb:m:1', 'tallyfin://event/', undefined]
  for (const other of strange) expect(CalendarPlan.removal([link, other])).toBe('appEventsOnly')
  // An empty calendar holds nothing of the person's own, so it may go whole.
  expect([CalendarPlan.removal([link]), CalendarPlan.removal([])]).toEqual(['wholeCalendar', 'wholeCalendar'])
})

it('links to the feed of the teams and competitions that can travel', () => {
  // The repeated team travels once; the second and the last id are not of a form that links
  // accept.
  const teams = ['fb:tm:7', 'nb:tm:1', 'fb:tm:7', 'fb:tm:1234567890123'].map(team)
  const follows = FollowsState.make({ teams, competitions: [league('es:lg:2')], footballGeneration: 2 })
  const link = FeedLink.https('https://api.example//', follows, 'Etc/GMT+1')
  // Both trailing slashes of the base are dropped, and the plus is escaped because a query would
  // read it as a space.
  expect(link).toBe('https://api.example/ics?follow=fb:tm:7,es:lg:2&tz=Etc/GMT%2B1&g=2')
  const many = FollowsState.make({
    teams: Array.from({ length: 45 }, (_, i) => team(`fb:tm:${i}`)),
    competitions: [league('fb:lg:1')],
  })
  // The link holds 40 ids and takes teams first, so it ends with team 39 and the competition is
  // left out.
  expect(FeedLink.https('https://api.example', many, 'UTC')).toMatch(/fb:tm:39&tz=UTC&g=1$/)
  expect(FeedLink.https('https://api.example', FollowsState.make({ teams: [team('nb:tm:1')] }), 'UTC')).toBe(
    undefined,
  )
  expect(['HTTPS://api.example/ics', 'http://api.example/ics'].map(FeedLink.webcal)).toEqual([
    'webcal://api.example/ics',
    undefined,
  ])
})
