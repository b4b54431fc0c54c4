/*
 * Keeps the notifier in step with the reward campaigns that concern the person. A sync first
 * settles the requests that have come due, then has RewardPlanner compare the campaigns with the
 * snapshot, and carries out the plan: removals, immediate alerts, scheduled ones. The snapshot
 * holds what is pending and what was announced, while the scheduler itself remembers what it
 * handed over. So noteMissed has to come before the sync that finds those requests due, or they
 * count as shown.
 */
import { ComposedAlert } from '../alerts/ComposedAlert'
import { lookUp } from '../base/lookUp'
import type { Notifier } from '../desktop/Notifier'
import type { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowedTeam } from '../follows/FollowedTeam'
import type { FollowsState } from '../follows/FollowsState'
import { DeliveredLog } from '../model/DeliveredLog'
import { EntityID } from '../model/EntityID'
import type { Event } from '../model/Event'
import { RewardCampaign } from '../model/RewardCampaign'
import { ReminderPlanner } from '../reminders/ReminderPlanner'
import { AppSettings } from '../settings/AppSettings'
import { settingsTimeZone } from '../settings/settingsTimeZone'
import type { SnapshotState } from '../snapshot/SnapshotState'
import { RewardCopy } from './RewardCopy'
import { RewardPlanner } from './RewardPlanner'

interface Deps {
  readonly notifier: Notifier
  /** For settings that name no zone. */
  readonly systemTimeZone?: () => string
}

/** Announces each viewing-reward campaign that concerns the person once. */
export class RewardScheduler {
  private resendRequested = false
  /** The requests that this run of the program handed to the notifier, less those that it missed. */
  private readonly held = new Set<string>()

  constructor(private readonly deps: Deps) {}

  /** After this, the next sync sends every pending request again. */
  resendOnNextSync(): void {
    this.resendRequested = true
  }

  /** These requests came due and were never shown. Identifiers of others don't matter. */
  noteMissed(identifiers: readonly string[]): void {
    for (const identifier of identifiers) this.held.delete(identifier)
  }

  /** Changes the snapshot in place. `competitionNames` are by competition. */
  sync(
    campaigns: readonly RewardCampaign[],
    follows: FollowsState,
    matches: readonly Event[],
    settings: AppSettings,
    now: number,
    competitionNames: Readonly<Record<string, string>>,
    state: SnapshotState,
  ): void {
    const { notifier, systemTimeZone = () => 'UTC' } = this.deps
    // Comes before planning: a request that has fired but isn't in the log yet would be planned
    // and announced again.
    this.recordFired(state, now)
    const mutedSports = AppSettings.mutedSports(settings, now)
    // With reward alerts off the list is empty, and the plan then removes every pending request.
    const qualifying = settings.rewardAlerts
      ? RewardPlanner.qualifying(campaigns, withoutSilent(follows, settings), matches, now, mutedSports)
      : []
    // Reminders have first claim on the notifier's places. With more of them than maxPending the
    // difference is negative, and a slice(0, -1) in the planner would keep all but the last
    // request, hence the floor of 0.
    const plan = RewardPlanner.plan(qualifying, state.scheduledRewards, state.delivered, {
      now,
      quietHours: settings.quietHours,
      timeZone: settingsTimeZone(settings, systemTimeZone),
      slots: Math.max(0, ReminderPlanner.maxPending - Object.keys(state.scheduledReminders).length),
      resendAll: this.resendRequested,
    })
    const alert = (campaign: RewardCampaign) => rewardAlert(campaign, competitionNames, settings)

    // Includes a campaign that is delivered now but was still pending, which would otherwise be
    // announced twice.
    if (plan.remove.length > 0) notifier.removePending(plan.remove)
    for (const campaign of plan.deliverNow) {
      notifier.deliver(alert(campaign))
      DeliveredLog.insert(state.delivered, RewardPlanner.identifier(campaign.id))
    }
    for (const { identifier, campaign, request } of plan.schedule) {
      this.held.add(identifier)
      notifier.schedule(alert(campaign), request.fireDate)
    }
    state.scheduledRewards = plan.scheduled
    // Cleared last, so a sync that throws on the way leaves the request to resend standing.
    this.resendRequested = false
  }

  /** One that nobody was shown leaves no trace, so it is planned anew: at once, while its window is open. */
  private recordFired({ scheduledRewards, delivered }: SnapshotState, now: number): void {
    for (const [identifier, { fireDate }] of Object.entries(scheduledRewards)) {
      if (fireDate > now) continue
      // Set.delete tells whether the identifier was there, so one call both asks and forgets. A
      // request that isn't held leaves the snapshot without an entry in the log.
      if (this.held.delete(identifier)) DeliveredLog.insert(delivered, identifier)
      delete scheduledRewards[identifier]
    }
  }
}

function withoutSilent(follows: FollowsState, settings: AppSettings): FollowsState {
  const book = AppSettings.alertLevelBook(settings)
  // Teams and players are judged by the level that results from the settings, competitions by the
  // level they carry themselves.
  const isHeard = (follow: FollowedTeam | FollowedPlayer) =>
    FollowedTeam.effectiveLevel(follow, book) !== 'silent'
  return {
    ...follows,
    teams: follows.teams.filter(isHeard),
    players: follows.players.filter(isHeard),
    competitions: follows.competitions.filter(({ level }) => level !== 'silent'),
  }
}

function rewardAlert(
  campaign: RewardCampaign,
  competitionNames: Readonly<Record<string, string>>,
  { sportSounds }: AppSettings,
): ComposedAlert {
  const sport = EntityID.sport(campaign.competitionId)
  return ComposedAlert.make({
    ...RewardCopy.notification(campaign, lookUp(competitionNames, campaign.competitionId) ?? ''),
    identifier: RewardPlanner.identifier(campaign.id),
    timeSensitive: false,
    category: 'REWARD',
    detailsURL: RewardCampaign.sourceURL(campaign),
    sound: sport && sportSounds[sport],
  })
}
