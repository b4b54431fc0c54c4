/*
 * Checks how a match gets its leads, sound and Shortcut from its own rule, the follows that cover
 * it and the app's settings. One match and a few follows are shared; each test combines them into
 * follows and settings, builds the policy from those settings and asks the resolver. The three
 * questions treat a rule that is off differently: it yields no leads, still lends its sound, and
 * can stop a Shortcut.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { FollowedCompetition } from '../follows/FollowedCompetition'
import { FollowedEvent } from '../follows/FollowedEvent'
import { FollowedMoment } from '../follows/FollowedMoment'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import { ReminderLead } from '../model/ReminderLead'
import { ReminderRule } from '../model/ReminderRule'
import { ShortcutAction } from '../model/ShortcutAction'
import { AppSettings } from '../settings/AppSettings'
import { ReminderPolicy } from './ReminderPolicy'
import { ReminderRuleResolver } from './ReminderRuleResolver'

const event = match()
/**
 * On as soon as one lead is given.
 */
const rule = (...minutes: number[]) => ReminderRule.make(minutes.map(ReminderLead.make), minutes.length > 0)

/**
 * Has no reminder rule, level or sound unless `fields` adds it, so by default it takes the app's
 * default rule.
 */
const team = (id: string, fields: Partial<FollowedTeam> = {}) =>
  FollowedTeam.make({ id, name: id, sport: 'football', alertKinds: new Set(), ...fields })
/**
 * Covers the match through its team, not by the match's id, and depends on the squad status.
 */
const player = FollowedPlayer.make({
  id: 'fb:p:1',
  name: 'A. Player',
  sport: 'football',
  teamIds: ['fb:tm:2'],
  teamNames: [],
  alertKinds: new Set(),
  sound: 'gong',
})
const league = FollowedCompetition.make({
  id: event.competitionId,
  name: 'First League',
  sport: 'football',
  level: 'remindersOnly',
  sound: 'drum',
})
const derbies = FollowedMoment.make({
  kind: 'derbies',
  scope: 'fb:tm:1',
  name: 'Derbies',
  eventIds: [event.id],
})
/**
 * A match followed by itself brings no rule of its own; it adds the default rule to those of the
 * covering follows.
 */
const followed = { events: [FollowedEvent.from(event)] }

const settings = (fields: Partial<AppSettings> = {}): AppSettings => ({ ...AppSettings.make(), ...fields })
/**
 * Stores the rule under the id of the shared match, where it takes precedence over what the
 * follows say about leads.
 */
const own = (reminder: ReminderRule) =>
  settings({ matchReminderRules: { [event.id]: { rule: reminder, startTime: kickOff } } })

describe('the leads of a match', () => {
  // Puts the minutes first and the kind of scope last. `['match']` therefore means a rule without
  // leads, which is not the same as `undefined`, where nobody wants the match.
  const resolve = (follows: Partial<FollowsState>, stored = settings(), statuses = {}) => {
    const resolved = ReminderRuleResolver.resolve(
      event,
      FollowsState.make(follows),
      ReminderPolicy.make(stored),
      statuses,
    )
    return resolved && [...resolved.leads.map(({ minutes }) => minutes), resolved.scope.kind]
  }
  const silent = team('fb:tm:1', { level: 'silent' })

  // Leads of all covering rules are merged: a team on the default 15 and one with 60 give 15 and
  // 60. The scope names the first follow with a rule, even one that is off, so `follow` can stand
  // beside a 15 that came from the default. An own rule ends the search, even with no leads.
  it.each<[string, (number | string)[] | undefined, ...Parameters<typeof resolve>]>([
    ['nobody wants to hear of it', undefined, {}],
    ['followed on its own', [15, 'appDefault'], followed],
    ['its own rule, off', ['match'], { teams: [team('fb:tm:1')] }, own(ReminderRule.off)],
    [
      'two followed teams, one with a rule',
      [15, 60, 'follow'],
      { teams: [team('fb:tm:2'), team('fb:tm:1', { reminder: rule(60) })] },
    ],
    [
      'a rule that is off stops no other',
      [15, 'follow'],
      { teams: [team('fb:tm:1', { reminder: ReminderRule.off }), team('fb:tm:2')] },
    ],
    ['a silent team keeps its league silent', undefined, { teams: [silent], competitions: [league] }],
    ['a silent team and a moment', [15, 'appDefault'], { teams: [silent], moments: [derbies] }],
    ['the league alone', [15, 'appDefault'], { competitions: [league] }],
    ['a league without a level', undefined, { competitions: [{ ...league, level: undefined }] }],
    ['a player', [15, 'appDefault'], { players: [player] }],
    [
      'a player who is not in the squad',
      undefined,
      { players: [player] },
      settings(),
      { [event.id]: { [player.id]: 'absent' } },
    ],
  ])('%s', (_, expected, ...given) => {
    expect(resolve(...given)).toEqual(expected)
  })

  it('leave out a match without any, and announce the changes of those that are heard', () => {
    const other = match('football', 'scheduled', { id: 'fb:m:2' })
    const follows = FollowsState.make({ teams: [team('fb:tm:1')] })
    const policy = ReminderPolicy.make(own(ReminderRule.off))
    // The shared match resolves to an empty list because its own rule is off, and a match with an
    // empty list gets no entry.
    expect(ReminderRuleResolver.leads([event, other], follows, policy)).toEqual({
      [other.id]: [ReminderLead.fifteenMinutes],
    })
    const wanted = (mutedIds: string[], mutedSports: 'football'[]) => [
      ...ReminderRuleResolver.wanted(
        [event, other],
        follows,
        policy,
        new Set(mutedIds),
        new Set(mutedSports),
      ),
    ]
    // The shared match is missing throughout because its rule is off. The other is lost once by
    // its id and once by its sport, as muted matches are dropped before their leads are resolved.
    expect([wanted([], []), wanted([other.id], []), wanted([], ['football'])]).toEqual([[other.id], [], []])
  })
})

it('takes the first sound that the catalogue knows: of the match, its follows, its sport', () => {
  const sound = (follows: Partial<FollowsState>, stored: AppSettings, ignoringLevels = false) =>
    ReminderRuleResolver.sound(
      event,
      FollowsState.make(follows),
      ReminderPolicy.make(stored),
      stored,
      {},
      ignoringLevels,
    )
  const horn = { teams: [team('fb:tm:1', { sound: 'horn' })], players: [player] }
  // A name that the catalogue lacks is passed over, so the search goes on to the next candidate
  // instead of ending without a sound.
  const unknown = own({ ...ReminderRule.standard, sound: 'trombone' })
  // The team comes before the player, so its horn wins over the gong.
  expect(sound(horn, unknown)).toBe('horn')
  // Turning off the match's reminders leaves its sound in force for whatever else is sent about
  // it.
  expect(sound(horn, own({ ...ReminderRule.off, sound: 'bell' }))).toBe('bell')
  expect(sound({}, { ...unknown, sportSounds: { football: 'drum' } })).toBe('drum')
  expect(sound({}, unknown)).toBeUndefined()
  const silent = { teams: [team('fb:tm:1', { sound: 'horn', level: 'silent' })] }
  // A silent team isn't among the covering follows while levels count, so its horn is found only
  // when they are ignored.
  expect([sound(silent, settings()), sound(silent, settings(), true)]).toEqual([undefined, 'horn'])
  const muted = { competitions: [{ ...league, level: 'silent' as const, alertsForAllMatches: true }] }
  expect([sound(muted, settings()), sound(muted, settings(), true)]).toEqual([undefined, 'drum'])
})

it('runs the Shortcut of the first rule that names one, while that rule is on', () => {
  // Copies the rule, so the shared standard and off rules stay without a Shortcut.
  const naming = (name: string, reminder: ReminderRule) => ({
    ...reminder,
    shortcut: ShortcutAction.make(name, 'kickOff'),
  })
  const shortcut = (follows: Partial<FollowsState>, stored: AppSettings, covered = new Set<string>()) =>
    ReminderRuleResolver.shortcut(event, FollowsState.make(follows), ReminderPolicy.make(stored), {}, covered)
      ?.name
  const lights = { teams: [team('fb:tm:1', { reminder: naming('Lights', rule(60)) })] }
  // The match's rule is on but names no Shortcut, so the team's is inherited.
  expect(shortcut(lights, own(rule(5)))).toBe('Lights')
  expect(shortcut(lights, own(naming('TV', rule(5))))).toBe('TV')
  // An own rule that is off ends the matter at once; the team's Lights would otherwise run.
  expect(shortcut(lights, own(naming('TV', ReminderRule.off)))).toBeUndefined()

  const offFirst = [
    team('fb:tm:1', { reminder: naming('Lights', ReminderRule.off) }),
    team('fb:tm:2', { reminder: naming('TV', rule(60)) }),
  ]
  // The search stops at the first rule that names a Shortcut, here Lights, and then finds that
  // rule off. It doesn't go on to TV, although that rule is on.
  expect(shortcut({ teams: offFirst }, settings())).toBeUndefined()

  const byDefault = settings({ defaultReminderRule: naming('Snacks', rule(15)) })
  // The default rule counts only for a match that is covered or followed. With no follows at all,
  // the match has to be in the covered set to run Snacks.
  expect([
    shortcut({}, byDefault),
    shortcut({}, byDefault, new Set([event.id])),
    shortcut(followed, byDefault),
  ]).toEqual([undefined, 'Snacks', 'Snacks'])
})
