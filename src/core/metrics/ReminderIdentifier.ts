import { wholeNumber } from '../base/numbers'
import { ReminderLead } from '../model/ReminderLead'

interface OpenedReminder {
  lead: ReminderLead
  bundled: boolean
  /** Of a single reminder. */
  eventId?: string
}

/** Reads "rem:<match>:<minutes>" and "bundle:<slot>:<minutes>"; a match's id may hold colons of its own. */
export const ReminderIdentifier = {
  parse(identifier: string): OpenedReminder | undefined {
    const [, kind, subject, digits] = /^(rem|bundle):(.+):(\d+)$/s.exec(identifier) ?? []
    const minutes = Number(digits)
    if (!subject || !ReminderLead.validMinutes.contains(minutes)) return undefined
    const lead = ReminderLead.make(minutes)
    if (kind === 'rem') return { lead, bundled: false, eventId: subject }
    return wholeNumber(subject) === undefined ? undefined : { lead, bundled: true }
  },
}
