import { DeliveredLog } from '../model/DeliveredLog'
import { ReminderKey } from '../snapshot/ReminderKey'
import type { ScheduledReminder } from '../snapshot/ScheduledReminder'
import type { SnapshotState } from '../snapshot/SnapshotState'
import { ReminderPlanner } from './ReminderPlanner'

type Due = readonly [identifier: string, request: ScheduledReminder]
type State = Pick<SnapshotState, 'scheduledReminders' | 'delivered'>

/** What became of the requests whose time has come: they were shown, or nobody was there to show them. */
export class DueReminders {
  /** What this run of the program handed to the notifier, less what that missed. */
  private readonly held = new Set<string>()
  private matchesReadAt = Number.NEGATIVE_INFINITY

  /** The request goes to the notifier now. */
  hold(identifier: string): void {
    this.held.add(identifier)
  }

  noteMissed(identifiers: readonly string[]): void {
    for (const identifier of identifiers) this.held.delete(identifier)
  }

  /** The matches of missed reminders: read afresh, they may still be reminded of. */
  missedEventIds(state: State, now: number): string[] {
    return this.missed(state, now).flatMap(([, { members }]) => members.map(({ eventId }) => eventId))
  }

  /** The service gave the matches of `missedEventIds` as they stood then. */
  noteMatchesRead(at: number): void {
    this.matchesReadAt = at
  }

  takeShown(state: State, now: number): Due[] {
    const missed = new Set(this.missed(state, now).map(([identifier]) => identifier))
    return this.take(
      state,
      due(state, now).filter(([identifier]) => !missed.has(identifier)),
    )
  }

  /** Leaves those that wait for a fresh copy of a match that may still be ahead. */
  takeMissed(state: State, now: number, mayBeAhead: (eventId: string) => boolean): Due[] {
    const waits = ({ fireDate, members }: ScheduledReminder) =>
      this.matchesReadAt < fireDate && members.some(({ eventId }) => mayBeAhead(eventId))
    return this.take(
      state,
      this.missed(state, now).filter(([, request]) => !waits(request)),
    )
  }

  private missed(state: State, now: number): Due[] {
    const isFiled = (key: ReminderKey) => DeliveredLog.contains(state.delivered, ReminderKey.identifier(key))
    return due(state, now).filter(
      ([identifier, { members }]) => !this.held.has(identifier) && !members.every(isFiled),
    )
  }

  private take({ scheduledReminders }: State, requests: Due[]): Due[] {
    for (const [identifier] of requests) {
      delete scheduledReminders[identifier]
      this.held.delete(identifier)
    }
    return requests
  }
}

function due({ scheduledReminders }: State, now: number): Due[] {
  return Object.entries(ReminderPlanner.fired(scheduledReminders, now))
}
