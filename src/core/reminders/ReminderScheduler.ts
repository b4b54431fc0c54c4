import { compareTuples } from '../base/compareTuples'
import { adding } from '../base/instants'
import { withoutUndefined } from '../base/values'
import type { Notifier } from '../desktop/Notifier'
import type { FollowsState } from '../follows/FollowsState'
import { DeliveredLog } from '../model/DeliveredLog'
import { EffectiveStart } from '../model/EffectiveStart'
import type { Event } from '../model/Event'
import type { PlayerStatuses } from '../model/PlayerStatus'
import { ReminderLead } from '../model/ReminderLead'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import { AppSettings } from '../settings/AppSettings'
import { settingsTimeZone } from '../settings/settingsTimeZone'
import { LiveQuery } from '../snapshot/LiveQuery'
import { ReminderKey } from '../snapshot/ReminderKey'
import type { SnapshotState } from '../snapshot/SnapshotState'
import type { ClockStyle } from '../time/ClockStyle'
import { MINUTE } from '../time/iso'
import { BundlePlanner, type ReminderRequest } from './BundlePlanner'
import { DueReminders } from './DueReminders'
import type { FiredReminder } from './FiredReminder'
import { type Leads, type PlanningContext, ReminderPlanner } from './ReminderPlanner'
import { ReminderPolicy } from './ReminderPolicy'
import { ReminderRuleResolver } from './ReminderRuleResolver'
import { reminderAlert, type Wording } from './reminderAlert'

interface Deps {
  readonly notifier: Notifier
  readonly region?: () => string | undefined
  /** For settings that name no zone. */
  readonly systemTimeZone?: () => string
  readonly locale?: () => string
}

/** What one sync plans from. */
interface Pass {
  readonly known: ReadonlyMap<string, Event>
  /** The matches that are still to come. */
  readonly ahead: readonly Event[]
  readonly leads: Leads
  readonly context: PlanningContext
  readonly wording: Wording
}

/** Keeps the notifier's pending reminders in step with the person's rules, once a sync tick. */
export class ReminderScheduler {
  readonly due = new DueReminders()
  private resendRequested = false

  constructor(private readonly deps: Deps) {}

  readonly policy = ReminderPolicy.make

  /** A pending request keeps the words it was sent with: after this, the next sync sends every one again. */
  resendOnNextSync(): void {
    this.resendRequested = true
  }

  /** Changes the snapshot in place; gives back the reminders that were shown since the last sync, late ones too. */
  sync(
    matches: readonly Event[],
    follows: FollowsState,
    settings: AppSettings,
    now: number,
    statuses: PlayerStatuses,
    registry: RendererRegistry,
    clock: ClockStyle,
    state: SnapshotState,
  ): FiredReminder[] {
    const { region, systemTimeZone = () => 'UTC', locale } = this.deps
    const known = new Map(matches.map((match) => [match.id, match]))
    notePlanning(state, now)
    this.clearEarlierRequests(state, now)
    const shown = this.due
      .takeShown(state, now)
      .flatMap(([identifier, { fireDate, members }]) => file(state, known, identifier, fireDate, members))

    const policy = this.policy(settings)
    const timeZone = settingsTimeZone(settings, systemTimeZone)
    const ahead = matches.filter(({ status }) => status.phase === 'scheduled')
    const wording: Wording = {
      registry,
      timeZone,
      clock,
      region: region?.(),
      locale: locale?.(),
      timeSensitive: settings.timeSensitive,
      sound: (match: Event) => ReminderRuleResolver.sound(match, follows, policy, settings, statuses),
    }
    const pass: Pass = {
      known,
      ahead,
      leads: ReminderRuleResolver.leads(ahead, follows, policy, statuses),
      context: {
        now,
        mutedEventIds: AppSettings.activeMutes(settings, now),
        mutedSports: AppSettings.mutedSports(settings, now),
        quietHours: settings.quietHours,
        allowAtStartInQuietHours: settings.allowAtStartInQuietHours,
        timeZone,
        catchUp: settings.shield.catchUp,
      },
      wording,
    }
    const late = this.remindLate(pass, state)
    this.plan(pass, state)
    return [...shown, ...late].sort((a, b) => compareTuples(order(a), order(b)))
  }

  /** Shows what came due while the computer slept or the program was closed. */
  private remindLate({ known, ahead, leads, context, wording }: Pass, state: SnapshotState): FiredReminder[] {
    const { now } = context
    // What should have begun may be late.
    const mayBeAhead = (id: string) =>
      ahead.some(
        (match) => match.id === id && (EffectiveStart.of(match) > now || LiveQuery.isWindowOpen(match, now)),
      )
    const missed = this.due.takeMissed(state, now, mayBeAhead).flatMap(([, { members }]) => members)
    const late = ReminderPlanner.late(missed, ahead, leads, state.delivered, context)
    const fired = BundlePlanner.requests(late).flatMap((request) => {
      const { identifier, fireDate, members } = request
      const matches = matchesOf(request, known)
      this.deps.notifier.deliver(reminderAlert(countedFrom(now, request), matches, wording))
      // Showing an alert drops a pending one of the same name, which is then planned anew.
      delete state.scheduledReminders[identifier]
      const keys = members.map(({ key }) => key)
      return file(state, known, identifier, fireDate, keys)
    })
    // The earlier reminders of these matches have nothing left to say.
    for (const { eventId, lead } of missed) {
      const isSaid = late.some(({ key }) => key.eventId === eventId && key.lead.minutes < lead.minutes)
      if (isSaid) DeliveredLog.insert(state.delivered, ReminderKey.identifier({ eventId, lead }))
    }
    return fired
  }

  private plan({ known, ahead, leads, context, wording }: Pass, state: SnapshotState): void {
    const { notifier } = this.deps
    const { scheduledReminders, delivered } = state
    const desired = ReminderPlanner.desired(ahead, leads, delivered, context, scheduledReminders)
    const plan = ReminderPlanner.plan(desired, scheduledReminders, context.now, this.resendRequested)
    if (plan.remove.length > 0) notifier.removePending(plan.remove)
    for (const identifier of plan.remove) delete scheduledReminders[identifier]
    for (const request of plan.schedule) {
      const { identifier, fireDate, members } = request
      this.due.hold(identifier)
      notifier.schedule(reminderAlert(request, matchesOf(request, known), wording), fireDate)
      scheduledReminders[identifier] = { fireDate, members: members.map(({ key }) => key) }
    }
    this.resendRequested = false
  }

  /** An earlier version left requests of its own with the notifier. */
  private clearEarlierRequests({ scheduledSoon, delivered }: SnapshotState, now: number): void {
    const ids = Object.keys(scheduledSoon).sort()
    if (ids.length === 0) return
    this.deps.notifier.removePending(ids.map((id) => `soon:${id}`))
    for (const id of ids) {
      if (scheduledSoon[id]! <= now) DeliveredLog.insert(delivered, `soon:${id}`)
      delete scheduledSoon[id]
    }
  }
}

/** After a pause longer than the horizon, some reminders were never planned at all. */
function notePlanning(state: SnapshotState, now: number): void {
  const last = state.lastPlannedAt
  if (last !== undefined && now > adding(last, ReminderPlanner.horizon)) {
    state.planningGap = { from: last, to: now }
  }
  state.lastPlannedAt = now
}

/** Files a request and its members as told. */
function file(
  state: SnapshotState,
  known: ReadonlyMap<string, Event>,
  identifier: string,
  fireDate: number,
  members: readonly ReminderKey[],
): FiredReminder[] {
  DeliveredLog.insert(state.delivered, identifier)
  return members.map((key) => {
    DeliveredLog.insert(state.delivered, ReminderKey.identifier(key))
    const bundled = identifier.startsWith('bundle:')
    return withoutUndefined({ ...key, fireDate, bundled, startTime: known.get(key.eventId)?.startTime })
  })
}

function order({ fireDate, eventId, lead }: FiredReminder) {
  return [fireDate, eventId, lead.minutes]
}

function matchesOf({ members }: ReminderRequest, known: ReadonlyMap<string, Event>): Event[] {
  return members.map(({ key }) => known.get(key.eventId)!)
}

/** The request as it reads when it comes late: with the time that is left. */
function countedFrom(now: number, { members, ...request }: ReminderRequest): ReminderRequest {
  const left = (startTime: number) => ReminderLead.make(Math.max(0, Math.ceil((startTime - now) / MINUTE)))
  return {
    ...request,
    fireDate: now,
    members: members.map(({ key, ...member }) => ({
      ...member,
      key: { ...key, lead: left(member.startTime) },
    })),
  }
}
