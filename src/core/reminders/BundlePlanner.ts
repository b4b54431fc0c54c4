import { compareTuples } from '../base/compareTuples'
import { ReminderKey } from '../snapshot/ReminderKey'
import { SECOND } from '../time/iso'

/** One reminder that the person should have. */
export interface DesiredReminder {
  key: ReminderKey
  fireDate: number
  /** The effective start that it was planned from. */
  startTime: number
  /** That start is the service's estimate. */
  estimated: boolean
}

/** What the notifier is asked to hold: one reminder, or several of one lead announced together. */
export interface ReminderRequest {
  identifier: string
  fireDate: number
  members: DesiredReminder[]
  isBundle: boolean
}

/** Seconds. Slots are counted from the epoch, so no clock change moves them. */
const slot = 300

export const BundlePlanner = {
  /** The start of the fire date's slot, in minutes since the epoch. */
  slotMinute: (fireDate: number): number => Math.floor(fireDate / (slot * SECOND)) * (slot / 60),

  /** Soonest first. */
  requests(desired: readonly DesiredReminder[]): ReminderRequest[] {
    const groups = new Map<string, DesiredReminder[]>()
    for (const reminder of desired) {
      const identifier = `bundle:${BundlePlanner.slotMinute(reminder.fireDate)}:${reminder.key.lead.minutes}`
      const group = groups.get(identifier)
      if (group) group.push(reminder)
      else groups.set(identifier, [reminder])
    }
    return [...groups].map(([identifier, members]) => request(identifier, members)).sort(soonestFirst)
  },
}

export function soonestFirst(a: ReminderRequest, b: ReminderRequest): number {
  return compareTuples([a.fireDate, a.identifier], [b.fireDate, b.identifier])
}

function request(bundleIdentifier: string, members: DesiredReminder[]): ReminderRequest {
  const isBundle = members.length > 1
  return {
    identifier: isBundle ? bundleIdentifier : ReminderKey.identifier(members[0]!.key),
    fireDate: Math.min(...members.map(({ fireDate }) => fireDate)),
    members: members.sort((a, b) =>
      compareTuples([a.startTime, a.key.eventId], [b.startTime, b.key.eventId]),
    ),
    isBundle,
  }
}
