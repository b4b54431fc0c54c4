import type { Event } from '../model/Event'

/** The service's "Not before 2:00 PM" of a match to come: its start time is a guess then. */
export function notBeforeText({ status }: Pick<Event, 'status'>): string | undefined {
  return status.phase === 'scheduled' && status.detail?.startsWith('Not before') ? status.detail : undefined
}
