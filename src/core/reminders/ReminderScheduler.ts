import { compareTuples } from '../base/compareTuples'
import { after } from '../base/instants'
import { withoutUndefined } from '../base/values'
import type { Notifier } from '../desktop/Notifier'
import type { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import type { PlayerStatuses } from '../model/PlayerStatus'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import { AppSettings } from '../settings/AppSettings'
import { settingsTimeZone } from '../settings/settingsTimeZone'
import { DeliveredLog } from '../snapshot/DeliveredLog'
import type { SnapshotState } from '../snapshot/SnapshotState'
import type { ClockStyle } from '../time/ClockStyle'
import type { FiredReminder } from './FiredReminder'
import { ReminderKey } from './ReminderKey'
import { ReminderPlanner } from './ReminderPlanner'
import { ReminderPolicy } from './ReminderPolicy'
import { ReminderRuleResolver } from './ReminderRuleResolver'
import { reminderAlert } from './reminderAlert'

interface Deps {
  readonly notifier: Notifier
  readonly region?: () => string | undefined
  /** For settings that name no zone. */
  readonly systemTimeZone?: () => string
  readonly locale?: () => string
}

/** Keeps the notifier's pending reminders in step with the person's rules, once a sync tick. */
export class ReminderScheduler {
  private resendRequested = false

  constructor(private readonly deps: Deps) {}

  readonly policy = ReminderPolicy.make

  /** A pending request keeps the words it was sent with: after this, the next sync sends every one again. */
  resendOnNextSync(): void {
    this.resendRequested = true
  }

  /** Changes the snapshot in place; gives back the reminders that fired since the last sync. */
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
    const { notifier, region, systemTimeZone = () => 'UTC', locale } = this.deps
    const known = new Map(matches.map((match) => [match.id, match]))
    notePlanning(state, now)
    this.clearEarlierRequests(state, now)
    const fired = recordFired(state, known, now)

    const policy = this.policy(settings)
    const timeZone = settingsTimeZone(settings, systemTimeZone)
    const ahead = matches.filter(({ status }) => status.phase === 'scheduled')
    const desired = ReminderPlanner.desired(
      ahead,
      ReminderRuleResolver.leads(ahead, follows, policy, statuses),
      state.delivered,
      {
        now,
        mutedEventIds: AppSettings.activeMutes(settings, now),
        mutedSports: AppSettings.mutedSports(settings, now),
        quietHours: settings.quietHours,
        allowAtStartInQuietHours: settings.allowAtStartInQuietHours,
        timeZone,
        catchUp: settings.shield.catchUp,
      },
      state.scheduledReminders,
    )
    const plan = ReminderPlanner.plan(desired, state.scheduledReminders, now, this.resendRequested)

    if (plan.remove.length > 0) notifier.removePending(plan.remove)
    for (const identifier of plan.remove) delete state.scheduledReminders[identifier]

    const wording = {
      registry,
      timeZone,
      clock,
      region: region?.(),
      locale: locale?.(),
      timeSensitive: settings.timeSensitive,
      sound: (match: Event) => ReminderRuleResolver.sound(match, follows, policy, settings, statuses),
    }
    for (const request of plan.schedule) {
      const { identifier, fireDate, members } = request
      const theirs = members.map(({ key }) => known.get(key.eventId)!)
      notifier.schedule(reminderAlert(request, theirs, wording), fireDate)
      state.scheduledReminders[identifier] = { fireDate, members: members.map(({ key }) => key) }
    }
    this.resendRequested = false
    return fired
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
  if (last !== undefined && now > after(last, ReminderPlanner.horizon)) {
    state.planningGap = { from: last, to: now }
  }
  state.lastPlannedAt = now
}

function recordFired(state: SnapshotState, known: ReadonlyMap<string, Event>, now: number): FiredReminder[] {
  const fired: FiredReminder[] = []
  for (const [identifier, request] of Object.entries(ReminderPlanner.fired(state.scheduledReminders, now))) {
    const { fireDate, members } = request
    DeliveredLog.insert(state.delivered, identifier)
    for (const key of members) {
      DeliveredLog.insert(state.delivered, ReminderKey.identifier(key))
      const bundled = identifier.startsWith('bundle:')
      const startTime = known.get(key.eventId)?.startTime
      fired.push(withoutUndefined({ ...key, fireDate, bundled, startTime }))
    }
    delete state.scheduledReminders[identifier]
  }
  const order = ({ fireDate, eventId, lead }: FiredReminder) => [fireDate, eventId, lead.minutes]
  return fired.sort((a, b) => compareTuples(order(a), order(b)))
}
