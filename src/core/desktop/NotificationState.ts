import type { NotificationPermission } from './NotificationPermission'

/** What the system says about showing the program's notifications. */
export interface NotificationState {
  permission: NotificationPermission
  /** "none" shows no banners. */
  alertStyle: string
  /** "disabled" holds time-sensitive notifications back. */
  timeSensitive: string
}
