/*
 * Drives one model through the first-run flow against real stores that write JSON files into a
 * temporary folder. After a choice, the tests open new stores on the same files and compare what
 * those read, so a choice held in memory alone would fail. Two counters tell how often the model
 * announced a change and how often it reported the follows. Both start from zero before each test,
 * along with a new folder and model.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { kickOff, side } from '../../../testing/match'
import { temporaryFolder } from '../../../testing/temporaryFolder'
import type { NotificationPermission } from '../../desktop/NotificationPermission'
import { FollowStore } from '../../follows/FollowStore'
import { FollowsState } from '../../follows/FollowsState'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import { ReminderLead } from '../../model/ReminderLead'
import { ReminderRule } from '../../model/ReminderRule'
import { AppSettings } from '../../settings/AppSettings'
import { SettingsStore } from '../../settings/SettingsStore'
import { JSONFileStore } from '../../store/JSONFileStore'
import { OnboardingModel } from './OnboardingModel'

let directory: string
let model: OnboardingModel
let heard: number
let recorded: number
/**
 * The model's reader looks this variable up at each call, so a test can put another promise here
 * before the next refresh.
 */
let permission: Promise<NotificationPermission>

/**
 * Each call builds a new store over the same file, so it shares no memory with the one the model
 * holds.
 */
const openSettings = () =>
  new SettingsStore(new JSONFileStore({ directory, fileName: 'settings.json', codec: AppSettings }), kickOff)
const openFollows = () =>
  new FollowStore(new JSONFileStore({ directory, fileName: 'follows.json', codec: FollowsState }), kickOff)
/** What a restart at this moment would find. */
const stored = () => ({ ...openFollows().state, ...openSettings().settings })

beforeEach(() => {
  directory = temporaryFolder()
  heard = 0
  recorded = 0
  permission = Promise.resolve('allowed')
  model = new OnboardingModel({
    follows: openFollows(),
    settings: openSettings(),
    now: () => kickOff,
    readPermission: () => permission,
    recorder: {
      recordFollowsSelected: () => {
        recorded += 1
      },
    },
  })
  model.onChange(() => {
    heard += 1
  })
})

const northgate = side('fb:tm:1', 'Northgate')
const giants = side('nb:tm:1', 'Giants')
const league: CompetitionSummary = {
  id: 'fb:lg:1',
  sport: 'football',
  name: 'First League',
  type: 'league',
  capabilities: { live: true, events: true, standings: true, bracket: false, lineups: true, clips: false },
}

it('writes every choice of a run at once', () => {
  model.present()
  model.next()
  model.toggleFavourite('basketball')
  model.toggleFavourite('football')
  expect(stored().favouriteSports).toEqual(['basketball', 'football'])

  model.next()
  model.toggleTeam(giants, 'basketball')
  model.toggleTeam(northgate, 'football')
  model.toggleCompetition(league)
  // It has no clubs that would bring its alerts.
  model.toggleCompetition({ ...league, id: 'fo:lg:1', sport: 'formula-1' })
  // The new follows take the alert defaults of their sport, and toMatchObject passes over
  // properties that aren't named here.
  expect(stored()).toMatchObject({
    teams: [{ id: giants.id, alertKinds: new Set(['start', 'final']) }, { id: northgate.id }],
    competitions: [{ id: league.id }, { id: 'fo:lg:1', level: 'bigMoments', alertsForAllMatches: true }],
  })
  // Because of that leniency, the absence of a level needs a check of its own.
  expect(stored().competitions[0]).not.toHaveProperty('level')

  model.next()
  model.setTimeZone('Asia/Tokyo')
  expect(stored().timeZoneId).toBe('Asia/Tokyo')
  // The write drops undefined values, so the key itself leaves the file and isn't kept as null.
  model.setTimeZone(undefined)
  expect(stored()).not.toHaveProperty('timeZoneId')

  model.next()
  // A new default also reaches follows made earlier: the basketball team goes from two alert kinds
  // to four, and the competition without clubs from bigMoments to everyMoment.
  model.setDefaultLevel('everyMoment')
  model.setLevel('silent', northgate.id)
  expect(stored()).toMatchObject({
    defaultAlertLevel: 'everyMoment',
    teams: [{ alertKinds: new Set(['start', 'periodEnd', 'leadChange', 'final']) }, { level: 'silent' }],
    competitions: [{ alertsForAllMatches: false }, { level: 'everyMoment' }],
  })
  model.setLevel(undefined, northgate.id)
  expect(stored().teams[1]).not.toHaveProperty('level')

  // The run stands on 'calm' here. Moving on to 'alerts' is what writes the flag, with no choice
  // by the user.
  expect(stored().usageNoticeSeen).toBe(false)
  model.next()
  expect(stored().usageNoticeSeen).toBe(true)
  model.setDefaultReminder(ReminderLead.oneHour)
  model.setScores('justRemindMe')
  model.setShareUsageData(false)
  expect(stored()).toMatchObject({
    defaultReminderRule: ReminderRule.make([ReminderLead.oneHour], true),
    spoilerMode: true,
    shareUsageData: false,
  })

  // Reaching the last step doesn't complete the run; finish() writes the time, which the fixed
  // clock makes kickOff.
  expect(stored()).not.toHaveProperty('onboardingCompletedAt')
  model.finish()
  expect(stored().onboardingCompletedAt).toBe(kickOff)
})

describe('a run', () => {
  const at = () => [model.isActive, model.step, model.movedForward]

  it('goes forward and back between its ends', () => {
    model.present()
    model.back()
    // Going back from 'welcome' returns before anything changes, so the single event is
    // present()'s and movedForward stays true.
    expect([at(), heard]).toEqual([[true, 'welcome', true], 1])
    // The names are labels for the six calls and are not passed on. Five calls move, which makes 1
    // + 5 = 6 events, and the sixth finds no step after 'alerts'. Leaving 'follow' gives the one
    // report.
    for (const _ of ['sports', 'follow', 'week', 'calm', 'alerts', 'no further']) model.next()
    expect([at(), heard, recorded]).toEqual([[true, 'alerts', true], 6, 1])
    model.back()
    expect(at()).toEqual([true, 'calm', false])
  })

  it('ends once', () => {
    model.finish()
    // Without an active run, finish() neither writes nor reports.
    expect([heard, recorded]).toEqual([0, 0])
    model.present()
    model.finish()
    model.finish()
    expect([model.isActive, heard, recorded]).toEqual([false, 2, 1])
  })

  it('knows the teams that were followed in it', () => {
    const run = () => [...model.runTeamIds]
    model.toggleTeam(northgate, 'football')
    model.present()
    // Northgate was followed before present() noted the earlier teams, so it is stored but not
    // counted to the run.
    expect([run(), stored().teams.length]).toEqual([[], 1])
    model.toggleTeam(giants, 'basketball')
    expect(run()).toEqual([giants.id])
    model.toggleTeam(northgate, 'football')
    expect([run(), stored().teams.length]).toEqual([[giants.id], 1])
    // Unfollowing also took Northgate off the earlier teams, so following it again counts as a
    // choice of this run.
    model.toggleTeam(northgate, 'football')
    model.toggleTeam(giants, 'basketball')
    expect(run()).toEqual([northgate.id])
    expect(model.runTeams.map(({ name }) => name)).toEqual(['Northgate'])
  })

  it('keeps the permission that it last read', async () => {
    expect(model.permission).toBe('notDetermined')
    await model.refreshPermission()
    permission = Promise.reject(new Error('no answer'))
    await expect(model.refreshPermission()).rejects.toThrow('no answer')
    // The rejection leaves refreshPermission() before it assigns or emits, so the first answer and
    // its one event remain.
    expect([model.permission, heard]).toEqual(['allowed', 1])
  })
})
