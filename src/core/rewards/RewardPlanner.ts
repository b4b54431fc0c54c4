import { compareTuples } from '../base/compareTuples'
import { adding } from '../base/instants'
import { lookUp } from '../base/lookUp'
import { FollowsState } from '../follows/FollowsState'
import { DeliveredLog } from '../model/DeliveredLog'
import { EntityID } from '../model/EntityID'
import { Event } from '../model/Event'
import { RewardCampaign } from '../model/RewardCampaign'
import type { Sport } from '../model/Sport'
import { ReminderPlanner } from '../reminders/ReminderPlanner'
import { QuietHours } from '../settings/QuietHours'
import { QuietHoursShift } from '../settings/QuietHoursShift'
import { ScheduledReward } from '../snapshot/ScheduledReward'

interface PlannedReward {
  identifier: string
  campaign: RewardCampaign
  request: ScheduledReward
}

export interface RewardPlan {
  /** What the notifier has to be sent, soonest first. */
  schedule: PlannedReward[]
  deliverNow: RewardCampaign[]
  /** Identifiers, in order. */
  remove: string[]
  /** Everything that is then pending, by identifier. */
  scheduled: Record<string, ScheduledReward>
}

interface Context {
  now: number
  quietHours: QuietHours
  timeZone: string
  /** How many requests reminders leave room for. */
  slots: number
  /** Sends the unchanged requests again too. */
  resendAll: boolean
}

/** Seconds. A campaign that opens this soon is announced at once. */
const deliverNowWindow = 60

/** Which viewing rewards concern the person, and when each is announced: once, as its window opens. */
export const RewardPlanner = {
  identifier: (campaignId: string): string => `reward:${campaignId}`,

  /** The campaigns of followed competitions, and those that cover a match of a followed side. */
  qualifying(
    campaigns: readonly RewardCampaign[],
    follows: FollowsState,
    matches: readonly Event[],
    now: number,
    mutedSports: ReadonlySet<Sport>,
  ): RewardCampaign[] {
    const competitions = FollowsState.competitionIds(follows)
    const sides = FollowsState.participantIds(follows)
    const followed = matches.filter((match) => Event.isOf(match, sides))
    return campaigns
      .filter((campaign) => {
        const sport = EntityID.sport(campaign.competitionId)
        if (campaign.endsAt <= now || (sport && mutedSports.has(sport))) return false
        return (
          competitions.has(campaign.competitionId) ||
          followed.some((match) => RewardCampaign.covers(campaign, match))
        )
      })
      .sort((a, b) => compareTuples([a.startsAt, a.id], [b.startsAt, b.id]))
  },

  fireDate: ({ startsAt }: RewardCampaign, now: number, quietHours: QuietHours, timeZone: string): number =>
    QuietHoursShift.end(quietHours, Math.max(startsAt, now), timeZone),

  plan(
    campaigns: readonly RewardCampaign[],
    pending: Readonly<Record<string, ScheduledReward>>,
    delivered: DeliveredLog,
    { now, quietHours, timeZone, slots, resendAll }: Context,
  ): RewardPlan {
    const isQuiet = QuietHours.contains(quietHours, now, timeZone)
    const deliverNow: RewardCampaign[] = []
    const wanted: PlannedReward[] = []
    const isUnchanged = ({ identifier, request }: PlannedReward) => {
      const held = lookUp(pending, identifier)
      return held !== undefined && ScheduledReward.equals(held, request)
    }
    for (const campaign of campaigns) {
      const identifier = RewardPlanner.identifier(campaign.id)
      const fireDate = RewardPlanner.fireDate(campaign, now, quietHours, timeZone)
      if (DeliveredLog.contains(delivered, identifier) || fireDate >= campaign.endsAt) continue
      const planned = { identifier, campaign, request: { campaignId: campaign.id, fireDate } }
      if (isUnchanged(planned)) wanted.push(planned)
      else if (!isQuiet && fireDate <= adding(now, deliverNowWindow)) deliverNow.push(campaign)
      else if (fireDate <= adding(now, ReminderPlanner.horizon)) wanted.push(planned)
    }
    // A request that is pending keeps its place before a new one.
    const place = ({ identifier }: PlannedReward) => (Object.hasOwn(pending, identifier) ? 0 : 1)
    const kept = wanted
      .sort((a, b) => compareTuples([place(a), ...order(a)], [place(b), ...order(b)]))
      .slice(0, slots)
    const scheduled = Object.fromEntries(kept.map(({ identifier, request }) => [identifier, request]))
    return {
      schedule: kept
        .filter((planned) => resendAll || !isUnchanged(planned))
        .sort((a, b) => compareTuples(order(a), order(b))),
      deliverNow,
      remove: Object.keys(pending)
        .filter((identifier) => !Object.hasOwn(scheduled, identifier))
        .sort(),
      scheduled,
    }
  },
}

function order({ request }: PlannedReward) {
  return [request.fireDate, request.campaignId]
}
