import { ShieldCopy } from '../shield/ShieldCopy'
import type { AlertCategory } from './ComposedAlert'

/** A button of a notification. */
export interface NotificationAction {
  identifier: NotificationActionID
  title: string
  /** Whether choosing it brings the program forward. */
  foreground: boolean
}

export type NotificationActionID = 'OPEN' | 'MUTE' | 'WATCH' | 'DETAILS' | 'CLIP' | 'WATCH_LATER'

export const NotificationActions: Record<NotificationActionID, Omit<NotificationAction, 'identifier'>> = {
  OPEN: { title: 'Open', foreground: true },
  MUTE: { title: 'Mute match', foreground: false },
  WATCH: { title: 'Watch', foreground: true },
  DETAILS: { title: 'Details', foreground: true },
  CLIP: { title: 'Watch highlights', foreground: true },
  WATCH_LATER: { title: ShieldCopy.watchLater, foreground: false },
}

const actions: Record<AlertCategory, readonly NotificationActionID[]> = {
  MATCH: ['OPEN', 'MUTE'],
  REMINDER: ['OPEN', 'WATCH_LATER', 'MUTE'],
  // Shows no score, so the result can still be kept for later.
  MATCH_START: ['OPEN', 'WATCH_LATER', 'MUTE'],
  REMINDER_WATCH: ['WATCH', 'OPEN', 'WATCH_LATER', 'MUTE'],
  CHANGE: ['OPEN'],
  BUNDLE: ['OPEN'],
  CATCHUP: ['OPEN'],
  ALARM: ['OPEN'],
  DIGEST: ['OPEN'],
  REWARD: ['DETAILS', 'OPEN'],
  MATCH_CLIP: ['CLIP', 'OPEN', 'MUTE'],
}

/** The buttons of a category, in order. */
export function actionsOf(category: AlertCategory): NotificationAction[] {
  return actions[category].map((identifier) => ({ identifier, ...NotificationActions[identifier] }))
}
