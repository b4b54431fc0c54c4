/*
 * Checks which matches the menu bar title names, in what order and in what words, then how the
 * next match is picked and its remaining time written. Fixtures share one kick-off, which is also
 * the default present, so each case states only the offset or option it is about.
 */
import { expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import type { Event } from '../model/Event'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { DAY, MINUTE, SECOND } from '../time/iso'
import { MenuBarTitle } from './MenuBarTitle'
import { NextMatch, timeLeft } from './NextMatch'

const registry = new RendererRegistry()
const sides = { home: side('fb:tm:1', 'Northgate', 'NOR'), away: side('fb:tm:2', 'Southport', 'SOU') }
const football = (id: string, phase: Event['status']['phase'], startTime = kickOff) =>
  match('football', phase, { id, startTime, ...sides })
/**
 * The options are spread last, so a case overrides these defaults; with no mode or limit given,
 * the title shows live scores for one match.
 */
const title = (options: Partial<Parameters<typeof MenuBarTitle.text>[0]>) =>
  MenuBarTitle.text({
    liveEvents: [],
    pinnedEventIds: [],
    registry,
    now: kickOff,
    timeZone: 'UTC',
    ...options,
  })

it('puts pinned matches first, then those in play by start and id', () => {
  const liveEvents = [
    football('late', 'live', kickOff + 1),
    football('b', 'break'),
    football('a', 'live'),
    football('soon', 'scheduled'),
    football('done', 'finished'),
  ]
  const ids = (pins: string[]) => MenuBarTitle.candidates(liveEvents, pins).map(({ id }) => id)
  // Equal starts fall back to the id, so "a" precedes "b"; "late" starts a millisecond after both.
  expect(ids([])).toEqual(['a', 'b', 'late'])
  // A pin holds even a finished match, a repeated pin counts once, and "gone" drops out because no
  // listed match has that id.
  expect(ids(['done', 'gone', 'b', 'done'])).toEqual(['done', 'b', 'a', 'late'])
  // Its start of 0 would sort it first, but a match at stumps rests overnight and goes last unless
  // pinned.
  const test = match('cricket', 'break', { id: 'test', startTime: 0, status: { periodLabel: 'Stumps' } })
  const withTest = [test, ...liveEvents]
  expect(MenuBarTitle.candidates(withTest, []).map(({ id }) => id)).toEqual(['a', 'b', 'late', 'test'])
  expect(MenuBarTitle.candidates(withTest, ['test'])[0]).toBe(test)
  expect(MenuBarTitle.pins(['a'], 'a')).toEqual(['a'])
  expect(MenuBarTitle.pins(['a'], 'b')).toEqual(['a', 'b'])
  expect(MenuBarTitle.hasLiveEvent([liveEvents[3]!])).toBe(false)
})

it('words one match in full and several in short, and never a hidden score', () => {
  const liveEvents = ['a', 'b', 'c'].map((id) => football(id, 'live'))
  const full = registry.football.menuBarText(liveEvents[0]!)
  expect(title({ liveEvents })).toBe(full)
  // A limit of two doesn't shorten the wording while there is just one match to show.
  expect(title({ liveEvents: liveEvents.slice(0, 1), maxMatches: 2 })).toBe(full)
  expect(title({ liveEvents, maxMatches: 2 })).toBe('NOR 0–0 SOU · NOR 0–0 SOU')
  expect(title({ liveEvents, maxMatches: 2, hides: ({ id }) => id === 'b' })).toBe('NOR 0–0 SOU · NOR v SOU')
  expect(title({ liveEvents, hidesScores: true })).toBe('NOR v SOU')
  expect(title({ liveEvents, mode: 'iconOnly' })).toBe('')
})

it('counts down to the next match while nothing is in play', () => {
  const done = football('done', 'finished')
  const nextMatch = football('next', 'scheduled', kickOff + 134 * MINUTE)
  const countdown = { mode: 'countdown', pinnedEventIds: ['done'], nextMatch } as const
  // The pinned match is finished, so it doesn't hold back the countdown: 134 minutes read as 2h
  // 14m.
  expect(title({ ...countdown, liveEvents: [done] })).toBe('NOR 2h 14m')
  expect(title({ ...countdown, followedTeamIds: new Set(['fb:tm:2']) })).toBe('SOU 2h 14m')
  expect(title({ ...countdown, liveEvents: [done, football('a', 'live')], hidesScores: true })).toBe(
    'NOR v SOU',
  )
  expect(title({ ...countdown, nextMatch: undefined, liveEvents: [done] })).toBe('')
  const tennis = match('tennis', 'scheduled', { startTime: kickOff, home: side('at:p:1', 'Ann Player') })
  expect(title({ ...countdown, nextMatch: tennis })).toBe('PLAYER now')
})

it('picks a pinned match to come, else the soonest with a confirmed time', () => {
  const tbd = match('football', 'scheduled', { id: 'tbd', status: { detail: 'Time TBD' } })
  const upcoming = [
    football('late', 'scheduled', kickOff + 2),
    football('b', 'scheduled'),
    football('a', 'scheduled'),
  ]
  const pick = (pins: string[], now: number) => NextMatch.pick([tbd, ...upcoming], pins, now)?.id
  expect(pick([], kickOff - 1)).toBe('a')
  // Pin order beats start time, so "late" wins over the sooner "a"; "tbd" is passed over despite
  // its pin.
  expect(pick(['tbd', 'late', 'a'], kickOff - 1)).toBe('late')
  // A match starting at this very instant is no longer to come, so the pin on "a" lapses.
  expect(pick(['a'], kickOff)).toBe('late')
  expect(pick([], kickOff + 2)).toBeUndefined()
})

// Each pair straddles a change of format, and part minutes are cut off, not rounded. The kick-off
// is Saturday 17 October, 15:00 UTC, so a day ahead gives a weekday and time, and seven days ahead
// a date, as the weekday would repeat.
it.each([
  [59 * SECOND, 'now'],
  [60 * SECOND, '1m'],
  [3599 * SECOND, '59m'],
  [3600 * SECOND, '1h 0m'],
  [DAY - SECOND, '23h 59m'],
  [DAY, 'Sun 15:00'],
  [7 * DAY, 'Sat 24 Oct'],
])('writes %i ms ahead as %s', (ahead, text) => {
  expect(timeLeft(kickOff + ahead, kickOff, 'UTC')).toBe(text)
})
