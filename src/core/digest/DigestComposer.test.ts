/*
 * Pins the exact wording of both digests and the choice of matches behind it. The local wrappers
 * `weekly` and `overnight` fill in the arguments that stay the same, so each case varies just the
 * matches, the settings or a time bound. Times are offsets from `kickOff`, in milliseconds, and
 * the cases sit on the edges of the windows on purpose.
 */
import { expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import type { CompetitionSummary } from '../model/CompetitionSummary'
import type { Event } from '../model/Event'
import type { Sport } from '../model/Sport'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { AppSettings } from '../settings/AppSettings'
import { ShieldState } from '../settings/ShieldState'
import { DAY, MINUTE } from '../time/iso'
import { DigestComposer } from './DigestComposer'

const registry = new RendererRegistry()
const team = FollowedTeam.make({ id: 'fb:tm:1', name: 'Northgate', sport: 'football', alertKinds: new Set() })
/**
 * Ada belongs to the followed team, which lets a shield on her alone hide that team's match
 * further down.
 */
const ada = FollowedPlayer.decodeOrThrow({ id: 'ada', name: 'Ada', sport: 'football', teamIds: ['fb:tm:1'] })
const follows = FollowsState.make({ teams: [team], players: [ada] })
/**
 * The cast leaves out the other fields: for the must-watch label the composer reads just the id
 * and the tier.
 */
const topLeague = { id: 'fb:lg:1', tier: 'S' } as CompetitionSummary

it('sums up the week, with its clashes and the matches not to miss', () => {
  const settings = { ...AppSettings.make(), pinnedEventIds: ['es:m:1'] }
  const weekly = (matches: Event[], catalogue = {}) =>
    DigestComposer.weekly(matches, [], settings, follows, catalogue, registry, kickOff, 'UTC')
  const football = match()
  // Starts an hour into the football match, which makes the one clash. It is both a final and a
  // derby, yet is named once, under the label that is tried first.
  const series = match('esports', 'scheduled', {
    startTime: kickOff + 60 * MINUTE,
    stakes: ['final', 'derby'],
  })
  const derby = { ...football, id: 'fb:m:2', startTime: kickOff + 2 * DAY, stakes: ['derby' as const] }
  // None of these may count: one starts exactly at the excluded end of the week, one a millisecond
  // before its start, one is postponed, and the last repeats the id of `football`, whose first
  // copy wins.
  const others = [
    { ...football, id: 'fb:m:3', startTime: kickOff + 7 * DAY },
    { ...football, id: 'fb:m:4', startTime: kickOff - 1 },
    { ...football, id: 'fb:m:5', status: { phase: 'postponed' as const } },
    { ...football, competitionName: 'A second copy' },
  ]
  // The derby is passed in first, but `firstEventId` follows the start times. The picks follow
  // their labels instead: final, derby, top tier.
  expect(weekly([derby, series, football, ...others], { football: [topLeague] })).toEqual({
    title: 'Your week: 3 matches',
    body: [
      '2 football, 1 esports',
      '1 clash to plan',
      'Must watch: Northgate v Southport (final), Northgate v Southport (derby), Northgate v Southport (top tier)',
      'Open My Week · Source: PandaScore',
    ].join('\n'),
    firstEventId: football.id,
  })
  expect(weekly([football])).toMatchObject({
    title: 'Your week: 1 match',
    body: '1 football\nOpen My Week',
  })
  // The second copy is left out here, since alone it would be a valid match of the week.
  expect(weekly(others.slice(0, 3))).toBeUndefined()
})

const now = kickOff + 12 * 60 * MINUTE
const overnight = (matches: Event[], changes: Partial<AppSettings> = {}, since = now - DAY) =>
  DigestComposer.overnight(matches, since, { ...AppSettings.make(), ...changes }, follows, registry, now)

it('words a result as its sport does', () => {
  const scored = { score: { home: 2, away: 1 } }
  // Each match goes through `overnight` by itself, so a body is one result line plus any credit.
  // The cricket report loses its full stop, and a `resultOnly` match shows no score.
  const results: [Event, string][] = [
    [match('football', 'finished', scored), 'Northgate 2–1 Southport'],
    [match('tennis', 'finished', { status: { detail: 'Walkover' } }), 'Northgate W/O Southport'],
    [
      match('formula-1', 'finished', {
        stageName: 'Lowland Grand Prix',
        round: 'Race',
        results: [{ position: 1, driver: side('fo:pl:1', 'Ann Swift', 'Swift') }],
      }),
      'Lowland Grand Prix · Race · 1st Swift',
    ],
    [
      match('cricket', 'finished', {
        format: 't20',
        status: { detail: 'Northgate won by 5 runs.' },
        segments: [{ index: 0, label: '', status: 'finished', text: { home: '171/3', away: '166' } }],
      }),
      'Northgate 171/3 v Southport 166 · Northgate won by 5 runs',
    ],
    [
      match('esports', 'finished', { ...scored, home: side('es:tm:1', 'Northgate Gaming', 'NGG') }),
      'NGG 2–1 Southport · Source: PandaScore',
    ],
    [
      match('esports', 'finished', { ...scored, resultOnly: true }),
      'Northgate v Southport · Source: PandaScore',
    ],
  ]
  expect(results.map(([event]) => overnight([event])?.body)).toEqual(results.map(([, words]) => words))
})

it('tells what finished since the last look, and never a hidden result', () => {
  const football = match('football', 'finished')
  // Starts 120 minutes before the wanted end, which relies on that being the estimated length of a
  // football match.
  const ended = (id: string, end: number, changes = {}) => ({
    ...football,
    id,
    startTime: end - 120 * MINUTE,
    ...changes,
  })
  const since = now - DAY
  // Only "at now" counts: the window leaves out `since` itself and includes `now`. "began late"
  // would have ended in time by its planned start, but `beganAt` moves its end to an hour after
  // `now`.
  const results = [
    ended('at since', since),
    ended('at now', now),
    ended('still on', now + 1),
    ended('began late', now - 1, { beganAt: now - 60 * MINUTE }),
  ]
  expect(overnight(results)).toMatchObject({ title: 'Overnight: 1 result', firstEventId: 'at now' })
  const fiveDays = match('cricket', 'finished', { startTime: now - 5 * DAY, playDates: ['', '', '', '', ''] })
  expect(overnight([fiveDays])?.title).toBe('Overnight: 1 result')
  // Over on the third day.
  const short = { ...fiveDays, startTime: now - 3 * DAY }
  const seen = (at: number) =>
    DigestComposer.overnight([short], since, AppSettings.make(), follows, registry, now, { [short.id]: at })
  // By the estimate of five days the short match is still on. An end seen exactly at `since` is
  // outside the window; one seen an hour ago brings the result in.
  expect([overnight([short]), seen(since), seen(now - 60 * MINUTE)?.title]).toEqual([
    undefined,
    undefined,
    'Overnight: 1 result',
  ])

  const shield = ShieldState.make({ events: new Set(['at now']) })
  expect(overnight(results, { shield })?.body).toBe('Northgate v Southport · hidden')
  const ofPlayer = ShieldState.make({ follows: [{ kind: 'player', id: 'ada' }] })
  expect(overnight(results, { shield: ofPlayer })?.body).toBe('Northgate v Southport · hidden')
  // Having watched the match lifts its shield, so the score is told again.
  const watched = { ...shield, watched: { 'at now': now } }
  expect(overnight(results, { shield: watched })?.body).toBe('Northgate 0–0 Southport')
  expect(overnight(results, { spoilerMode: true })).toBeUndefined()
})

it('names the first eight results of a long night by their start, and counts the others', () => {
  // The hours since the start serve as id and as home goals too, so each line of the body shows
  // which match it came from.
  const ended = (hours: number, sport: Sport = 'football') =>
    match(sport, 'finished', {
      id: `${hours}`,
      startTime: now - hours * 60 * MINUTE,
      score: { home: hours, away: 0 },
    })
  const named = [14, 13, 12, 11, 10, 9, 8, 7].map((goals) => `Northgate ${goals}–0 Southport`)
  // Football matches began 5 to 14 hours ago and the esports one 4 hours ago. The eight earliest
  // are named, leaving 6, 5 and 4 as the "3 more". The credit stays although the esports match is
  // among the unnamed.
  expect(
    overnight([ended(4, 'esports'), ...Array.from({ length: 10 }, (_, index) => ended(5 + index))]),
  ).toEqual({
    title: 'Overnight: 11 results',
    body: `${named.join(' · ')} · and 3 more · Source: PandaScore`,
    firstEventId: '14',
  })
})
