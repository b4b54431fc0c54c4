import { withoutUndefined } from '../base/values'

export type AlertCategory =
  | 'MATCH'
  | 'MATCH_START'
  | 'MATCH_CLIP'
  | 'REMINDER'
  | 'REMINDER_WATCH'
  | 'BUNDLE'
  | 'CHANGE'
  | 'CATCHUP'
  | 'ALARM'
  | 'DIGEST'
  | 'REWARD'

/** What every producer of notifications hands the notifier. */
export interface ComposedAlert {
  /** A pending or shown notification of the same identifier is replaced. */
  identifier: string
  title: string
  body: string
  eventId?: string
  timeSensitive: boolean
  category: AlertCategory
  clipURL?: string
  subtitle?: string
  /** A sound of the catalogue; absent, the system's own. */
  sound?: string
  /** Only ever true: no sound, and the notification doesn't interrupt. */
  silent?: true
  watchURL?: string
  detailsURL?: string
  /** Where a press on a bundle scrolls the week. */
  weekTime?: number
  digest?: 'week' | 'overnight'
}

const sharedThreads: Partial<Record<AlertCategory, string>> = {
  BUNDLE: 'bundle',
  REWARD: 'reward',
  DIGEST: 'digest',
}

export const ComposedAlert = {
  make(fields: Omit<ComposedAlert, 'category'> & { category?: AlertCategory }): ComposedAlert {
    return withoutUndefined({ ...fields, category: fields.category ?? 'MATCH' })
  },

  /** Notifications of one thread stand together: one thread for each match. */
  threadIdentifier(alert: ComposedAlert): string | undefined {
    return sharedThreads[alert.category] ?? alert.eventId
  },
}
