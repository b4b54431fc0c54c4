/*
 * Checks what the menus of one match say and do: its reminder, its alarm, its Shortcut and its
 * sound. Most cases put together settings and follows, derive a state from them at a fixed
 * instant, and compare its words with literal ones; the others call a menu model directly on a
 * rule, an alarm or a name. The match, the instant and the followed team are shared, so a case
 * passes only what differs from a followed match with default settings.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match } from '../../../testing/match'
import { AlarmMenuModel } from '../../alarm/AlarmMenuModel'
import { FollowedCompetition } from '../../follows/FollowedCompetition'
import { FollowedEvent } from '../../follows/FollowedEvent'
import { FollowedTeam } from '../../follows/FollowedTeam'
import { FollowsState } from '../../follows/FollowsState'
import { ReminderLead } from '../../model/ReminderLead'
import { ReminderRule } from '../../model/ReminderRule'
import { ShortcutAction } from '../../model/ShortcutAction'
import { ReminderMenuModel } from '../../reminders/ReminderMenuModel'
import { AppSettings } from '../../settings/AppSettings'
import { ArmedAlarm } from '../../settings/ArmedAlarm'
import { MatchNightState } from '../../settings/MatchNightState'
import { ShieldState } from '../../settings/ShieldState'
import { ShieldControls } from '../../shield/ShieldControls'
import { MatchReminderState } from './MatchReminderState'
import { ShortcutMenu, ShortcutMenuState } from './ShortcutMenu'
import { SoundMenu } from './SoundMenu'

const event = match()
/**
 * An hour ahead of kick-off in milliseconds, so the match has yet to begin and a reminder 15
 * minutes before it still lies ahead.
 */
const now = kickOff - 3_600_000
const { make: lead } = ReminderLead
/**
 * Takes minutes before kick-off: 0 is worded "At start" and 1440 "1 day".
 */
const rule = (minutes: number[], enabled = true, sound?: string) =>
  ReminderRule.make(minutes.map(lead), enabled, sound)

/**
 * The match counts as followed through this team. It has no reminder of its own, so the default
 * one applies.
 */
const team = FollowedTeam.make({
  id: 'fb:tm:1',
  name: 'Northgate',
  sport: 'football',
  alertKinds: new Set(),
})
/**
 * Carries the competition id of the match, so following it covers the match too.
 */
const league = FollowedCompetition.make({
  id: event.competitionId,
  name: 'First League',
  sport: 'football',
})
const followingTeam = FollowsState.make({ teams: [team] })
const settings = (fields: Partial<AppSettings> = {}): AppSettings => ({ ...AppSettings.make(), ...fields })
/**
 * `fields` is spread last: a `matchReminderRules` among them would replace the rule given as
 * `own`.
 */
const withRule = (own: ReminderRule, fields: Partial<AppSettings> = {}) =>
  settings({ matchReminderRules: { [event.id]: { rule: own, startTime: kickOff } }, ...fields })
const reminders = (stored: AppSettings, follows = followingTeam) =>
  MatchReminderState.make(event, stored, follows, {}, now)

it('gives a match other menus while it is kept for later', () => {
  const menus = (fields: Partial<AppSettings>) => {
    // The alarm hangs on the followed team, not on the match. That gives "At start" as long as the
    // match has no alarm of its own.
    const stored = settings({
      followAlarms: { 'team:fb:tm:1': AlarmMenuModel.everyMatch },
      ...fields,
    })
    const { bell, summary } = reminders(stored)
    const alarm = AlarmMenuModel.alarm(event, stored, followingTeam, now, 'UTC')
    const isHidden = ShieldControls.isOn({ kind: 'event', id: event.id }, stored)
    return [bell, summary, `Alarm ${AlarmMenuModel.summary(alarm)}`, `Watch later ${isHidden}`]
  }
  const shield = ShieldState.make({ events: new Set([event.id]), catchUp: new Set([event.id]) })
  const own = ArmedAlarm.make({ eventId: event.id, leadMinutes: 5, armedAt: 0, snoozes: 0 })
  const open = ['on', 'Default (15 min)', 'Alarm At start', 'Watch later false']
  expect(menus({})).toEqual(open)
  // The bell goes off and the summary gives the reason, but an alarm set on the match itself still
  // stands, 5 minutes before.
  expect(menus({ shield, armedAlarms: { [event.id]: own } })).toEqual([
    'off',
    'A replay note replaces this reminder.',
    'Alarm 5 min before',
    'Watch later true',
  ])
  // Without an alarm of its own the match gets none: the one from the team's follow gives way to
  // the shield.
  expect(menus({ shield })[2]).toBe('Alarm Off')
  // Once the match is marked as watched, all four answers are back to the open ones, though its id
  // is still in `events` and `catchUp`.
  expect(menus({ shield: { ...shield, watched: { [event.id]: now } } })).toEqual(open)
})

describe('a reminder menu', () => {
  it('ticks and unticks its choices', () => {
    const { toggling, choosingCustom, customMinutes } = ReminderMenuModel
    // Unticking the last lead also disables the rule. Ticking one on a disabled rule starts
    // afresh, so 60 on a disabled [15] gives [60], not [15, 60]. A rule has one custom lead beside
    // the standard ones: 30 takes the place of 45 in [0, 15, 45], and choosing 45 again removes
    // it.
    expect([
      toggling(lead(15), rule([15])),
      toggling(lead(60), rule([15], true, 'horn')),
      toggling(lead(60), rule([15], false)),
      choosingCustom(30, rule([0, 15, 45])),
      choosingCustom(45, rule([0, 15, 45])),
      choosingCustom(5, ReminderRule.off),
    ]).toEqual([
      rule([], false),
      rule([15, 60], true, 'horn'),
      rule([60]),
      rule([0, 15, 30]),
      rule([0, 15]),
      rule([5]),
    ])
    // 15 is a standard choice and doesn't count as custom; a disabled rule has no custom minutes,
    // whatever leads it holds.
    expect([customMinutes(rule([30, 45, 15])), customMinutes(rule([30], false))]).toEqual([30, undefined])
  })

  it('stores a sound only where it says something new', () => {
    const { settingSound, turningOff } = ReminderMenuModel
    const inherited = rule([15])
    const horn = rule([15], true, 'horn')
    // With no rule of its own the match takes over the inherited leads and adds the sound.
    expect(settingSound('horn', undefined, inherited)).toEqual(horn)
    // Without the horn the rule would equal the inherited one, so there is nothing left to store.
    expect(settingSound(undefined, horn, inherited)).toBeUndefined()
    // Here the leads still differ from the inherited ones, so the rule stays and loses only its
    // sound.
    expect(settingSound(undefined, rule([60], true, 'horn'), inherited)).toEqual(rule([60]))
    // `toBe` asks for the very same object: choosing the sound already set makes no new rule.
    expect(settingSound('horn', horn, inherited)).toBe(horn)
    // Choosing a sound doesn't switch on reminders that are inherited as off.
    expect(settingSound('horn', undefined, ReminderRule.off)).toEqual(turningOff(horn))
  })

  it('says what the match gets, and from where', () => {
    const hourBefore = FollowsState.make({ teams: [{ ...team, reminder: rule([60]) }] })
    const summary = (...given: Parameters<typeof reminders>) => {
      const { bell, summary: words, inherited, fromFollows } = reminders(...given)
      return `${bell}: ${words} / ${ReminderMenuModel.inheritTitle(inherited, fromFollows)}`
    }
    // A match that nothing followed covers gets "Off" from the follows, not the default 15
    // minutes. A rule of its own changes the bell and the words, while the title goes on naming
    // what would be inherited without it. Leads are worded from the start backwards, so [1440, 0]
    // reads "At start, 1 day".
    expect([
      summary(settings()),
      summary(settings(), hourBefore),
      summary(settings(), FollowsState.make()),
      summary(withRule(rule([1440, 0]))),
      summary(withRule(ReminderRule.off)),
    ]).toEqual([
      'on: Default (15 min) / Use default (15 min)',
      "on: From your follows (1 h) / Use your follows' setting (1 h)",
      "off: From your follows (Off) / Use your follows' setting (Off)",
      'on: At start, 1 day / Use default (15 min)',
      'off: Off / Use default (15 min)',
    ])
  })

  it('shows a muted bell above all else', () => {
    const catchUp = { shield: ShieldState.make({ catchUp: new Set([event.id]) }) }
    // The mute wins over the replay shield, and the summary keeps the words of the rule.
    const sportMuted = reminders(settings({ ...catchUp, temporaryMutes: { football: now + 1 } }))
    expect([sportMuted.bell, sportMuted.summary]).toEqual(['muted', 'Default (15 min)'])
    // A mute ends at its instant: `until` equal to `now` no longer mutes, one millisecond later
    // still does.
    const bells = [now, now + 1].map(
      (until) => reminders(settings({ mutedUntil: { [event.id]: until } })).bell,
    )
    expect(bells).toEqual(['on', 'muted'])
  })

  it('follows a match along with its rule, and drops the rule along with the match', () => {
    const { followsTheMatch, dropsTheRule } = MatchReminderState
    const nothing = FollowsState.make()
    const alone = FollowsState.make({ events: [FollowedEvent.from(event)] })
    // Only an enabled rule makes the match followed, and only if no follow covers it yet; here the
    // league already does.
    expect([
      followsTheMatch(rule([15]), event, nothing),
      followsTheMatch(ReminderRule.off, event, nothing),
      followsTheMatch(undefined, event, nothing),
      followsTheMatch(rule([15]), event, FollowsState.make({ competitions: [league] })),
    ]).toEqual([true, false, false, false])
    // The rule goes when the match was followed by itself alone. With its team followed too, the
    // match stays covered and keeps the rule.
    expect([dropsTheRule(event, alone), dropsTheRule(event, { ...alone, teams: [team] })]).toEqual([
      true,
      false,
    ])
  })
})

it('tells where a Shortcut comes from and whether it would run', () => {
  const lights = ShortcutAction.make('Lights', 'kickOff')
  const naming = (reminder: ReminderRule) => ({ ...reminder, shortcut: lights })
  const menu = (stored: AppSettings, follows = followingTeam) => reminders(stored, follows).shortcutMenu
  const byDefault = { defaultReminderRule: naming(rule([15])) }
  const inherited = { current: lights, source: 'From your default reminders', noneEnabled: false }
  const offCaption = 'Runs only while a reminder is on'
  // `noneEnabled` is false only in the cases where the Shortcut is inherited.
  expect(menu(settings())).toEqual({ noneEnabled: true })
  expect(menu(settings(byDefault))).toEqual(inherited)
  // Turning the reminder off leaves the inherited Shortcut in the menu, with a caption that it
  // won't run.
  expect(menu(withRule(ReminderRule.off, byDefault))).toEqual({ ...inherited, offCaption })
  expect(menu(withRule(naming(ReminderRule.off)))).toEqual({ current: lights, offCaption, noneEnabled: true })
  const shield = ShieldState.make({ catchUp: new Set([event.id]) })
  expect(menu(settings({ ...byDefault, shield }))).toEqual({ ...inherited, offCaption })

  const night = MatchNightState.make({ eventId: event.id, openStream: false, startedAt: now })
  const unfollowed = FollowsState.make()
  expect(menu(settings(byDefault), unfollowed)).toEqual({ noneEnabled: true })
  // Match night lets the default rule reach a match that nobody follows.
  expect(menu(settings({ ...byDefault, matchNight: night }), unfollowed)).toEqual(inherited)

  expect(ShortcutMenuState.rule(undefined, naming(ReminderRule.off))).toEqual({
    current: lights,
    offCaption,
    noneEnabled: true,
  })
  // The current Shortcut is offered even when the given names lack it.
  expect(ShortcutMenu.names(['TV'], lights)).toEqual(['Lights', 'TV'])
})

describe('an alarm menu', () => {
  const alarm = ArmedAlarm.make({ eventId: event.id, leadMinutes: 15, armedAt: 0, snoozes: 0 })

  // A scheduled match without a known time offers no alarm, like one in play.
  it('switches the alarm of a match that has yet to begin', () => {
    const untimed = match('football', 'scheduled', { status: { detail: 'Time TBD' } })
    expect([event, untimed, match('football', 'live')].map(AlarmMenuModel.offersAlarm)).toEqual([
      true,
      false,
      false,
    ])
    const { switchState } = AlarmMenuModel
    // Match night locks the switch only while there is an alarm.
    expect([switchState(alarm, false), switchState(alarm, true), switchState(undefined, true)]).toEqual([
      { isOn: true, disabled: false },
      { isOn: true, disabled: true, caption: 'Part of match night' },
      { isOn: false, disabled: false },
    ])
    // An alarm that has fired no longer counts.
    const rung = settings({ armedAlarms: { [event.id]: { ...alarm, firedAt: now } } })
    expect(AlarmMenuModel.alarm(event, rung, followingTeam, now, 'UTC')).toBeUndefined()
  })

  it('words and edits the conditions of a follow', () => {
    const { everyMatch, conditionsSummary, choosingFrom, choosingTo, choosingAnyTime } = AlarmMenuModel
    const all = { finalsOnly: true, myTeamOnly: true, hours: { fromHour: 18, toHour: 23 } }
    expect([
      conditionsSummary(undefined, 'twentyFourHour'),
      conditionsSummary(everyMatch, 'twentyFourHour'),
      conditionsSummary(all, 'twentyFourHour'),
      AlarmMenuModel.hoursTitle({ fromHour: 0, toHour: 12 }, 'twelveHour'),
    ]).toEqual([
      'Off',
      'Every match',
      'Finals only, Only when my team plays, 18:00–23:00',
      'Only between 12:00 AM–12:00 PM',
    ])
    // Choosing one end fills in the other: 23 for the end, 0 for the beginning. From 20 to 2 is
    // kept as it stands, a span past midnight.
    const evening = choosingFrom(20, everyMatch)
    expect([evening.hours, choosingTo(2, evening).hours, choosingTo(2, everyMatch).hours]).toEqual([
      { fromHour: 20, toHour: 23 },
      { fromHour: 20, toHour: 2 },
      { fromHour: 0, toHour: 2 },
    ])
    expect(choosingAnyTime(all)).toEqual({ finalsOnly: true, myTeamOnly: true })
  })
})

it('ticks the chosen sound, or "Default" for one that the catalogue lacks', () => {
  const ticked = (name?: string) => SoundMenu.items(name).filter((item) => item.ticked)
  expect(SoundMenu.items().slice(0, 2).map(SoundMenu.label)).toEqual(['✓ Default', '    Bell'])
  // Names match by exact case: "Horn" is the label of `horn`, not its name, so "Default" is
  // ticked.
  expect([ticked('horn').map(SoundMenu.id), ticked('Horn').map(SoundMenu.id)]).toEqual([['horn'], ['']])
  expect([SoundMenu.summary('horn'), SoundMenu.summary('trombone')]).toEqual(['Horn', 'Default'])
})
