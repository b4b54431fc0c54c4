/*
 * Asks the plan directly, with no store or desktop: a state, a copy of the match and an instant go
 * in, and the actions for that pass come out. Instants are given relative to kick-off, 15:00 UTC,
 * so the edges of the window can be read off in minutes.
 */
import { expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import type { Event } from '../model/Event'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { MatchNightState } from '../settings/MatchNightState'
import { HOUR, MINUTE } from '../time/iso'
import { MatchNightPlan } from './MatchNightPlan'

const registry = new RendererRegistry()
const event = match()
const live = match('football', 'live')
/**
 * On since two hours before kick-off, so unless a test says otherwise the night has seen the match
 * begin.
 */
const night = (fields: Partial<MatchNightState> = {}) =>
  MatchNightState.make({ eventId: event.id, openStream: true, startedAt: kickOff - 2 * HOUR, ...fields })

/** What is on at an instant, relative to kick-off; for the window its end, also from there. */
function plan(event: Event | undefined, after: number, fields = {}) {
  // Actions that are on leave their name, those that are off leave nothing, and an end leaves its
  // reason. The window's end comes last, as minutes after kick-off.
  const { muteOtherSportsUntil, ...actions } = MatchNightPlan.actions(night(fields), event, kickOff + after)
  const on = Object.entries(actions).flatMap(([name, value]) =>
    value === true ? [name] : value === false ? [] : [value],
  )
  return muteOtherSportsUntil === undefined ? on : [...on, (muteOtherSportsUntil - kickOff) / MINUTE]
}

it('prepares the evening, and ends it half an hour past full time', () => {
  const over = match('football', 'finished')
  const seen = { fullTimeSeenAt: kickOff + 115 * MINUTE }
  // The window runs from 60 minutes before kick-off, that instant included, to 14,400 seconds or
  // 240 minutes after it.
  expect(plan(event, -HOUR - 1)).toEqual(['armAlarm'])
  expect(plan(event, -HOUR)).toEqual(['armAlarm', 'keepAwake', 240])
  expect(plan(event, 0)).toEqual(['keepAwake', 240])
  expect(plan(live, MINUTE)).toEqual(['keepAwake', 'openStreamNow', 'runShortcutNow', 240])
  expect(plan(live, MINUTE, { streamOpenedAt: 1, shortcutRanAt: 1 })).toEqual(['keepAwake', 240])
  expect(plan(live, 4 * HOUR)).toEqual(['fullTime'])
  // Full time not yet noted counts from now: 115 + 30 = 145. Once noted at 115, the end stays at
  // 145, and the night is over at that very instant. If it is still unnoted when the 240 minutes
  // are up, the night ends at once.
  expect(plan(over, 115 * MINUTE)).toEqual(['keepAwake', 145])
  expect(plan(over, 144 * MINUTE, seen)).toEqual(['keepAwake', 145])
  expect(plan(over, 145 * MINUTE, seen)).toEqual(['fullTime'])
  expect(plan(over, 4 * HOUR)).toEqual(['fullTime'])
  expect([plan(undefined, 0), plan(match('football', 'postponed'), 0)]).toEqual([['unknown'], ['postponed']])
})

it('follows a match that starts later', () => {
  const estimate = {
    startTime: kickOff + 45 * MINUTE,
    confidence: 'high',
    basis: 'schedule',
    at: 0,
  } as const
  const late = { ...event, estimate }
  // Both edges move with the estimate: 45 - 60 = -15 to open, 45 + 240 = 285 to close.
  expect([plan(late, -16 * MINUTE), plan(late, -15 * MINUTE)]).toEqual([
    ['armAlarm'],
    ['armAlarm', 'keepAwake', 285],
  ])
  const headerLine = (copy?: Event) =>
    MatchNightPlan.headerLine(copy, registry, 'UTC', 'twentyFourHour', kickOff)
  const begun = { ...live, beganAt: kickOff + MINUTE }
  expect([headerLine(late), headerLine(event), headerLine(begun), headerLine()]).toEqual([
    'Match night: Northgate v Southport, about 15:45',
    'Match night: Northgate v Southport, 15:00',
    'Match night: Northgate v Southport, 15:01',
    'Match night',
  ])
})

it('leaves the kick-off alone when it is switched on after it', () => {
  // One millisecond late is enough: the stream still opens, but neither the Shortcut nor the
  // default reminder is due.
  const after = { startedAt: kickOff + 1 }
  expect(plan(live, MINUTE, after)).toEqual(['keepAwake', 'openStreamNow', 240])
  const covered = (state: MatchNightState | undefined, copy = event) => [
    ...MatchNightPlan.coveredByDefault(state, copy),
  ]
  expect([
    covered(night()),
    covered(night(after)),
    covered(undefined),
    covered(night(), { ...event, id: 'fb:m:2' }),
  ]).toEqual([[event.id], [], [], []])
})

it('allows cricket its length', () => {
  // An hour is added to the first day's play, so 8.5 stands for 7.5 hours of it. The hundred is
  // held at the floor of 4 hours.
  const hours = (['test', 'odi', 't20', 'hundred'] as const).map(
    (format) => MatchNightPlan.fallbackLength(match('cricket', 'scheduled', { format })) / 3600,
  )
  expect(hours).toEqual([8.5, 9, 4.5, 4])
})

it('mutes every sport but the match’s own', () => {
  const muted = MatchNightPlan.mutedSports('es:m:1')
  expect([muted.length, muted[0], muted.includes('esports')]).toEqual([11, 'football', false])
})

it('marks the match from an hour before until it begins', () => {
  const marks = (copy: Event, after: number, state: MatchNightState | undefined = night()) =>
    MatchNightPlan.showsTonightMark(state, copy, kickOff + after)
  // At kick-off the live copy loses the mark by its phase, though its window is still open.
  expect([marks(event, -HOUR - 1), marks(event, -HOUR), marks(live, 0)]).toEqual([false, true, false])
  expect(marks({ ...event, id: 'fb:m:2' }, 0)).toBe(false)
  const offered = [event, live, match('football', 'finished')].map(MatchNightPlan.offers)
  expect(offered).toEqual([true, true, false])
})

it('tells of an evening that falls through, and of no other end', () => {
  const series = match('esports', 'postponed')
  const notice = (end: 'postponed' | 'fullTime' | 'off') =>
    MatchNightPlan.notice(series, end, registry.renderer('esports'))
  expect(notice('postponed')).toMatchObject({
    identifier: 'matchnight:es:m:1',
    title: 'Match night cancelled',
    body: 'Northgate v Southport is postponed · First League · Source: PandaScore',
    category: 'CHANGE',
  })
  expect([notice('fullTime'), notice('off')]).toEqual([undefined, undefined])
  expect(MatchNightPlan.moveQuestion(undefined, event, registry)).toBe(
    'Match night is on for another match. Move it to Northgate v Southport?',
  )
})
