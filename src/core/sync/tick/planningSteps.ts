/*
 * Brings reminders, alarms, shortcuts, match-night guidance, rewards and digests into line with
 * the tick's matches, and keeps catch-up copies and schedule moments current. The steps share
 * results through tick and next, so their order counts: planReminders sets tick.fired for
 * runShortcuts and recordReminders, and runShortcuts fills next.shortcutRuns before
 * guideMatchNight gets it. A live answer is optional here; without one the steps work from the
 * stored copies alone.
 */
import { AlertContext } from '../../alerts/AlertContext'
import { MatchNightPlan } from '../../matchNight/MatchNightPlan'
import { ShortcutPlan, ShortcutRun } from '../../matchNight/ShortcutPlan'
import type { Event } from '../../model/Event'
import type { RewardCampaign } from '../../model/RewardCampaign'
import { MomentLedger } from '../../moments/MomentLedger'
import { ScheduleMoments } from '../../moments/ScheduleMoments'
import { ReminderRuleResolver } from '../../reminders/ReminderRuleResolver'
import { AppSettings } from '../../settings/AppSettings'
import { settingsTimeZone } from '../../settings/settingsTimeZone'
import { CatchUp } from '../../shield/CatchUp'
import type { AppState } from '../../snapshot/AppState'
import type { SyncParts } from '../SyncParts'
import { matchSound } from './matchSound'
import { eligibility } from './momentRules'
import type { Tick, TickStep } from './Tick'

// What a tick plans over the stored copies, whether or not the live read brought new ones.

export const findScheduleMoments: TickStep = ({ matches, next, now, settings, scheduled }, parts) => {
  const { follows, state } = parts
  const followed = parts.matches.followed(matches)
  for (const moment of ScheduleMoments.due(followed, next.moments, state.registry, now)) {
    // A due moment must belong to a match in next.baseline, as eligibility judges it by that copy.
    const match = next.baseline[moment.eventId]!
    if (!MomentLedger.accept(next.moments, moment)) continue
    const reasons = eligibility(moment, match, follows, next.playerStatus, settings)
    // Kept apart from detected because presentMoments still hands scheduled moments over one by
    // one after an absence, while detected ones are merely counted then.
    scheduled.push({ moment, reasons })
  }
}

export const keepCatchUpCopies: TickStep = ({ matches, answer, next, now, settings }, { follows }) => {
  const { shield } = settings
  // What was played long ago is let go as soon as it has come.
  const letGo = answer?.returned.filter(({ id }) => !Object.hasOwn(next.baseline, id)) ?? []
  // takeAnswer has already run, so a returned match that is missing from the baseline was not kept
  // there. With a and b returned and just a in the baseline, letGo holds b, which can then still
  // be listed from the answer's own copy.
  const entries = CatchUp.list([...matches, ...letGo], shield, now, follows.state)
  next.catchUpCopies = CatchUp.prune(CatchUp.copies(next.catchUpCopies, entries), shield, now)
}

export const planReminders: TickStep = (tick, { reminders, follows, now, state, clockStyle }) => {
  const { matches, settings, next } = tick
  const { registry } = state
  const { playerStatus } = next
  const clock = clockStyle()
  // now is the parts' clock here and gives the time of this call, unlike tick.now, which tickIn
  // takes before its requests go out.
  tick.fired = reminders.sync(matches, follows.active, settings, now(), playerStatus, registry, clock, next)
}

export const ringAlarms: TickStep = ({ matches }, { alarms, now }) => alarms?.sync(matches, now())

export const runShortcuts: TickStep = (tick, parts) => {
  const { shortcuts, snapshot, state, clockStyle, systemTimeZone } = parts
  if (!shortcuts) return
  const { answer, matches, fired, context, settings, now, next } = tick
  const runs = ShortcutPlan.runs({
    events: matches,
    // Until this tick is saved, the store holds the copies from before the answer.
    previous: answer ? snapshot.state.baseline : {},
    fired,
    rules: (match) => shortcutOf(match, tick, parts),
    done: next.shortcutRuns,
    away: AlertContext.isAway(context) || AlertContext.isFirstTick(context),
    now,
    registry: state.registry,
    timeZone: settingsTimeZone(settings, systemTimeZone),
    clock: clockStyle(),
  })
  // All of them are on record before the first one starts.
  for (const run of runs) next.shortcutRuns.add(ShortcutRun.key(run))
  for (const run of runs) shortcuts.run(run)
}

/**
 * Undefined stands for no shortcut: muted and catch-up matches are turned away before the rules
 * are resolved.
 */
function shortcutOf(match: Event, { context, settings, next }: Tick, { follows, reminders }: SyncParts) {
  if (AlertContext.isMuted(context, match) || AlertContext.isCatchUp(context, match)) return undefined
  return ReminderRuleResolver.shortcut(
    match,
    follows.active,
    reminders.policy(settings),
    next.playerStatus,
    MatchNightPlan.coveredByDefault(settings.matchNight, match),
  )
}

export const guideMatchNight: TickStep = ({ matches, next }, { matchNight, now }) =>
  matchNight?.sync(matches, now(), next.shortcutRuns)

export const planRewards: TickStep = ({ matches, settings, next }, { rewards, follows, state, now }) => {
  // Before the first read an empty list would take back every pending request.
  if (settings.rewardAlerts && !state.rewardsLoaded) return
  // With rewardAlerts off this is reached even before any rewards are loaded, so sync still gets
  // to see that setting.
  const names = rewardCompetitionNames(state, follows, matches)
  rewards.sync(state.rewards, follows.active, matches, settings, now(), names, next)
}

/** The names of the campaigns' competitions; a notice leaves out one that nobody knows. */
export function rewardCompetitionNames(
  state: Pick<AppState, 'rewards' | 'servedSports' | 'catalogEntry'>,
  follows: SyncParts['follows'],
  matches: readonly Event[],
): Record<string, string> {
  // Tries the followed competitions, then the catalogue for the served sports, then the matches at
  // hand. find(Boolean) passes over sports without a name for the id: undefined followed by 'Cup'
  // gives 'Cup', and if no sport has one, the search moves on to the matches.
  const nameOf = ({ competitionId: id }: RewardCampaign) =>
    follows.competitions.find((followed) => followed.id === id)?.name ??
    state.servedSports.map((sport) => state.catalogEntry(id, sport)?.name).find(Boolean) ??
    matches.find(({ competitionId }) => competitionId === id)?.competitionName ??
    ''
  return Object.fromEntries(state.rewards.map((campaign) => [campaign.competitionId, nameOf(campaign)]))
}

export const planDigests: TickStep = ({ matches, settings, next, answer, context }, parts) => {
  const { digests, follows, state } = parts
  const { registry, catalog: catalogue } = state
  const now = parts.now()
  const muted = AppSettings.mutedSports(settings, now)
  const heard = parts.matches.followed(matches).filter(({ sport }) => !muted.has(sport))
  const soundOf = matchSound(parts, settings)
  // Undefined without an answer; with one, it is the context's lastTickAt and not the time of this
  // tick.
  const lastAnswerAt = answer && context.lastTickAt
  digests.sync(
    {
      matches: heard,
      follows: follows.active,
      settings,
      now,
      registry,
      catalogue,
      soundOf,
      lastAnswerAt,
    },
    next,
  )
}

export const recordReminders: TickStep = ({ fired, sightings, next }, { metrics }) => {
  metrics?.recordFired(fired)
  // After an answer, the sightings stem from the baseline before it, whereas next.baseline has
  // taken in the answer's copies by now.
  metrics?.resolveStarts(sightings, next.baseline)
}
