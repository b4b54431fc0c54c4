/** What the system says about showing the program's notifications. */
export interface NotificationState {
  permission: 'allowed' | 'denied' | 'notDetermined'
  /** "none" shows no banners. */
  alertStyle: string
  /** "disabled" holds time-sensitive notifications back. */
  timeSensitive: string
}
