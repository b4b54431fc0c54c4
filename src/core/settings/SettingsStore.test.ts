/*
 * Exercises the settings store against a real JSON file in a temporary folder. Before each test a
 * store is opened and a listener counts the notices in `heard`, so a test can tell a change that
 * is announced from one that is saved quietly. Opening a second store on the same folder shows
 * what reached the file. Times are passed in as offsets from one fixed `now`, so the results don't
 * hang on the real clock.
 */
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { beforeEach, describe, expect, it } from 'vitest'
import { match } from '../../testing/match'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { codecApi } from '../json/codec'
import { ReminderRule } from '../model/ReminderRule'
import type { Sport } from '../model/Sport'
import { JSONFileStore } from '../store/JSONFileStore'
import { DAY } from '../time/iso'
import { AppSettings } from './AppSettings'
import { SettingsStore } from './SettingsStore'
import { ShieldState } from './ShieldState'

const now = Date.UTC(2026, 9, 17, 15)

let directory: string
let store: SettingsStore
let heard: number

beforeEach(() => {
  directory = temporaryFolder()
  store = open()
  heard = 0
  store.onChange(() => {
    heard += 1
  })
})

function open(): SettingsStore {
  // The region is given twice: the codec uses it for what it reads from the file, the store for
  // the new settings it makes when there is no file.
  const codec = codecApi(AppSettings.codecIn('DE'))
  return new SettingsStore(new JSONFileStore({ directory, fileName: 'settings.json', codec }), now, 'DE')
}

describe('a change of the settings', () => {
  it('is saved and told, and an equal value is none', () => {
    store.settings = { ...store.settings }
    store.saveMatchNight(undefined)
    // The pick is not one of the clash's matches, so nothing changes. Like the two calls before
    // it, this neither emits nor creates the file.
    store.watchThis('a+b', 'c', { eventIds: ['a', 'b'] })
    expect([heard, existsSync(join(directory, 'settings.json'))]).toEqual([0, false])

    const next = { ...store.settings, pinnedEventIds: ['a'] }
    store.settings = next
    // The setter stores a copy, so editing the assigned object afterwards must not reach the
    // store.
    next.pinnedEventIds.push('b')
    expect(store.settings.pinnedEventIds).toEqual(['a'])
    expect(heard).toBe(1)
    expect(open().settings).toStrictEqual(store.settings)
  })

  it('made inside a sync tick is saved and told to nobody', () => {
    const alarm = { eventId: 'a', leadMinutes: 5, armedAt: now, snoozes: 0, fromFollow: false }
    store.saveArmedAlarms({ a: alarm })
    store.saveMatchNight({ eventId: 'a', openStream: true, startedAt: now, armedAlarm: true })
    expect(open().settings).toMatchObject({ armedAlarms: { a: alarm }, matchNight: { armedAlarm: true } })
    store.saveMatchNight(undefined)
    // Clearing the night removes the key itself rather than leaving it undefined.
    expect(open().settings).not.toHaveProperty('matchNight')
    expect(heard).toBe(0)
  })
})

it('mutes a match for eight hours and forgets the mutes that have run out', () => {
  store.mute('a', now - 8 * 3_600_000)
  store.mute('b', now - 1)
  // The mute of `a` ends exactly at `now`. The call before this one, at `now - 1`, still keeps it;
  // this one drops it, because an end must lie later than the call. The mute of `b` is replaced,
  // not lengthened.
  store.mute('b', now)
  expect(store.settings.mutedUntil).toEqual({ b: now + 8 * 3_600_000 })
})

it('counts the mute of a match to come from its expected end', () => {
  const tomorrow = (sport: Sport) => match(sport, 'scheduled', { startTime: now + DAY })
  store.mute('two hours long', now, tomorrow('football'))
  store.mute('of no known length', now, tomorrow('esports'))
  store.mute('over', now, match('football', 'finished', { startTime: now - DAY }))
  const hours = Object.values(store.settings.mutedUntil).map((until) => (until - now) / 3_600_000)
  // 24 hours to the start, 2 of play and 8 of mute make 34; without a known length it is 24 + 8.
  // The finished match ended before `now`, so its mute counts from `now`.
  expect(hours).toEqual([34, 32, 8])
})

it('lets the reminder rules of matches follow their matches, for 30 days after the last', () => {
  const rule = ReminderRule.off
  const set = (id: string, startTime: number) => store.setMatchReminder(rule, id, startTime, now, {})
  // Set last to first: each call drops what has become too old.
  set('29 days', now - 29 * DAY)
  set('known', now + DAY)
  // The age check runs over the rules already stored, before the new one is put in, so even this
  // old rule survives its own call and three are counted.
  set('31 days', now - 31 * DAY)
  expect(Object.keys(store.settings.matchReminderRules)).toHaveLength(3)

  // A known start wins over the age limit: `known` stays although its match moved to 60 days ago,
  // while `31 days`, whose start isn't known, goes. Taking away the rule of `other`, which has
  // none, is harmless.
  store.setMatchReminder(undefined, 'other', now, now, { known: now - 60 * DAY })
  expect(store.settings.matchReminderRules).toEqual({
    '29 days': { rule, startTime: now - 29 * DAY },
    known: { rule, startTime: now - 60 * DAY },
  })
})

it('hides results for a match or a follow until they are watched', () => {
  const team = { kind: 'team', id: 'fb:tm:1' } as const
  const player = { kind: 'player', id: 'fb:pl:1' } as const
  // Shielding the team again moves it to the end instead of listing it twice.
  for (const key of [team, player, team]) store.setShield(true, key)
  expect(store.settings.shield.follows).toEqual([player, team])
  store.setShield(false, player)

  store.setShield(true, 'a')
  store.markWatched('a', now)
  store.setShield(false, 'a')
  expect(store.settings.shield).toMatchObject({ follows: [team], events: new Set(), watched: { a: now } })
  // Hiding the match again also erases its watched mark, so it is never both hidden anew and
  // already seen.
  store.setShield(true, 'a')
  expect(store.settings.shield).toEqual(ShieldState.make({ follows: [team], events: new Set(['a']) }))

  store.markWatched('a', now)
  heard = 0
  // Marking as watched left `a` among the hidden events; pruning after 31 days clears it there as
  // well as its mark, and tells nobody.
  store.pruneWatched(now + 31 * DAY)
  expect(store.settings.shield).toEqual(ShieldState.make({ follows: [team] }))
  expect(heard).toBe(0)
})

it('sends the rest of a clash to catch up, until "Watch later" is turned off', () => {
  store.watchThis('a+b', 'a', { eventIds: ['a', 'b'] })
  expect(store.settings.clashPicks).toEqual({ 'a+b': 'a' })
  expect(store.settings.shield.catchUp).toEqual(new Set(['b']))
  store.dropClashPicks(['a+b'])
  expect(store.settings.clashPicks).toEqual({})
  // The one notice is from `watchThis`; dropping the picks is quiet and leaves `b` in catch up.
  expect(heard).toBe(1)
  store.setShield(false, 'b')
  expect(store.settings.shield).toEqual(ShieldState.make())
})
