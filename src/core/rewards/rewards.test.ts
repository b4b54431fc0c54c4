/*
 * Checks the wording of reward campaigns and runs the scheduler and its planner against a
 * recording notifier. Every test starts with a fresh notifier, scheduler, snapshot and settings,
 * and then calls the sync helper several times, so the calls within a test build on each other.
 * The results read as identifiers delivered by that call, followed by whatever is pending with its
 * minutes to go.
 */
import { beforeEach, expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { RecordingNotifier } from '../../testing/RecordingNotifier'
import { FollowedCompetition } from '../follows/FollowedCompetition'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowsState } from '../follows/FollowsState'
import type { RewardCampaign } from '../model/RewardCampaign'
import { AppSettings } from '../settings/AppSettings'
import { SnapshotState } from '../snapshot/SnapshotState'
import { DAY, MINUTE, SECOND } from '../time/iso'
import { RewardCopy } from './RewardCopy'
import { RewardScheduler } from './RewardScheduler'

/**
 * The quiet hours test relies on this being 15:00 in UTC, the zone the scheduler falls back on
 * here.
 */
const now = kickOff
const follows = FollowsState.make({
  competitions: [FollowedCompetition.make({ id: 'es:lg:1', name: 'Major', sport: 'esports' })],
})

/**
 * Opens the given milliseconds after now, or before it when negative, and stays open for a day
 * unless the changes say otherwise.
 */
const campaign = (id: string, opensIn: number, changes: Partial<RewardCampaign> = {}): RewardCampaign => ({
  id,
  competitionId: 'es:lg:1',
  title: 'Major drops',
  platform: 'twitch',
  sourceUrl: 'https://drops.example/major',
  startsAt: now + opensIn,
  endsAt: now + opensIn + DAY,
  summary: '',
  ...changes,
})

let notifier: RecordingNotifier
let scheduler: RewardScheduler
let state: SnapshotState
let settings: AppSettings

beforeEach(() => {
  notifier = new RecordingNotifier()
  scheduler = new RewardScheduler({ notifier })
  state = SnapshotState.make()
  settings = AppSettings.make()
})

/** What is delivered at once, and what is then pending with the minutes until it fires. */
function sync(campaigns: RewardCampaign[], at = now, who = follows, matches = [match('esports')]) {
  // The notifier keeps everything it ever delivered, so what was there before the call is cut off.
  // Pending requests are listed in full.
  const before = notifier.delivered.length
  scheduler.sync(campaigns, who, matches, settings, at, { 'es:lg:1': 'Major' }, state)
  const delivered = notifier.delivered.slice(before).map(({ identifier }) => identifier)
  const pending = [...notifier.pending].map(([id, { fireDate }]) => `${id} ${(fireDate - at) / MINUTE}`)
  return [...delivered, ...pending]
}

it('words a campaign by what is known of it', () => {
  const full = { linking: 'link your account', watchMinutes: 90, regions: ['DE', 'FR', 'GB'] }
  expect(RewardCopy.notification(campaign('a', 0, full), 'Major')).toEqual({
    title: 'Rewards open: Major drops',
    body: 'Twitch · link your account · watch 90 min · Major · DE, FR and GB only',
  })
  // The platform "other" and an empty competition name both drop out of the body.
  expect(RewardCopy.notification(campaign('a', 0, { platform: 'other', regions: ['DE'] }), '').body).toBe(
    'DE only',
  )
  // Midnight of 20 October less one second falls on the 19th, the last day named.
  const untilMidnight = campaign('a', 0, { platform: 'other', endsAt: Date.UTC(2026, 9, 20) })
  expect(RewardCopy.rowLine(untilMidnight, 'UTC')).toBe('Major drops · until Mon 19 Oct · the stream page')
})

it('announces each campaign once, as its window opens', () => {
  const opened = campaign('open', -60 * MINUTE)
  // The first opened an hour ago and is due now; the second opens in 30 seconds, within the
  // planner's 60, and goes out at once too. The third, 61 minutes off, becomes a request.
  expect(sync([opened, campaign('soon', 30 * SECOND), campaign('later', 61 * MINUTE)])).toEqual([
    'reward:open',
    'reward:soon',
    'reward:later 61',
  ])
  expect(notifier.delivered[0]).toEqual({
    identifier: 'reward:open',
    title: 'Rewards open: Major drops',
    body: 'Twitch · Major',
    timeSensitive: false,
    category: 'REWARD',
    detailsURL: 'https://drops.example/major',
  })
  // The one that is about to fire is left to the notifier.
  const later = campaign('later', 61 * MINUTE)
  // Within the 60 seconds as well, but its request is unchanged, and the planner asks that first.
  // Otherwise it would be delivered here as well as by the notifier.
  expect(sync([opened, later], later.startsAt - 30 * SECOND)).toEqual(['reward:later 0.5'])
  notifier.fireDue(later.startsAt)
  // The request is due and held, so it enters the delivered log and isn't planned again.
  expect(sync([opened, later], later.startsAt)).toEqual([])
  // Eight days ahead is past the planner's horizon, so no request is made yet.
  expect(sync([campaign('far', 8 * DAY)])).toEqual([])
})

it('concerns followed competitions and the matches of followed sides', () => {
  const player = FollowedPlayer.make({
    id: 'es:pl:1',
    name: 'Ace',
    sport: 'esports',
    teamIds: ['es:tm:2'],
    teamNames: [],
    alertKinds: new Set(),
  })
  const ofPlayer = FollowsState.make({ players: [player] })
  const campaigns = [campaign('a', -MINUTE)]
  // The campaign ends a minute before this match starts: it opened at now - 1 min and lasts a day.
  // So it doesn't cover the match.
  expect(sync(campaigns, now, ofPlayer, [match('esports', 'scheduled', { startTime: now + DAY })])).toEqual(
    [],
  )
  expect(sync(campaigns, now, FollowsState.make())).toEqual([])
  const silent = FollowsState.make({
    players: [{ ...player, level: 'silent' }],
    competitions: [{ ...follows.competitions[0]!, level: 'silent' }],
  })
  expect(sync(campaigns, now, silent)).toEqual([])
  // The positive case stands last, because after it the campaign is in the delivered log and any
  // further sync would come back empty for that reason alone.
  expect(sync(campaigns, now, ofPlayer)).toEqual(['reward:a'])
})

it('lets go of what is muted, switched off or without room', () => {
  const later = campaign('later', 60 * MINUTE)
  expect(sync([later])).toHaveLength(1)
  settings = { ...settings, mutedSports: new Set(['esports']) }
  // A muted sport takes the request from both the notifier and the snapshot, but puts nothing in
  // the log, so it can come back below.
  expect([sync([later]), state.scheduledRewards]).toEqual([[], {}])
  settings = AppSettings.make()
  expect(sync([later])).toHaveLength(1)
  settings = { ...settings, rewardAlerts: false }
  expect(sync([later])).toEqual([])

  settings = AppSettings.make()
  // Fills the snapshot with this many pending reminders, which take places away from rewards.
  const hold = (reminders: number) => {
    const request = { fireDate: now + DAY, members: [] }
    state.scheduledReminders = Object.fromEntries(Array.from({ length: reminders }, (_, i) => [i, request]))
  }
  const [a, b, c] = [campaign('a', 10 * MINUTE), campaign('b', 20 * MINUTE), campaign('c', 30 * MINUTE)]
  // 58 reminders leave two places of 60. Campaign a would fire first, yet b and c are already
  // pending and keep theirs.
  hold(58)
  expect(sync([b, c])).toEqual(['reward:b 20', 'reward:c 30'])
  expect(sync([a, b, c])).toEqual(['reward:b 20', 'reward:c 30'])
  hold(60)
  // No place is left, so the pending requests go. An immediate delivery takes no place and still
  // happens.
  expect(sync([a, b, c, campaign('open', 0)])).toEqual(['reward:open'])
})

it('waits for the end of quiet hours, unless the window closes first', () => {
  settings.quietHours = { enabled: true, startMinutes: 14 * 60, endMinutes: 16 * 60 }
  const short = campaign('short', -MINUTE, { endsAt: now + 60 * MINUTE })
  // Quiet hours end in 60 minutes, just when the short campaign closes. A fire date equal to the
  // end is too late, so it is dropped.
  expect(sync([campaign('open', -MINUTE), short])).toEqual(['reward:open 60'])
  notifier.pending.clear()
  // 30 seconds before quiet hours end, the fire date is within the 60 seconds for immediate
  // delivery, but it is still quiet, so it waits as a request.
  expect(sync([campaign('late', -MINUTE)], now + 59.5 * MINUTE)).toEqual(['reward:late 0.5'])
})

it('announces late what nobody was shown, while the window is open', () => {
  const campaigns = [
    campaign('slept', 10 * MINUTE),
    campaign('over', 10 * MINUTE, { endsAt: now + 60 * MINUTE }),
  ]
  sync(campaigns)
  // Emptying the notifier without firing stands for requests that were lost unseen.
  notifier.pending.clear()
  scheduler.noteMissed(['reward:slept', 'reward:over', 'rem:fb:m:1:15'])
  // At 90 minutes one campaign is still open and is announced at once, while the other closed at
  // 60. The reminder's identifier above is unknown to the scheduler and changes nothing.
  expect(sync(campaigns, now + 90 * MINUTE)).toEqual(['reward:slept'])
  expect(sync(campaigns, now + 91 * MINUTE)).toEqual([])
})

it('counts what was missed as missed only once', () => {
  const campaigns = [campaign('slept', 10 * MINUTE)]
  sync(campaigns)
  notifier.pending.clear()
  settings.quietHours = { enabled: true, startMinutes: 14 * 60, endMinutes: 16 * 60 }
  scheduler.noteMissed(['reward:slept'])
  // Planned anew for 16:00, which is 40 minutes after 15:20. Scheduling it holds it again, so the
  // firing below counts as shown.
  expect(sync(campaigns, now + 20 * MINUTE)).toEqual(['reward:slept 40'])
  notifier.fireDue(now + 60 * MINUTE)
  expect(sync(campaigns, now + 60 * MINUTE)).toEqual([])
})

it('sends everything again when asked', () => {
  const campaigns = [campaign('a', 10 * MINUTE), campaign('b', 20 * MINUTE)]
  sync(campaigns)
  notifier.pending.clear()
  // The snapshot still lists both requests unchanged, so an ordinary sync doesn't notice that the
  // notifier lost them.
  expect(sync(campaigns)).toEqual([])
  scheduler.resendOnNextSync()
  expect(sync(campaigns)).toEqual(['reward:a 10', 'reward:b 20'])
})
