import { compareTuples } from '../base/compareTuples'
import { adding, earliest } from '../base/instants'
import { lookUp } from '../base/lookUp'
import { DeliveredLog } from '../model/DeliveredLog'
import { EffectiveStart } from '../model/EffectiveStart'
import { Event } from '../model/Event'
import { ReminderLead } from '../model/ReminderLead'
import type { Sport } from '../model/Sport'
import { QuietHours } from '../settings/QuietHours'
import { ReminderKey } from '../snapshot/ReminderKey'
import type { ScheduledReminder } from '../snapshot/ScheduledReminder'
import { MINUTE } from '../time/iso'
import { BundlePlanner, type DesiredReminder, type ReminderRequest, soonestFirst } from './BundlePlanner'
import { planningHorizon } from './planningHorizon'

/** By the request's identifier. */
type Scheduled = Readonly<Record<string, ScheduledReminder>>

/** By match. */
export type Leads = Readonly<Record<string, readonly ReminderLead[]>>

export interface PlanningContext {
  now: number
  mutedEventIds: ReadonlySet<string>
  mutedSports: ReadonlySet<Sport>
  quietHours: QuietHours
  allowAtStartInQuietHours: boolean
  timeZone: string
  /** The matches that the person will watch later. */
  catchUp: ReadonlySet<string>
}

export interface ReminderPlan {
  /** Soonest first. */
  schedule: ReminderRequest[]
  /** Identifiers, in order. */
  remove: string[]
}

/** Which reminders should be pending, and what that changes. */
export const ReminderPlanner = {
  horizon: planningHorizon,
  /** Requests that the notifier holds at once, reminders, reward alerts and digests together. */
  maxPending: 60,

  /** Soonest first. */
  desired(
    matches: readonly Event[],
    leads: Leads,
    delivered: DeliveredLog,
    context: PlanningContext,
    scheduled: Scheduled = {},
  ): DesiredReminder[] {
    const { now } = context
    const desired = matches
      .filter((match) => isPlanned(match, context))
      .flatMap((match) => remindersOf(match, leads))
      .map((reminder) => {
        const { key, fireDate, estimated } = reminder
        const held = estimated && fireDate <= now ? heldFireDate(key, fireDate, scheduled, now) : undefined
        return { ...reminder, fireDate: held ?? fireDate }
      })
    return desired
      .filter(
        ({ key, fireDate }) =>
          fireDate > now && !wasReminded(key, delivered) && !isQuiet(key.lead, fireDate, context),
      )
      .sort((a, b) => compareTuples(order(a), order(b)))
  },

  /**
   * Of reminders that came due and were not shown, the latest of each match that is still ahead. Quiet hours keep
   * them back for good, as they do any other.
   */
  late(
    missed: readonly ReminderKey[],
    matches: readonly Event[],
    leads: Leads,
    delivered: DeliveredLog,
    context: PlanningContext,
  ): DesiredReminder[] {
    const { now, quietHours, timeZone } = context
    if (missed.length === 0 || QuietHours.contains(quietHours, now, timeZone)) return []
    const isMissed = (key: ReminderKey) => missed.some((each) => ReminderKey.equals(each, key))
    return matches
      .filter((match) => isPlanned(match, context) && EffectiveStart.of(match) > now)
      .flatMap((match) => {
        const latest = remindersOf(match, leads)
          .filter(({ key, fireDate }) => fireDate <= now && (isMissed(key) || wasReminded(key, delivered)))
          .sort((a, b) => b.fireDate - a.fireDate)[0]
        return latest && !wasReminded(latest.key, delivered) ? [latest] : []
      })
  },

  /** `resendAll` sends the unchanged requests again too. */
  plan(
    desired: readonly DesiredReminder[],
    scheduled: Scheduled,
    now: number,
    resendAll: boolean,
  ): ReminderPlan {
    const pending = requestsWhere(scheduled, ({ fireDate }) => fireDate > now)
    const wanted = BundlePlanner.requests(desired).slice(0, ReminderPlanner.maxPending)
    const identifiers = new Set(wanted.map(({ identifier }) => identifier))
    return {
      schedule: wanted
        .flatMap((request) => toSend(request, lookUp(pending, request.identifier), resendAll) ?? [])
        .sort(soonestFirst),
      remove: Object.keys(pending)
        .filter((identifier) => !identifiers.has(identifier))
        .sort(),
    }
  },

  /** The requests whose time has come. */
  fired: (scheduled: Scheduled, now: number): Record<string, ScheduledReminder> =>
    requestsWhere(scheduled, ({ fireDate }) => fireDate <= now),
}

/** The match's reminders as its leads have them, whatever became of each. */
function remindersOf(match: Event, leads: Leads): DesiredReminder[] {
  const startTime = EffectiveStart.of(match)
  return (lookUp(leads, match.id) ?? []).map((lead) => ({
    key: { eventId: match.id, lead },
    fireDate: startTime - lead.minutes * MINUTE,
    startTime,
    estimated: startTime !== match.startTime,
  }))
}

function isPlanned(match: Event, { now, mutedEventIds, mutedSports, catchUp }: PlanningContext): boolean {
  return (
    match.status.phase === 'scheduled' &&
    Event.hasConfirmedStartTime(match) &&
    EffectiveStart.of(match) <= adding(now, planningHorizon) &&
    !mutedEventIds.has(match.id) &&
    !mutedSports.has(match.sport) &&
    !catchUp.has(match.id)
  )
}

/** An estimate that moves a little earlier must not take away a reminder that is about to fire. */
function heldFireDate(key: ReminderKey, next: number, scheduled: Scheduled, now: number): number | undefined {
  const held = earliest(
    ...Object.values(scheduled)
      .filter(({ fireDate, members }) => fireDate > now && members.some((m) => ReminderKey.equals(m, key)))
      .map(({ fireDate }) => fireDate),
  )
  return held === undefined || EffectiveStart.shouldMove(held, next) ? undefined : held
}

function wasReminded(key: ReminderKey, delivered: DeliveredLog): boolean {
  // Earlier versions had one reminder, a quarter of an hour ahead.
  const hadEarlierNotice =
    ReminderLead.equals(key.lead, ReminderLead.fifteenMinutes) &&
    DeliveredLog.contains(delivered, `soon:${key.eventId}`)
  return hadEarlierNotice || DeliveredLog.contains(delivered, ReminderKey.identifier(key))
}

function isQuiet(lead: ReminderLead, fireDate: number, context: PlanningContext): boolean {
  if (lead.minutes === 0 && context.allowAtStartInQuietHours) return false
  return QuietHours.contains(context.quietHours, fireDate, context.timeZone)
}

function order({ key, fireDate }: DesiredReminder) {
  return [fireDate, key.eventId, key.lead.minutes]
}

/** The request as it has to be sent, or nothing while the pending one will do. */
function toSend(
  request: ReminderRequest,
  pending: ScheduledReminder | undefined,
  resendAll: boolean,
): ReminderRequest | undefined {
  const { members, fireDate } = request
  const isSame =
    pending?.members.length === members.length &&
    pending.members.every((key, i) => ReminderKey.equals(key, members[i]!.key))
  if (!pending || !isSame) return request
  const isSteady =
    members.some(({ estimated }) => estimated) && !EffectiveStart.shouldMove(pending.fireDate, fireDate)
  if (isSteady) return resendAll ? { ...request, fireDate: pending.fireDate } : undefined
  return resendAll || fireDate !== pending.fireDate ? request : undefined
}

function requestsWhere(
  scheduled: Scheduled,
  fits: (request: ScheduledReminder) => boolean,
): Record<string, ScheduledReminder> {
  return Object.fromEntries(Object.entries(scheduled).filter(([, request]) => fits(request)))
}
