/*
 * Checks what `FollowingSources` makes of a snapshot: credits, the days of the week, recent
 * results, catch-up, clashes and the empty state. Each test decodes its own follows, puts them
 * into a snapshot through `sources`, and reads the result as of `kickOff`.
 */
import { expect, test } from 'vitest'
import { FollowsState } from '../../../core/follows/FollowsState'
import type { Event } from '../../../core/model/Event'
import type { Sport } from '../../../core/model/Sport'
import { AppSettings } from '../../../core/settings/AppSettings'
import { ShieldState } from '../../../core/settings/ShieldState'
import { initialData } from '../../../core/snapshot/AppStateData'
import { DAY, MINUTE } from '../../../core/time/iso'
import type { SnapshotSections } from '../../../shared/AppSnapshot'
import { kickOff, match } from '../../../testing/match'
import { appSnapshot } from '../../../testing/snapshot'
import { FollowingSources } from './FollowingSources'

const follow = (sport: Sport, id: string) => ({ id, name: id, sport })
const settings = AppSettings.make()

/**
 * All matches become known events, and those in the live phase are live events too. `sections`
 * comes last, so a test's follows or settings replace the defaults. London is only the system's
 * zone, which counts as long as the settings name no other.
 */
function sources(matches: readonly Event[], sections: Partial<SnapshotSections> = {}) {
  const knownEvents = Object.fromEntries(matches.map((one) => [one.id, one]))
  const liveEvents = matches.filter(({ status }) => status.phase === 'live')
  const state = { ...initialData, knownEvents, liveEvents }
  return new FollowingSources(appSnapshot({ state, ...sections }), 'Europe/London')
}

test('the credit names whose data the board shows, and nobody for a hidden score', () => {
  const numbers = { source: 'opendota', stats: [{ key: 'towers', home: 1, away: 2 }] }
  const segments = [{ index: 1, label: 'Game 1', status: 'live' as const, stats: numbers }]
  const matches = [match('football'), match('basketball'), match('esports', 'live', { segments })]
  const follows = FollowsState.decodeOrThrow({
    teams: [follow('football', 'fb:tm:1'), follow('basketball', 'nb:tm:1'), follow('esports', 'es:tm:1')],
  })
  // Gathers the sources of the footer items, each named once, and gives an empty list where the
  // board has no footer.
  const credit = (filter?: Sport, changes: Partial<AppSettings> = {}) => {
    const all = sources(matches, { follows, settings: { ...settings, ...changes } })
    const { items } = all.board(kickOff, filter)
    return items.flatMap((item) => (item.kind === 'footer' ? [...new Set(item.sources)] : []))
  }
  expect(credit()).toEqual(['api-football', 'highlightly', 'pandascore', 'opendota'])
  // The filter takes away football's source. `opendota` stays, because the live matches that are
  // asked about it aren't narrowed by sport.
  expect(credit('basketball')).toEqual(['highlightly', 'pandascore', 'opendota'])
  // Spoiler mode hides the scores of all live matches, so none is left whose numbers would need
  // the credit.
  expect(credit('basketball', { spoilerMode: true })).toEqual(['highlightly', 'pandascore'])
})

test('a match counts as followed through a moment, and its day is that of the chosen zone', () => {
  // 23:30 UTC on 17 October is 00:30 on the 18th in London, whose day began at 23:00 UTC. In New
  // York it is still 19:30 on the 17th, a day that began at 04:00 UTC.
  const late = match('football', 'scheduled', { startTime: Date.UTC(2026, 9, 17, 23, 30) })
  const follows = FollowsState.decodeOrThrow({
    moments: [{ kind: 'derbies', scope: 'football', name: 'Football', eventIds: [late.id] }],
  })
  const days = (timeZoneId?: string) => {
    // Without a zone the settings stay as they are, so the system's zone is the one tested.
    const own = timeZoneId === undefined ? settings : { ...settings, timeZoneId }
    return sources([late], { follows, settings: own })
      .week(kickOff)
      .days.map(({ start }) => start)
  }
  expect(sources([late], { follows }).sections().next).toEqual([late])
  expect(days()).toEqual([Date.UTC(2026, 9, 17, 23)])
  expect(days('America/New_York')).toEqual([Date.UTC(2026, 9, 17, 4)])
})

test('Recent holds no result of a followed league, but those of Formula 1', () => {
  // Both matches ended a day before and both competitions are followed, so the sport alone makes
  // the difference.
  const over = (['football', 'formula-1'] as const).map((sport) =>
    match(sport, 'finished', { startTime: kickOff - DAY }),
  )
  const follows = FollowsState.decodeOrThrow({
    competitions: over.map(({ sport, competitionId }) => follow(sport, competitionId)),
  })
  const { items } = sources(over, { follows }).board(kickOff)
  expect(items.flatMap((item) => (item.kind === 'recent' ? item.event.id : []))).toEqual(['fo:m:1'])
})

test('what a hidden player has played is there to catch up on', () => {
  const over = match('football', 'finished')
  // The player is the only follow, and the match reaches the list through the team named in
  // `teamIds`.
  const player = { ...follow('football', 'ada'), teamIds: ['fb:tm:1'] }
  const follows = FollowsState.decodeOrThrow({ players: [player] })
  const shield = ShieldState.make({ follows: [{ kind: 'player', id: 'ada' }] })
  const board = sources([over], { follows, settings: { ...settings, shield } })
  expect(board.catchUp(kickOff)).toEqual([{ event: over }])
})

test('rows of one clash know each other, and a served favourite keeps the tab from being empty', () => {
  // `b` starts 60 minutes after `a`, near enough for the two to clash.
  const matches = ['a', 'b'].map((id, hours) =>
    match('football', 'scheduled', { id, startTime: kickOff + hours * 60 * MINUTE }),
  )
  const follows = FollowsState.decodeOrThrow({ teams: [follow('football', 'fb:tm:1')] })
  const board = sources(matches, { follows })
  // The board is filtered to tennis, yet its week still holds both football matches; otherwise no
  // clash would be found here.
  const { clashes } = board.rowContext(board.board(kickOff, 'tennis').week, kickOff)
  expect(clashes.a).toMatchObject({ key: 'a+b' })
  // Both rows must get the very same group object, not merely an equal one.
  expect(clashes.b).toBe(clashes.a)

  // Nothing is followed and nothing was played, so the favourite alone decides: football is served
  // in the initial state, tennis isn't.
  const isEmpty = (favourite: Sport) =>
    sources([], { settings: { ...settings, favouriteSports: [favourite] } }).showsEmptyState(kickOff)
  expect([isEmpty('football'), isEmpty('tennis')]).toEqual([false, true])
})
