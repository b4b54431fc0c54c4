import type { ReminderLead } from '../model/ReminderLead'

/** A reminder whose time has come; every member of a bundle is one. */
export interface FiredReminder {
  eventId: string
  lead: ReminderLead
  /** When its request was due; all of a bundle share it. */
  fireDate: number
  bundled: boolean
  /** The match's start as it was known then. */
  startTime?: number
}
