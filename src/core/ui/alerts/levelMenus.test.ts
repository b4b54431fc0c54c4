/*
 * Checks the wording of alert levels, the menus built from them, and the writing of a changed
 * level into settings and follows. The wording and menu tests work on plain data. The tests of
 * changes use real stores on a temporary folder, so that the editor, the settings and the follows
 * are tried together. Menus are mostly compared as their label followed by the titles of the
 * ticked items, which shows a missing or doubled tick at once.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, side } from '../../../testing/match'
import { temporaryFolder } from '../../../testing/temporaryFolder'
import { FollowedCompetition } from '../../follows/FollowedCompetition'
import { FollowedPlayer } from '../../follows/FollowedPlayer'
import { FollowedTeam } from '../../follows/FollowedTeam'
import { FollowStore } from '../../follows/FollowStore'
import { FollowsState } from '../../follows/FollowsState'
import { AlertLevel, allAlertLevel } from '../../model/AlertLevel'
import type { AlertLevelBook } from '../../model/AlertLevelBook'
import type { Sport } from '../../model/Sport'
import { AppSettings } from '../../settings/AppSettings'
import { SettingsStore } from '../../settings/SettingsStore'
import { JSONFileStore } from '../../store/JSONFileStore'
import { AlertLevelCopy } from './AlertLevelCopy'
import { AlertLevelEditor } from './AlertLevelEditor'
import { type LevelMenu, LevelMenuModel } from './LevelMenuModel'

/**
 * Written out again because `AlertLevelCopy` does not export its own, so a new wording has to be
 * changed in both places.
 */
const silentDetail = 'No reminders, alerts or scenes. Its matches stay in your week and in the live bar.'

it('says what a level does in the words of the sport', () => {
  const { detail, listed, notchOnlyDetail } = AlertLevelCopy
  // Tennis has no moments for the score bar, so its sentence stops after the alerts, even at the
  // level that plays everything.
  expect([
    detail('everyMoment', 'esports'),
    detail('bigMoments', 'rugby'),
    detail('startAndResult', 'cricket'),
    detail('everyMoment', 'tennis'),
    detail('silent', 'tennis'),
  ]).toEqual([
    'Match live, map results and the series result. The score bar plays every moment.',
    'Kick-off and full time. The score bar plays tries, lead changes, extra time and the result.',
    'First ball and the result. The score bar plays the start and the result.',
    'On court and the match.',
    silentDetail,
  ])
  // The last two reach the silent wording by different ways: one level plays no scenes in any
  // case, and tennis has none to play.
  expect([
    notchOnlyDetail('bigMoments', 'cricket'),
    notchOnlyDetail('remindersOnly', 'cricket'),
    notchOnlyDetail('bigMoments', 'tennis'),
  ]).toEqual([
    'No reminders or alerts. The score bar plays wickets and the result.',
    silentDetail,
    silentDetail,
  ])
  // `map` also hands over an index and the whole array; that is harmless while `listed` takes one
  // parameter.
  expect([[], ['a'], ['a', 'b'], ['a', 'b', 'c']].map(listed)).toEqual(['', 'a', 'a and b', 'a, b and c'])
})

describe('a level menu', () => {
  // Football has a level of its own, so a football follow that inherits must show "Start and
  // result" and not the default "Big moments".
  const book: AlertLevelBook = { defaultLevel: 'bigMoments', sportLevels: { football: 'startAndResult' } }
  // The kinds must be those of football's level in the book. With any others the menu would read
  // "Custom" before a test had changed anything.
  const team = FollowedTeam.make({
    id: 'fb:tm:1',
    name: 'Northgate',
    sport: 'football',
    alertKinds: AlertLevel.teamAlertKinds('startAndResult', 'football'),
  })
  // The label comes first, then the ticked titles. A single entry therefore means that nothing is
  // ticked.
  const ticked = ({ label, items }: LevelMenu) => [
    label,
    ...items.filter((item) => item.isTicked).map((item) => item.title),
  ]

  it('ticks a team’s level, its sport’s, or nothing for alerts of its own', () => {
    const menu = (fields: Partial<FollowedTeam> = {}) =>
      LevelMenuModel.team({ ...team, ...fields }, book, 'football')
    const inherits = menu()
    expect(ticked(inherits)).toEqual(['Start and result', 'Same as your football teams (Start and result)'])
    expect(inherits.items.map(({ id }) => id)).toEqual(['inherit', ...allAlertLevel])
    expect(inherits.items[0]?.help).toBe(
      'Kick-off and full time. The score bar plays the start and the result.',
    )
    // The level and its kinds are given together, as a level alone would leave the old kinds
    // behind and make the follow custom.
    const big = AlertLevel.teamAlertKinds('bigMoments', 'football')
    expect(ticked(menu({ level: 'bigMoments', alertKinds: big }))).toEqual(['Big moments', 'Big moments'])
    // Silent has no alert kinds, so a single "goal" is enough to make the follow custom. The level
    // stays in the help text, since it still decides the scenes.
    const custom = menu({ level: 'silent', alertKinds: new Set(['goal']) })
    expect(ticked(custom)).toEqual(['Custom'])
    expect(custom.items[0]?.help).toBe('Your own alerts from an older version. Scenes follow Silent.')
    const silent = menu({ level: 'silent', alertKinds: new Set() })
    // Both follows are at the silent level, but the first still alerts for goals and so is not
    // silent.
    expect([custom, silent].map(LevelMenuModel.isSilent)).toEqual([false, true])
  })

  it('describes a player’s levels in general words', () => {
    const player = FollowedPlayer.make({
      id: 'fb:p:1',
      name: 'A. Player',
      sport: 'football',
      teamIds: [],
      teamNames: [],
      alertKinds: AlertLevel.playerAlertKinds('startAndResult', 'football'),
    })
    // The general line of the level, where a team with the same level gets a sentence about
    // kick-off and full time.
    const [inherit] = LevelMenuModel.player(player, book, 'football').items
    expect(inherit).toMatchObject({
      title: 'Same as your football players (Start and result)',
      help: 'When it starts and how it ends. Nothing in between.',
      isTicked: true,
    })
  })

  it('has a competition without a level feed the score bar alone', () => {
    // Tennis is chosen because it has no moments, which leaves the score bar nothing to play and
    // brings up the silent wording.
    const league = FollowedCompetition.make({ id: 'at:lg:1', name: 'Tour', sport: 'tennis' })
    const menu = (fields: Partial<FollowedCompetition>) =>
      LevelMenuModel.competition({ ...league, ...fields }, book)
    expect(ticked(menu({}))).toEqual(['Score bar only', 'Score bar only'])
    expect(menu({}).items[0]?.help).toBe(silentDetail)
    // Neither without alerts nor at a level, so no item fits and none is ticked.
    expect(ticked(menu({ alertsForAllMatches: true }))).toEqual(['Custom'])
    expect(ticked(menu({ level: 'silent' }))).toEqual(['Silent', 'Silent'])
  })

  it('sets the default and the levels of sports', () => {
    const { setting } = LevelMenuModel
    // Without an inherit title the menu holds the levels alone, so the label and the tick name the
    // same one.
    expect(ticked(setting('bigMoments', 'bigMoments'))).toEqual(['Big moments', 'Big moments'])
    expect(ticked(setting(undefined, 'bigMoments', 'Same as default'))).toEqual([
      'Big moments',
      'Same as default (Big moments)',
    ])
  })
})

describe('a change of a level', () => {
  // Fresh stores for each test, with one basketball and one football team followed.
  function world() {
    const directory = temporaryFolder()
    const settings = new SettingsStore(
      new JSONFileStore({ directory, fileName: 'settings.json', codec: AppSettings }),
      kickOff,
    )
    const follows = new FollowStore(
      new JSONFileStore({ directory, fileName: 'follows.json', codec: FollowsState }),
      kickOff,
    )
    // The kinds are taken from the settings as they stand, so a new follow starts in step with the
    // level it inherits. Otherwise it would count as custom and later changes would pass it by.
    const follow = (id: string, sport: Sport) =>
      follows.followTeam(side(id, id), sport, undefined, AppSettings.alertDefaults(settings.settings, sport))
    follow('nb:tm:1', 'basketball')
    follow('fb:tm:1', 'football')
    // One text for each team, basketball first, with its kinds in the order in which the set holds
    // them.
    const kinds = () => follows.teams.map(({ alertKinds }) => [...alertKinds].join(' '))
    return { settings, follows, kinds, editor: new AlertLevelEditor(settings, follows) }
  }

  it('moves the follows that inherit it', () => {
    const { follows, kinds, editor } = world()
    // Football has these kinds before and after the default becomes "Every moment", so that step
    // shows in basketball alone.
    const everything = 'kickoff goal redCard fullTime'
    expect(kinds()).toEqual(['start final', everything])
    editor.setDefault('everyMoment')
    expect(kinds()).toEqual(['start periodEnd leadChange final', everything])
    // With a level of its own, football no longer follows the default: the silent default on the
    // next line empties basketball and leaves football its start and result.
    editor.setSport('startAndResult', 'football')
    editor.setDefault('silent')
    expect(kinds()).toEqual(['', 'kickoff fullTime'])
    // Set in the store directly, past the editor, to make a follow whose kinds belong to no level.
    follows.setTeamAlertKinds(new Set(['goal']), 'fb:tm:1')
    // Football falls back to the silent default here, yet "goal" stays: a change of an inherited
    // level leaves custom alerts alone.
    editor.setSport(undefined, 'football')
    expect(kinds()).toEqual(['', 'goal'])
    // Choosing for the follow itself does replace custom alerts, even when the choice is to
    // inherit. The team takes the silent default and ends with no kinds.
    editor.setLevel(undefined, { kind: 'team', id: 'fb:tm:1' })
    editor.setLevel('startAndResult', { kind: 'team', id: 'nb:tm:1' })
    expect(kinds()).toEqual(['start final', ''])
  })

  it('never saves an override that is in force', () => {
    const { settings, editor } = world()
    // The override mutes football for now, while the person's own settings mute nothing.
    settings.setFocusOverride({ scores: 'justRemindMe', remindersOnly: false, muteSport: 'football' })
    editor.setDefault('silent')
    // Had the editor saved the settings with the override applied, football would now stand among
    // the muted sports for good.
    expect(settings.settings).toMatchObject({ spoilerMode: false, mutedSports: new Set() })
  })
})
