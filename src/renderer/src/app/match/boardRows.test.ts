/*
 * Checks what recentRow, catchUpRow and weekRow tell of a match and what they hold back when its
 * result is hidden. Cases state only the settings and follows that differ from the standard ones,
 * and environment turns them into the sources and context that the builders read. The expected
 * bells, chips and scores thus come through the real models, not stubs of them.
 */
import { expect, test } from 'vitest'
import { FollowsState } from '../../../../core/follows/FollowsState'
import type { Event, WinnerSide } from '../../../../core/model/Event'
import { ReminderRule } from '../../../../core/model/ReminderRule'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { initialData } from '../../../../core/snapshot/AppStateData'
import { MINUTE } from '../../../../core/time/iso'
import { kickOff, match } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { FollowingSources } from '../FollowingSources'
import { catchUpRow, recentRow, type WeekEnvironment, weekRow } from './boardRows'

const standard = AppSettings.make()
const team = (id: string) => ({ id, name: id, sport: 'football' })
const home = { teams: [team('fb:tm:1')] }
const both = { teams: [team('fb:tm:1'), team('fb:tm:2')] }

function environment(settings: Partial<AppSettings> = {}, follows: object = home): WeekEnvironment {
  // Three hours after kick-off, even for matches whose phase is still 'scheduled': weekRow goes by
  // the phase when it decides whether to add a bell.
  const now = kickOff + 180 * MINUTE
  // Settings are merged one level deep, so a case that changes the shield has to give all of it,
  // as shieldOver does. Follows are decoded from plain data, and malformed ones throw.
  const sections = { settings: { ...standard, ...settings }, follows: FollowsState.decodeOrThrow(follows) }
  const sources = new FollowingSources(appSnapshot({ state: initialData, ...sections }), 'UTC')
  return {
    sources,
    context: sources.rowContext({ days: [] }, now),
    now,
    clock: 'twentyFourHour',
    base: 'https://service.test',
  }
}

/**
 * The match stays among the shielded events even when it is marked as watched; the watched entry,
 * a time under its id, is what lets the result show.
 */
const shieldOver = ({ id }: Event, watched: Record<string, number> = {}) => ({
  shield: { ...standard.shield, events: new Set([id]), watched },
})

test.each<[string, Partial<AppSettings>, object, WinnerSide, object]>([
  ['won', {}, home, 'home', { chips: ['W'], score: { home: '2', away: '1' } }],
  ['drawn', {}, home, 'draw', { chips: ['D'] }],
  ['lost', {}, home, 'away', { chips: ['L'] }],
  ['between two followed teams', {}, both, 'away', { chips: [], note: 'FT' }],
  ['hidden', { spoilerMode: true }, home, 'home', { chips: [], score: undefined, scoresHidden: true }],
])('a recent match %s', (_, settings, follows, winnerSide, expected) => {
  const over = match('football', 'finished', { winnerSide, score: { home: 2, away: 1 } })
  const row = recentRow(over, environment(settings, follows))
  // A hidden score is left out of the row altogether, while toMatchObject wants a key that is
  // expected as undefined to exist. Writing score out again supplies that key.
  expect({ ...row, score: row.score }).toMatchObject(expected)
})

test('on a side’s own page every result is its own, whoever is followed', () => {
  // The goals are level and only winnerSide names a winner, so a "W" here cannot come from
  // comparing scores.
  const over = match('football', 'finished', { winnerSide: 'away', score: { home: 2, away: 2 } })
  const chips = (follows: object, settings = {}) =>
    recentRow(over, environment(settings, follows), ['fb:tm:2']).chips
  // With both teams followed and no side ids the chip would be missing, as in the case above; the
  // page's own side settles it.
  expect([{}, home, both].map((follows) => chips(follows))).toEqual([['W'], ['W'], ['W']])
  expect(chips(home, { spoilerMode: true })).toEqual([])
})

test('a side that is missing was taken away for a hidden result, unless the other one has won without it', () => {
  const rowOf = (more: Partial<Event>) =>
    recentRow(match('tennis', 'finished', { away: undefined, score: {}, ...more }), environment())
  expect(rowOf({ winnerSide: 'home' })).toMatchObject({ note: 'Final', caption: 'Northgate has a bye' })
  // The key is left out rather than set to false when nothing is hidden.
  expect(rowOf({ winnerSide: 'home' })).not.toHaveProperty('scoresHidden')
  // The match is finished, lacks a side and names no winner, so recentRow holds its result back
  // although no setting hides it.
  expect(rowOf({}).scoresHidden).toBe(true)
})

test('a match to catch up on tells its result once it is marked as watched', () => {
  const over = match('football', 'finished', { score: { home: 2, away: 1 } })
  const waiting = catchUpRow({ event: over }, environment(shieldOver(over)))
  expect([waiting.marksWatched, waiting.score, waiting.scoresHidden]).toEqual([true, undefined, true])
  const watched = catchUpRow({ event: over }, environment(shieldOver(over, { [over.id]: kickOff })))
  expect([watched.marksWatched, watched.score]).toEqual([false, { home: '2', away: '1' }])
})

test('only a series on Twitch links its recording', () => {
  const replayOf = (event: Event, url: string) => {
    // The platform is 'twitch' throughout, so the outcomes below differ only by the address and
    // the sport.
    const replay = { url, platform: 'twitch', at: kickOff }
    return catchUpRow({ event, replay }, environment(shieldOver(event))).replay
  }
  const series = match('esports', 'finished')
  const video = 'https://www.twitch.tv/videos/123'
  expect(replayOf(series, video)).toBe(video)
  expect(replayOf(series, 'https://www.twitch.tv/league')).toBeUndefined()
  expect(replayOf(match('football', 'finished'), video)).toBeUndefined()
})

const place = { first: true, heading: 'First League' }

test('a match of the week has a bell until it starts, and nothing to hide', () => {
  const phases = ['scheduled', 'postponed', 'live', 'finished'] as const
  const rows = phases.map((phase) =>
    weekRow(match('football', phase), place, environment({ spoilerMode: true })),
  )
  // A postponed match has no bell, since its phase is not 'scheduled', yet its row's state counts
  // as scheduled and so it has no scores to hide.
  expect(rows.map(({ bell }) => Boolean(bell))).toEqual([true, false, false, false])
  expect(rows.map(({ scoresHidden }) => scoresHidden)).toEqual([undefined, undefined, true, true])
})

const off = ReminderRule.off
const hourBefore = ReminderRule.make([{ minutes: 60 }], true)
const fifteen = { ...home.teams[0], reminder: { leads: [15], enabled: true } }

// The columns are the match's own rule, the default rule, the follows, and what a click would
// write. In the second case the own rule is off while the team reminds 15 minutes before, so
// undefined means that the own rule is removed and the team's applies again.
test.each<[string, ReminderRule | undefined, ReminderRule, object, ReminderRule | undefined]>([
  ['turns a bell off', hourBefore, off, {}, off],
  ['goes back to what the follows say', off, off, { teams: [fifteen] }, undefined],
  ['takes the default rule', undefined, hourBefore, {}, hourBefore],
  [
    'reminds a quarter of an hour before where nothing else is set',
    undefined,
    off,
    {},
    ReminderRule.standard,
  ],
])('a click on the bell %s', (_, own, defaultReminderRule, follows, next) => {
  const event = match()
  // An own rule is stored under the match's id together with the start time it was made for.
  const matchReminderRules = own ? { [event.id]: { rule: own, startTime: kickOff } } : {}
  const row = weekRow(event, place, environment({ defaultReminderRule, matchReminderRules }, follows))
  expect(row.bell?.next).toEqual(next)
})
