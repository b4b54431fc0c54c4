/** Most severe first. */
export const allHealthSeverity = ['critical', 'warning', 'info'] as const
export type HealthSeverity = (typeof allHealthSeverity)[number]

/** In the order in which issues of one severity are shown. */
export const allHealthIssueKind = [
  'notificationsDenied',
  'notificationsNotAsked',
  'alertStyleNone',
  'timeSensitiveOff',
  'loginNeedsApproval',
  'loginRemoved',
  'calendarAccessNeeded',
  'calendarAccessDenied',
  'zoneMismatch',
  'serverUnreachable',
  'notSyncing',
  'missedWindow',
  'notOpeningAtLogin',
  'sleepNote',
  'alarmWhileNotificationsDenied',
  'alarmMaySleep',
  'keepingAwake',
] as const
export type HealthIssueKind = (typeof allHealthIssueKind)[number]

/** What the person can press to mend an issue. */
export type HealthFix =
  | 'askNotifications'
  | 'openNotificationSettings'
  | 'openLoginItems'
  | 'registerLogin'
  | 'askCalendar'
  | 'openCalendarPrivacy'
  | 'useDeviceZone'
  | 'keepZone'
  | 'retryNow'
  | 'dismissMissedWindow'
  | 'dismissSleepNote'

/** One reason why a reminder might not reach the person. */
export interface HealthIssue {
  kind: HealthIssueKind
  severity: HealthSeverity
  title: string
  detail: string
  /** The first is the primary one. */
  fixes: HealthFix[]
}

export const HealthSeverity = {
  compare: (a: HealthSeverity, b: HealthSeverity): number =>
    allHealthSeverity.indexOf(a) - allHealthSeverity.indexOf(b),
}

export const HealthIssue = {
  compare: (a: HealthIssue, b: HealthIssue): number =>
    HealthSeverity.compare(a.severity, b.severity) ||
    allHealthIssueKind.indexOf(a.kind) - allHealthIssueKind.indexOf(b.kind),
}
