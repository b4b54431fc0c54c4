/*
 * Tests how settings are read from and written to their file, how they are changed in place, and
 * what is in force at a given instant. The first group feeds plain objects to the decoder, or a
 * real file to JSONFileStore, and compares the result with what an empty file yields. The middle
 * tests call the functions that alter a settings object. The last group covers quiet hours, time
 * zones, mutes and the focus override, with the instant passed in rather than taken from the
 * clock.
 */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { describe, expect, it, vi } from 'vitest'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { sameValue } from '../base/values'
import { allSport } from '../model/Sport'
import { JSONFileStore } from '../store/JSONFileStore'
import { AppSettings } from './AppSettings'
import { DigestSettings } from './DigestSettings'
import { EffectiveSettings } from './EffectiveSettings'
import { FocusOverride } from './FocusOverride'
import { QuietHours } from './QuietHours'
import { intlSystemTimeZone, settingsTimeZone } from './settingsTimeZone'

/**
 * Gives undefined when the file is refused as a whole.
 */
const read = (file: object) => AppSettings.decode(file)

describe('the settings file', () => {
  it('starts a new install at the big moments and an older file at every moment', () => {
    const { defaultAlertLevel, ...others } = AppSettings.make('DE')
    expect(defaultAlertLevel).toBe('bigMoments')
    // An empty object stands for a file from before the default level existed. It gets
    // everyMoment, and in all else equals a new install.
    expect(read({})).toStrictEqual({ ...others, defaultAlertLevel: 'everyMoment' })
    // Times of day are minutes after midnight: 1380 is 23:00, 420 is 7:00 and 540 is 9:00.
    expect(others).toMatchObject({
      quietHours: { enabled: false, startMinutes: 1380, endMinutes: 420 },
      shareUsageData: true,
      defaultReminderRule: { leads: [{ minutes: 15 }], enabled: true },
      digests: { weeklyDay: 2, weeklyMinute: 540 },
    })
  })

  it('loses an unreadable alarm or match rule alone, keeps a copy and says so', () => {
    const directory = temporaryFolder()
    const path = join(directory, 'settings.json')
    const log: string[] = []
    // Builds a new store for each load, so the second one has to read from disk. The time 0 gives
    // the backup its 1970 stamp.
    const load = () => {
      const line = (text: string) => void log.push(text)
      return new JSONFileStore({ directory, fileName: 'settings.json', codec: AppSettings, log: line }).load(
        0,
      )!
    }
    const armedAt = '2026-10-17T15:00:00.000Z'
    const alarm = { eventId: 'fb:m:1', leadMinutes: 15, armedAt, snoozes: 0 }
    // Pairs a readable entry with a broken one in each of the three fields. followAlarms is a flat
    // list in which keys and values alternate.
    const text = JSON.stringify({
      armedAlarms: { 'fb:m:1': alarm, 'fb:m:2': { ...alarm, armedAt: 'soon' } },
      matchReminderRules: { 'fb:m:3': { rule: {}, startTime: armedAt }, 'fb:m:4': 7 },
      followAlarms: ['team:fb:tm:1', {}, 'league:1', {}],
    })
    writeFileSync(path, text)
    const settings = load()
    const { armedAlarms, matchReminderRules, followAlarms } = settings
    expect([armedAlarms, matchReminderRules, followAlarms].flatMap(Object.keys)).toEqual([
      'fb:m:1',
      'fb:m:3',
      'team:fb:tm:1',
    ])
    const backup = 'settings.json.corrupt-19700101T000000Z'
    // The backup is the file as it was, character for character, broken entries included.
    expect(readFileSync(join(directory, backup), 'utf8')).toBe(text)
    expect(log).toEqual([
      `settings.json lost what can't be read, and stays as ${backup}: ` +
        'alarm of fb:m:2: Invalid ISO-8601 date: soon; reminder of fb:m:4: Expected an object, found number 7; ' +
        'alarm of league:1: Unknown follow kind: league:1',
    ])
    // Loading again gives the same settings, adds no line to the log and makes no second backup:
    // the folder holds the settings and one copy.
    expect(load()).toEqual(settings)
    expect(log).toHaveLength(1)
    expect(readdirSync(directory)).toHaveLength(2)
  })

  it('is refused whole for a bad strict value', () => {
    // One bad member is enough here: a number among the pinned ids, a word for a switch, a number
    // for an instant. The file isn't read in part, unlike with the alarms above.
    const refused = [
      { pinnedEventIds: ['a', 1] },
      { quietHours: { enabled: 'yes' } },
      { mutedUntil: { a: 1 } },
    ]
    expect(refused.map(read)).toEqual([undefined, undefined, undefined])
  })

  // A row holds its name, the file, and how the result differs from that of an empty file. The
  // fields differ in how much a bad entry costs: sportAlertLevels loses the unknown sport and the
  // sport without a level but keeps football, whereas one unknown sport empties
  // periodSportAlertDefaults altogether. A length of 9 seconds goes to the choice 8, while 9.5
  // isn't taken as a length and gives 5.
  it.each([
    [
      'an older single pin',
      { pinnedEventIds: null, pinnedEventId: 'fb:m:1' },
      { pinnedEventIds: ['fb:m:1'] },
    ],
    ['a scene length between two choices', { sceneSeconds: 9 }, { sceneSeconds: 8 }],
    ['a scene length that is none', { sceneSeconds: 9.5 }, { sceneSeconds: 5 }],
    [
      'favourite sports',
      { favouriteSports: ['tennis', 'curling', 'football', 'tennis'] },
      { favouriteSports: ['tennis', 'football'] },
    ],
    [
      'levels pair by pair',
      { sportAlertLevels: ['football', 'silent', 'curling', 'silent', 'tennis'] },
      { sportAlertLevels: { football: 'silent' } },
    ],
    [
      'kinds as a whole',
      { periodSportAlertDefaults: ['tennis', [], 'curling', []] },
      { periodSportAlertDefaults: {} },
    ],
    [
      'two displays',
      { islandDisplay: { automatic: {}, display: {} } },
      { islandDisplay: { kind: 'automatic' } },
    ],
    ['a follow alarm without a key', { followAlarms: ['everyone', {}] }, { followAlarms: {} }],
    ['an odd follow alarm', { followAlarms: ['team:fb:tm:1'] }, { followAlarms: {} }],
    ['a focus override', { focusOverride: { muteSport: 'tennis' } }, {}],
    [
      'a digest',
      { digests: { weeklyDay: 8, weeklyMinute: 0 } },
      { digests: { ...DigestSettings.make(), weeklyMinute: 0 } },
    ],
  ])('reads %s', (_, file, expected) => {
    // toStrictEqual also tells an absent key from one that is undefined, so a dropped focus
    // override must leave no key behind.
    expect(read(file)).toStrictEqual({ ...read({}), ...expected })
  })

  it('reads back what it wrote', () => {
    const settings: AppSettings = {
      ...AppSettings.make(),
      islandDisplay: { kind: 'display', id: '1', name: 'Left' },
      followAlarms: {
        'team:fb:tm:1': { finalsOnly: true, myTeamOnly: false, hours: { fromHour: 9, toHour: 22 } },
      },
      temporaryMutes: { tennis: Date.UTC(2026, 9, 17) },
      clashPicks: { 'a+b': 'a' },
      matchNight: { eventId: 'fb:m:1', openStream: true, startedAt: 0, armedAlarm: false },
    }
    // The trip through JSON text proves that the encoded form is plain data; a Set left in it
    // would come back as an empty object.
    const written = JSON.parse(JSON.stringify(AppSettings.encode(settings)))
    // In the file the kind is the key around the value, not a field beside it as in memory.
    expect(written.islandDisplay).toEqual({ display: { id: '1', name: 'Left' } })
    expect(read(written)).toStrictEqual(settings)
  })
})

it('keeps what follows without a level alert with, by sport', () => {
  const settings = AppSettings.make()
  const sports = ['football', 'esports', 'tennis'] as const
  // An empty set is a choice of its own: football and esports stay at no alerts, while tennis,
  // which was not set, falls back to start and final.
  for (const sport of sports.slice(0, 2)) AppSettings.setAlertDefaults(settings, new Set(), sport)
  AppSettings.setAlertDefaults(settings, new Set(['final']), 'cricket')
  expect(
    [...sports, 'cricket' as const].map((sport) => AppSettings.legacyAlertDefaults(settings, sport)),
  ).toEqual([new Set(), new Set(), new Set(['start', 'final']), new Set(['final'])])
})

it('keeps the newest pins', () => {
  const settings = AppSettings.make()
  // With room for three, pinning a again moves it behind c instead of listing it twice. Then d
  // pushes out b, now the oldest: a b c, b c a, c a d.
  for (const id of ['a', 'b', 'c', 'a', 'd']) AppSettings.pin(settings, id, 3)
  expect(settings.pinnedEventIds).toEqual(['c', 'a', 'd'])
})

it('forgets football ids when their numbers change', () => {
  const night = (eventId: string) => ({ eventId, openStream: false, startedAt: 0, armedAlarm: false })
  // Builds the same settings with or without football ids. What the purge should leave can so be
  // written as a second call with an empty list, and the esports entries show that others are
  // untouched.
  const settings = (fb: string[], nightOn: string, mutes: AppSettings['temporaryMutes']): AppSettings => {
    // The esports id is present in every variant and must survive each purge.
    const ids = [...fb, 'es:m:1']
    const byId = <T>(value: T) => Object.fromEntries(ids.map((id) => [id, value]))
    return {
      ...AppSettings.make(),
      pinnedEventIds: ids,
      mutedUntil: byId(1),
      matchReminderRules: byId({ rule: { leads: [], enabled: false }, startTime: 1 }),
      armedAlarms: byId({ eventId: '', leadMinutes: 0, armedAt: 0, snoozes: 0, fromFollow: false }),
      clashPicks: {
        ...(fb.length > 0 && { 'es:m:1+fb:m:1': 'es:m:1' }),
        'es:m:1+es:m:2': 'es:m:2',
      },
      followAlarms: {
        ...(fb.length > 0 && { 'team:fb:tm:1': { finalsOnly: false, myTeamOnly: false } }),
        'team:es:tm:1': { finalsOnly: false, myTeamOnly: false },
      },
      shield: {
        follows: [
          ...fb.map(() => ({ kind: 'moment', id: 'derbies:fb:tm:1' }) as const),
          { kind: 'moment', id: 'topTier:football' },
        ],
        events: new Set(ids),
        watched: byId(1),
        catchUp: new Set(ids),
      },
      ...(nightOn && { matchNight: night(nightOn) }),
      temporaryMutes: mutes,
    }
  }
  const purged = settings(['fb:m:1'], 'fb:m:1', { tennis: 1, football: 1 })
  // Drops a clash pick when either side is a football match, and the followed derbies of a
  // football team. The follow of topTier:football stays, since it names the sport and no numbered
  // id.
  AppSettings.dropFootballMatches(purged)
  // Match night was on a football match, so it ends and the tennis mute goes with it. The mute of
  // football itself isn't match night's and stays.
  expect(purged).toStrictEqual(settings([], '', { football: 1 }))

  // A pause of all alerts goes on for every sport; match night had muted the others for longer.
  const pause = Object.fromEntries(allSport.map((sport) => [sport, 5]))
  const paused = settings(['fb:m:1'], 'fb:m:1', { ...pause, tennis: 9 })
  AppSettings.dropFootballMatches(paused)
  // Tennis falls from 9 back to 5, the end of the pause, instead of being freed while the other
  // sports are still paused.
  expect(paused.temporaryMutes).toEqual(pause)

  const other = settings([], 'es:m:1', { tennis: 1 })
  // A match night on an esports match stays, together with the mute of tennis.
  AppSettings.dropFootballMatches(other)
  expect(other).toStrictEqual(settings([], 'es:m:1', { tennis: 1 }))
})

describe('what is in force', () => {
  // All instants lie on 17 October 2026 in UTC; the hours before 7:00 are those of the same date,
  // since only the time of day counts.
  const at = (hour: number, minute: number) => Date.UTC(2026, 9, 17, hour, minute)

  // A row gives the start, the end, times that are quiet and times that are not. A start after the
  // end runs past midnight, and equal ones mean no quiet hours rather than a whole day.
  it.each([
    [
      'past midnight',
      1380,
      420,
      [
        [23, 0],
        [0, 30],
        [6, 59],
      ],
      [
        [7, 0],
        [22, 59],
      ],
    ],
    [
      'within a day',
      540,
      1020,
      [
        [9, 0],
        [16, 59],
      ],
      [
        [17, 0],
        [8, 59],
      ],
    ],
    [
      'none',
      600,
      600,
      [],
      [
        [10, 0],
        [0, 0],
      ],
    ],
  ] as const)('quiet hours %s', (_, startMinutes, endMinutes, quiet, loud) => {
    const hours = { enabled: true, startMinutes, endMinutes }
    const isQuiet = ([hour, minute]: readonly [number, number]) =>
      QuietHours.contains(hours, at(hour, minute), 'UTC')
    // The start belongs to the quiet hours and the end doesn't: 23:00 and 6:59 are quiet, 7:00 is
    // not.
    expect(quiet.map(isQuiet)).toEqual(quiet.map(() => true))
    expect(loud.map(isQuiet)).toEqual(loud.map(() => false))
    // The row from 9:00 to 17:00 gives this its weight, as 10:00 would be quiet there if the
    // switch were on.
    expect(QuietHours.contains({ ...hours, enabled: false }, at(10, 0), 'UTC')).toBe(false)
  })

  it("follows the clock of the zone, the system's where the chosen one is unknown", () => {
    const hours = { enabled: true, startMinutes: 1380, endMinutes: 420 }
    // 14:00 in UTC is 23:00 in Tokyo, the first quiet minute there.
    expect(QuietHours.contains(hours, at(14, 0), 'Asia/Tokyo')).toBe(true)
    // The system's zone is passed in as a function, so the result doesn't hang on the machine that
    // runs the test.
    const zone = (timeZoneId?: string) => settingsTimeZone({ timeZoneId }, () => 'Europe/Paris')
    expect([zone('Asia/Tokyo'), zone('Mars/Olympus'), zone()]).toEqual([
      'Asia/Tokyo',
      'Europe/Paris',
      'Europe/Paris',
    ])
  })

  it('is UTC where the system names no usable zone', () => {
    vi.stubEnv('TZ', '')
    expect(intlSystemTimeZone()).toBe('UTC')
    // Node takes up a change of TZ while it runs, so the second reading sees the new zone.
    vi.stubEnv('TZ', 'Europe/Berlin')
    expect(intlSystemTimeZone()).toBe('Europe/Berlin')
    // Puts TZ back, or the tests after it would run in Berlin time.
    vi.unstubAllEnvs()
  })

  it("is called by today's name, whichever the system or the file has", () => {
    // The older spelling in the file is replaced while decoding, so the rest of the program meets
    // one name for the zone.
    const { timeZoneId } = AppSettings.decodeOrThrow({ timeZoneId: 'Europe/Kiev' })
    // JavaScript engines may report this zone under its older name, Asia/Calcutta.
    vi.stubEnv('TZ', 'Asia/Kolkata')
    expect([timeZoneId, intlSystemTimeZone()]).toEqual(['Europe/Kyiv', 'Asia/Kolkata'])
    vi.unstubAllEnvs()
  })

  it('mutes end at their instant', () => {
    const settings: AppSettings = {
      ...AppSettings.make(),
      mutedUntil: { a: 10, b: 11 },
      mutedSports: new Set(['tennis']),
      temporaryMutes: { cricket: 10, rugby: 11 },
    }
    // A mute that ends at 10 is over at 10; the one that ends at 11 still holds.
    expect(AppSettings.activeMutes(settings, 10)).toEqual(new Set(['b']))
    // Lasting and temporary mutes come together in one set: tennis from the first, rugby from the
    // second, and cricket no more.
    expect(AppSettings.mutedSports(settings, 10)).toEqual(new Set(['tennis', 'rugby']))
  })

  it('a focus override changes only the effective copy', () => {
    // An override that changes nothing isn't kept as an empty object, and one that does has no
    // keys for what it leaves alone.
    expect(FocusOverride.make()).toBeUndefined()
    expect(FocusOverride.make(undefined, true)).toStrictEqual({ remindersOnly: true })
    const settings: AppSettings = {
      ...AppSettings.make(),
      spoilerMode: true,
      focusOverride: FocusOverride.make('liveWithMe', false, 'tennis'),
    }
    // The override shows scores in spite of spoilerMode and mutes tennis, in the copy that is
    // returned.
    const effective = EffectiveSettings.apply(settings)
    expect(AppSettings.hidesScores(effective)).toBe(false)
    expect(effective.mutedSports).toEqual(new Set(['tennis']))
    // The stored settings still hide scores and mute no sport. The set of muted sports must
    // therefore be a new one in the copy, as adding to a shared set would show up here.
    expect([AppSettings.scoresChoice(settings), settings.mutedSports.size]).toEqual(['justRemindMe', 0])
    // The effective copy still carries the override it was made with.
    expect(sameValue(effective.focusOverride, settings.focusOverride)).toBe(true)
  })
})
