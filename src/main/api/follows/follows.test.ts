/*
 * Calls the follows, pins, following, reminders and packs areas by path, as a page would, and
 * checks the answers, the stored follows and settings, and what was logged or counted. Each test
 * starts on a fresh `ApiStage` that has one match loaded; the tests with file dialogs put a stage
 * of their own in its place. The calls within a test build on each other, so their order is part
 * of what is checked. The refusals come first, then follows, pins, shields and reminders, and last
 * the packs that travel through files.
 */
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { beforeEach, expect, it } from 'vitest'
import { ReminderLead } from '../../../core/model/ReminderLead'
import { ReminderRule } from '../../../core/model/ReminderRule'
import type { PackPreview } from '../../../core/packs/PackPreview'
import { ClashPlanner } from '../../../core/shield/ClashPlanner'
import { HOUR, MINUTE } from '../../../core/time/iso'
import { ApiStage } from '../../../testing/ApiStage'
import { kickOff, match } from '../../../testing/match'
import { catalogueRow } from '../../../testing/ScriptedService'
import { temporaryFolder } from '../../../testing/temporaryFolder'

let stage: ApiStage
/**
 * This is the match `fb:m:1` that the tests name by its id. Calls that need a loaded match find it
 * because it is put into `liveEvents` before each test; `fb:m:2` is not there and is refused.
 */
const fixture = match()
const northgate = fixture.home!
/**
 * One code unit more than the 200 that `isId` takes.
 */
const long = 'x'.repeat(201)
const longName = 'x'.repeat(401)
const clash = { key: 'a+b', eventIds: ['a', 'b'] }
const preview: PackPreview = { title: '', entries: [], refollow: [], skipped: 0, unresolved: [] }
const entry = { kind: 'team', id: 'fb:tm:1', name: 'Northgate', sport: 'football' }
/**
 * The form in which pages send a rule, with each lead as a record. The parameters are `unknown` so
 * that wrong values can be passed as well.
 */
const rule = (minutes: unknown, enabled: unknown = true) => ({ leads: [{ minutes }], enabled })
/**
 * The queue is not emptied in between, so a later expectation lists the earlier names again.
 */
const features = () => stage.environment.metrics.state.queue.flatMap(({ name }) => name)

beforeEach(() => {
  stage = new ApiStage()
  const { state, settingsStore } = stage.environment
  state.liveEvents = [fixture]
  settingsStore.settings = { ...stage.settings, shareUsageData: true, usageNoticeSeen: true }
})

// Each key is the wording of a refusal, and each row below it is a path with its arguments. Rows
// with two faults also fix which check comes first: an unnamed team in "darts" is refused for the
// team, and muting "darts" with "yes" for the sport. In the same way `rule(10_081, 'yes')` fails
// as a whole reminder, while `rule(10_081)` gets as far as its lead.
it('refuses what it cannot follow, pin, shield or remind of', () =>
  stage.expectRefusals({
    'an id': [
      ['follows.unfollowTeam', ''],
      ['follows.unfollowPlayer', long],
      ['follows.unfollowMoment'],
      ['pins.pin', null],
      ['following.setShield', 'yes', ''],
      ['following.watchThis', clash, 7],
      ['reminders.muteMatch', ['a']],
    ],
    'a team it does not know': [
      ['follows.followTeam', { id: 'a', name: '' }, 'darts'],
      ['follows.followTeam', { ...northgate, name: longName }, 'football'],
      ['follows.followPlayer', { id: 'a', name: '', sport: 'tennis', teams: [{ id: 'b' }] }],
    ],
    'a player it does not know': [
      ['follows.followPlayer', { id: 'a', sport: 'darts' }],
      ['follows.followPlayer', { id: 'a', name: longName, sport: 'tennis' }],
    ],
    'a sport it does not know': [
      ['follows.followTeam', northgate, 'darts'],
      ['following.setSportMuted', 'darts', 'yes'],
    ],
    'a competition it has not loaded': [['follows.followCompetition', 'fb:lg:1']],
    'a match it has not loaded': [
      ['follows.followEvent', 'fb:m:2'],
      ['reminders.setMatchReminder', 'fb:m:2', 'soon'],
    ],
    'a switch': [
      ['following.setSportMuted', 'tennis', 1],
      ['following.setShield', 'yes', 'fb:m:1'],
    ],
    'a clash it cannot read': [
      ['following.watchThis', { key: 'a+b' }, 'a'],
      ['following.watchThis', { ...clash, catchUp: 'b' }, 'a'],
    ],
    'a pick outside the clash': [['following.watchThis', clash, 'c']],
    'a follow it does not know': [['following.setShield', true, { kind: 'event', id: 'fb:m:1' }]],
    'a reminder it cannot read': [
      ['reminders.setMatchReminder', 'fb:m:1', ''],
      ['reminders.setMatchReminder', 'fb:m:1', rule(10_081, 'yes')],
    ],
    'a reminder lead it cannot read': [
      ['reminders.setMatchReminder', 'fb:m:1', rule(10_081)],
      ['reminders.setMatchReminder', 'fb:m:1', rule(2.5)],
    ],
  }))

// The shape of the whole pack is checked before its single rows: with `entries: [1]` and no
// `refollow`, the complaint is about the missing list and not about the bad entry. One bad entry
// after a good one is enough to refuse the pack. The stage of these calls was made without
// dialogs, so exporting and importing are refused too.
it('refuses a pack that it did not preview so', () =>
  stage.expectRefusals({
    'a pack it cannot read': [['packs.addPack', []], ['packs.addPack']],
    'a pack title it cannot read': [['packs.addPack', { ...preview, title: long }]],
    'pack entries it cannot read': [['packs.addPack', { ...preview, entries: Array(501).fill(entry) }]],
    'pack follows it cannot read': [['packs.addPack', { ...preview, entries: [1], refollow: undefined }]],
    'a pack count it cannot read': [1_000_001, 1.5, -1].map((skipped) => [
      'packs.addPack',
      { ...preview, skipped },
    ]),
    'pack ids it cannot read': [['packs.addPack', { ...preview, unresolved: [7] }]],
    'a pack entry it cannot read': [
      ['packs.addPack', { ...preview, entries: [entry, { ...entry, sport: 'darts' }] }],
      ['packs.addPack', { ...preview, entries: [{ ...entry, name: longName }] }],
      ['packs.addPack', { ...preview, entries: [{ ...entry, title: longName }] }],
    ],
    'a pack follow it cannot read': [
      ['packs.addPack', { ...preview, refollow: [entry] }],
      ['packs.addPack', { ...preview, refollow: [{ ...entry, oldId: 'fb:tm:1', name: longName }] }],
    ],
    'a file dialog in a build that has none': [['packs.exportFollows'], ['packs.importFollows']],
  }))

it('keeps of a team and a player what has the right form', async () => {
  // A short name that is too long is left out and does not make the call fail, unlike a name that
  // is too long. The 7 passed as a third argument leaves no title either.
  const team = { ...northgate, shortName: longName, countryCode: 'GB' }
  await stage.call('follows.followTeam', team, 'football', 7)
  // The wrong parts are dropped one by one: `teams` that is no list becomes an empty `teamIds`,
  // and a `position` that is a number disappears, while the same 9 is kept as `number`.
  const player = { id: 'p', name: '', sport: 'tennis', teams: 'none', position: 9, number: 9, country: 'SE' }
  expect(await stage.call('follows.followPlayer', player)).toBe('followed')
  expect(await stage.call('follows.followPlayer', player)).toBe('alreadyFollowing')
  const { teams, players } = stage.follows
  expect(Object.keys(teams[0]!)).not.toContain('shortName')
  expect(Object.keys(teams[0]!)).not.toContain('title')
  expect(players[0]).toMatchObject({ id: 'p', teamIds: [], number: 9, country: 'SE' })
  expect(Object.keys(players[0]!)).not.toContain('position')
})

// The choices have to be made before the follows, which take their alert kinds at that moment. The
// level for esports wins over the default that was set first.
it('tells of a new follow what the person chose for its sport', async () => {
  await stage.call('settings.setDefaultAlertLevel', 'everyMoment')
  await stage.call('settings.setSportAlertLevel', 'startAndResult', 'esports')
  await stage.call('follows.followTeam', northgate, 'esports')
  await stage.call('follows.followPlayer', { id: 'p', name: '', sport: 'esports' })
  const chosen = { alertKinds: new Set(['matchLive', 'seriesResult']) }
  expect(stage.follows).toMatchObject({ teams: [chosen], players: [chosen] })
})

it('tells the windows that the notice of a changed data source was read', async () => {
  const { followStore } = stage.environment
  followStore.addUnmatched([{ kind: 'team', oldId: 'fb:tm:1', name: 'Northgate', sport: 'football' }])
  // The listener is added after the unmatched follow, so the one entry comes from clearing the
  // notice alone. Its value of 1 is the length of the list at that moment: the notice goes, but
  // the follow is still listed.
  const told: number[] = []
  stage.environment.onChange(() => told.push(stage.follows.unmatched.length))
  await stage.call('follows.clearUnmatchedNotice')
  expect(told).toEqual([1])
})

it('follows a competition of the catalogue as it stands there', async () => {
  const { state } = stage.environment
  // Without this row the same call is refused, as a competition that has not been loaded.
  state.catalog = { football: [catalogueRow('fb:lg:1') as never] }
  expect(await stage.call('follows.followCompetition', 'fb:lg:1')).toBe('followed')
  expect(stage.follows.competitions).toMatchObject([{ name: 'League fb:lg:1' }])
})

it('keeps the last three pins', async () => {
  // Pinning "a" again moves it to the end, giving b, c, a. The "d" then pushes out "b", the
  // oldest. Had "a" kept its first place, it would have been the one to go.
  for (const id of ['a', 'b', 'c', 'a', 'd']) await stage.call('pins.pin', id)
  expect(stage.settings.pinnedEventIds).toEqual(['c', 'a', 'd'])
  await stage.call('pins.unpin', 'a')
  expect(stage.settings.pinnedEventIds).toEqual(['c', 'd'])
})

it('mutes a sport until it is turned on again', async () => {
  const muted = async (isMuted: boolean) => {
    await stage.call('following.setSportMuted', 'tennis', isMuted)
    return [...stage.settings.mutedSports]
  }
  expect([await muted(true), await muted(false)]).toEqual([['tennis'], []])
})

it('looks out for the start of a pinned match that nothing else brings', async () => {
  const { syncEngine, now } = stage.environment
  // The start is one minute away, yet the interval stays at 300 as long as nothing is followed or
  // pinned. The pin alone brings it down to 10.
  stage.environment.state.liveEvents = [{ ...fixture, startTime: now() + MINUTE }]
  expect(syncEngine.currentInterval()).toBe(300)
  await stage.call('pins.pin', fixture.id)
  expect(syncEngine.currentInterval()).toBe(10)
})

// A match that was watched counts as no longer shielded, although its id is still in `events`. The
// second toggle therefore turns the shield on again and clears the watched mark, and only the
// third takes it off. That makes two counts of `shield_on`, as turning off is not counted.
it('watches a match later, and again once it was watched', async () => {
  const toggle = () => stage.call('following.toggleWatchLater', 'fb:m:1')
  const shield = () => {
    const { events, watched } = stage.settings.shield
    return [events.has('fb:m:1'), 'fb:m:1' in watched]
  }
  await toggle()
  expect(shield()).toEqual([true, false])
  await stage.call('following.markWatched', 'fb:m:1')
  expect(shield()).toEqual([true, true])
  await toggle()
  expect(shield()).toEqual([true, false])
  await toggle()
  expect(shield()).toEqual([false, false])
  expect(features()).toEqual(['shield_on', 'shield_on'])

  // The page's own `picked` of 7 is ignored; the second argument decides. Neither "a" nor "b" is
  // loaded here, and "b" still has to wait: matches whose times are not known are taken to
  // overlap.
  await stage.call('following.watchThis', { ...clash, picked: 7 }, 'a')
  expect(stage.settings.shield.catchUp).toEqual(new Set(['b']))
  await stage.call('following.setShield', true, { kind: 'team', id: 'fb:tm:1' })
  await stage.call('following.setShield', false, { kind: 'team', id: 'fb:tm:1' })
  expect(features()).toEqual(['shield_on', 'shield_on', 'clash_resolved', 'shield_on'])
})

// All thirty matches have the same start, so they form one group. The one at index 12 has the id
// `fb:m:1122312`, and the other 29 go to catch up. The stored key must equal the group's key, or
// the week would not find the pick.
it('settles a clash of any size, under the key that the week will look for', async () => {
  const matches = Array.from({ length: 30 }, (_, i) =>
    match('football', 'scheduled', { id: `fb:m:11223${i}` }),
  )
  const [group] = ClashPlanner.groups(matches)
  await stage.call('following.watchThis', group, matches[12]!.id)
  expect(ClashPlanner.pick([group!], stage.settings.clashPicks)[0]!.picked).toBe('fb:m:1122312')
  expect(stage.settings.clashPicks).toEqual({ [group!.key]: 'fb:m:1122312' })
  expect(stage.settings.shield.catchUp.size).toBe(29)
})

it('sends only what is on at the same time to catch up, and nothing that is hidden already', async () => {
  const at = (id: string, hours: number) =>
    match('football', 'scheduled', { id, startTime: kickOff + hours * HOUR })
  // Neighbours overlap, which links all five into one group, though "one" and "four" are four
  // hours apart. Starts up to 1.5 hours apart clash in this test, and those 2.5 hours apart do
  // not.
  const chain = [at('one', 0), at('own', 0.5), at('two', 1), at('three', 2.5), at('four', 4)]
  const [group] = ClashPlanner.groups(chain)
  const watch = (id: string) => stage.call('following.watchThis', group, id)
  const waiting = () => [...stage.settings.shield.catchUp]
  // The copies must be loaded before a pick, because their start times decide who waits. Without
  // them every other match would count as overlapping.
  stage.environment.state.liveEvents = chain
  await stage.call('following.setShield', true, 'own')

  await watch('one')
  // "own" overlaps as well but was hidden by the person, so it is not put on the list. "three"
  // starts 2.5 hours after "one" and can be watched live.
  expect(waiting()).toEqual(['two'])
  await watch('four')
  // "three" is 1.5 hours from "four" and joins. "two" is three hours away, but stays from the
  // first pick. The new pick replaces the old one under the same key.
  expect([waiting(), stage.settings.clashPicks]).toEqual([['two', 'three'], { [group!.key]: 'four' }])
  await watch('two')
  // The picked "two" leaves the list, "three" keeps its place, and "one" comes in behind it.
  expect(waiting()).toEqual(['three', 'one'])
  expect(stage.settings.shield.events).toEqual(new Set(['own', 'three', 'one']))
})

it('follows the match that it is to remind of, unless a follow reads it already', async () => {
  const remind = (value?: unknown) => stage.call('reminders.setMatchReminder', 'fb:m:1', value)
  const followed = () => stage.follows.events.map(({ id }) => id)
  // A rule that is switched off, or none at all, needs no follow, so neither call leaves anything
  // behind.
  await remind(rule(15, false))
  await remind(null)
  expect([followed(), stage.settings.matchReminderRules]).toEqual([[], {}])
  // The sound and the shortcut are no part of what is stored: the rule below has its lead and its
  // switch only.
  await remind({ ...rule(15), sound: 'Horn', shortcut: { name: 'Lights', at: 'reminder' } })
  expect(followed()).toEqual(['fb:m:1'])
  expect(stage.settings.matchReminderRules).toEqual({
    'fb:m:1': { rule: ReminderRule.make([ReminderLead.fifteenMinutes], true), startTime: fixture.startTime },
  })

  // Where everything followed is listed, a match goes with its reminder.
  await stage.call('follows.unfollowEvent', 'fb:m:1')
  expect([followed(), stage.settings.matchReminderRules]).toEqual([[], {}])
  // The team's follow already brings in the match, so the reminder adds no follow of its own.
  await stage.call('follows.followTeam', northgate, 'football')
  await remind(rule(60))
  expect(followed()).toEqual([])
})

it('ends the mute of a match that the person wants to be reminded of', async () => {
  // Each round mutes the match afresh, so the three results do not depend on one another.
  const isMutedAfter = async (value: unknown) => {
    await stage.call('reminders.muteMatch', 'fb:m:1')
    await stage.call('reminders.setMatchReminder', 'fb:m:1', value)
    return Object.hasOwn(stage.settings.mutedUntil, 'fb:m:1')
  }
  expect([
    await isMutedAfter(rule(15, false)),
    await isMutedAfter(rule(15)),
    await isMutedAfter(null),
  ]).toEqual([true, false, false])
  const { settingsStore } = stage.environment
  // Going back to the default with `null` ends the mute even where that default is switched off. A
  // rule of the match's own that is switched off leaves the mute alone.
  settingsStore.settings = { ...stage.settings, defaultReminderRule: ReminderRule.make([], false) }
  expect(await isMutedAfter(null)).toBe(false)
})

// --- packs ---

it('carries follows from file to file, with their reminders', async () => {
  const path = join(temporaryFolder(), 'My follows.tallyfin')
  const asked: string[] = []
  // Serves as both dialogs and notes the words it was given: a default name and a title for
  // saving, a title alone for opening.
  const choose = async (...words: string[]) => {
    asked.push(words.join(', '))
    return path
  }
  stage = new ApiStage({ dialogs: { save: choose, open: choose } })
  await stage.call('follows.followTeam', northgate, 'football')
  const hour = ReminderRule.make([ReminderLead.oneHour], true)
  stage.environment.followStore.setReminder(hour, { kind: 'team', id: northgate.id })
  // The export has to replace a file that is already there. The folder is listed afterwards to see
  // that nothing else was left beside it.
  writeFileSync(path, 'an older file')
  expect(await stage.call('packs.exportFollows')).toBe('saved')
  expect(readdirSync(join(path, '..'))).toEqual(['My follows.tallyfin'])

  const read = await stage.call('packs.importFollows')
  expect(read).toMatchObject({
    kind: 'preview',
    preview: { entries: [{ id: northgate.id, reminder: hour }] },
  })
  const { preview: pack } = read as { preview: PackPreview }
  // The same pack is added twice. While the team is still followed nothing is added; after the
  // unfollow it comes back, with the reminder that the file carried.
  expect(await stage.call('packs.addPack', pack)).toEqual({ added: 0, alreadyFollowed: 1, waiting: 0 })
  await stage.call('follows.unfollowTeam', northgate.id)
  expect(await stage.call('packs.addPack', pack)).toEqual({ added: 1, alreadyFollowed: 0, waiting: 0 })
  expect(stage.follows.teams).toMatchObject([{ id: northgate.id, reminder: hour }])
  expect(asked).toEqual(['My follows.tallyfin, Export follows', 'Import follows'])

  // An empty file, a record without content and a file of 5,000,001 characters get the same
  // answer. The whole log is compared below, and only two of the three leave a line in it.
  for (const text of ['', '{}', ' '.repeat(5_000_001)]) {
    writeFileSync(path, text)
    expect(await stage.call('packs.importFollows')).toEqual({ kind: 'unreadable' })
  }
  const notOurs = 'Import follows: the chosen file is not a Tallyfin follows file'
  expect(stage.logged).toEqual([notOurs, notOurs])
})

it('leaves what stands where an export fails', async () => {
  const folder = temporaryFolder()
  const path = join(folder, 'taken')
  // A folder with something in it stands where the file should go, so the write cannot succeed.
  // The listing must then show that folder alone, with its content unchanged.
  mkdirSync(path)
  writeFileSync(join(path, 'inside'), 'kept')
  let chosen: string | undefined = path
  stage = new ApiStage({ dialogs: { save: async () => chosen, open: async () => chosen } })
  expect(await stage.call('packs.exportFollows')).toBe('failed')
  expect([readdirSync(folder), readFileSync(join(path, 'inside'), 'utf8')]).toEqual([['taken'], 'kept'])
  expect(stage.logged[0]).toMatch(/^Export follows failed: Error: /)
  // Both dialogs read `chosen` when they are called, so from here on they answer as if the person
  // had closed them without a choice.
  chosen = undefined
  expect(await stage.call('packs.exportFollows')).toBe('cancelled')
  expect(await stage.call('packs.importFollows')).toEqual({ kind: 'cancelled' })
})
