/*
 * Runs the alert engine on pairs of match lists, before and after, and checks which alert ids come
 * out and what the delivered log keeps. `contextOf` supplies a context in which three competitions
 * ask for the given kinds, and `told` reduces the result to ids. Each call of `told` starts with
 * an empty log unless a case passes its own to carry memory from one tick to the next.
 */
import { expect, it } from 'vitest'
import { incident } from '../../testing/MatchStory'
import { kickOff, match } from '../../testing/match'
import { FollowsState } from '../follows/FollowsState'
import type { AlertKind } from '../model/AlertKind'
import { DeliveredLog } from '../model/DeliveredLog'
import type { Event } from '../model/Event'
import type { Segment } from '../model/Segment'
import { AppSettings } from '../settings/AppSettings'
import { ShieldState } from '../settings/ShieldState'
import { MINUTE } from '../time/iso'
import { AlertContext } from './AlertContext'
import { AlertEngine } from './AlertEngine'

const contextOf = (kinds: AlertKind[], fields: Partial<AlertContext> = {}) => {
  // The last tick lies ten seconds back by default, far below the absence threshold, so nothing
  // counts as stale unless a case widens the gap.
  const now = fields.now ?? kickOff + 30 * MINUTE
  const competitionAlertKinds = Object.fromEntries(
    ['fb:lg:1', 'es:lg:1', 'at:lg:1'].map((id) => [id, new Set(kinds)]),
  )
  return AlertContext.create({
    now,
    lastTickAt: now - 10_000,
    teamAlertKinds: {},
    competitionAlertKinds,
    mutedEventIds: new Set(),
    isQuietHours: false,
    ...fields,
  })
}
const goals = (home: number, members: Partial<Event> = {}) =>
  match('football', 'live', { score: { home, away: 0 }, status: { clock: `${home}0'` }, ...members })
const goal = incident('goal', 20, 'Lind')
const told = (previous: Event[], current: Event[], context: AlertContext, log = DeliveredLog.make()) =>
  AlertEngine.evaluate(previous, current, context, log).map(({ id }) => id)

it('neither tells nor remembers what it may not compare, or what is muted', () => {
  const scored = goals(1, { incidents: [goal] })
  // In turn: the first tick, a match without an earlier state, a muted match and a muted sport.
  // The engine turns away before it looks for candidates, so the log must stay empty too.
  for (const [previous, fields] of [
    [[goals(0)], { lastTickAt: undefined }],
    [[], {}],
    [[goals(0)], { mutedEventIds: new Set(['fb:m:1']) }],
    [[goals(0)], { mutedSports: new Set(['football'] as const) }],
  ] as [Event[], Partial<AlertContext>][]) {
    const log = DeliveredLog.make()
    expect(told(previous, [scored], contextOf(['goal'], fields), log)).toEqual([])
    expect(DeliveredLog.count(log)).toBe(0)
  }
})

it('needs no record of the goals so far', () => {
  const follows = FollowsState.make({
    teams: [{ id: 'fb:tm:1', name: 'Northgate', sport: 'football', alertKinds: new Set(['goal']) }],
  })
  const now = kickOff + 30 * MINUTE
  // No `goals` are passed, so the lookup of the match's trail finds nothing and the alert has to
  // come from the two states alone.
  const context = AlertContext.make({ follows, settings: AppSettings.make(), now, lastTickAt: now - 10_000 })
  const scored = goals(1, { incidents: [goal] })
  expect(told([goals(0)], [scored], context)).toEqual(['fb:m:1:goal:goal:Lind:20'])
})

it('tells a match and an incident once that an answer lists twice', () => {
  // The repeated match collapses in a map keyed by id. The repeated incident leads to the same
  // alert id, and an id already in the log is passed over.
  const twins = goals(1, { incidents: [goal, { ...goal }] })
  expect(told([goals(0)], [twins, twins], contextOf(['goal']))).toEqual(['fb:m:1:goal:goal:Lind:20'])
})

it('tells the last maps of a series to whoever hears of maps alone', () => {
  // Listed backwards on purpose of the check below: unfolded maps must come out by index, 2 before
  // 3.
  const maps: Segment[] = [3, 2].map((index) => ({
    index,
    label: '',
    status: 'finished',
    winnerSide: 'home',
  }))
  const decide = (...kinds: AlertKind[]) =>
    told([match('esports', 'live')], [match('esports', 'finished', { segments: maps })], contextOf(kinds))
  expect(decide('mapResult')).toEqual(['es:m:1:mapResult:2', 'es:m:1:mapResult:3'])
  // With both kinds wanted the series result stays whole and covers its maps, so they aren't told
  // separately.
  expect(decide('mapResult', 'seriesResult')).toEqual(['es:m:1:seriesResult:-'])
  expect(decide('matchLive')).toEqual([])
})

it('after an absence tells what is ten minutes old, and sums up the rest once, but for hidden matches', () => {
  const tennis = (phase: 'live' | 'finished') => match('tennis', phase)
  const log = DeliveredLog.make()
  // A tennis match is expected to take two and a half hours, and is given one more.
  const back = (minutes: number, fields: Partial<AlertContext> = {}) =>
    contextOf(['start', 'final'], {
      now: kickOff + minutes * MINUTE,
      lastTickAt: kickOff - 60 * MINUTE,
      ...fields,
    })
  expect(told([match('tennis')], [tennis('live')], back(10))).toEqual(['at:m:1:start:-'])
  // 150 minutes expected plus 60 makes 210, so at 220 the result is exactly ten minutes old and
  // still told by itself. At 221 it is stale and goes into the summary, whose id carries the time
  // of the tick.
  expect(told([tennis('live')], [tennis('finished')], back(220))).toEqual(['at:m:1:final:-'])
  expect(told([tennis('live')], [tennis('finished')], back(221), log)).toEqual(['away:2026-10-17T18:41:00Z'])
  // The shared log already holds the result from the tick before, so there is nothing left to sum
  // up.
  expect(told([tennis('live')], [tennis('finished')], back(222), log)).toEqual([])

  const summedUp = (fields = {}) => told([match('tennis')], [tennis('live')], back(11, fields)).length
  const shield = ShieldState.make({ events: new Set(['at:m:1']) })
  // The start is eleven minutes old and therefore stale. A match with hidden scores is kept out of
  // the missed ones, and without any of those no summary is made.
  expect([summedUp(), summedUp({ shield })]).toEqual([1, 0])
})

it('reckons with the half-time break when it dates an incident', () => {
  const minutes = [[45, 2], [46], [91]].map(([minute = 0, extra]) => {
    const row = { ...goal, minute, ...(extra && { extra }) }
    return (AlertEngine.incidentTime(row, kickOff) - kickOff) / MINUTE
  })
  // Added time counts straight on, 45 + 2 = 47. Minute 46 is dated 15 minutes later than its
  // number, and minute 91 is dated 20 later.
  expect(minutes).toEqual([47, 61, 111])
})
