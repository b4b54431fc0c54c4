import type { LoginStatus } from '../desktop/LoginItemService'
import type { NotificationState } from '../desktop/NotificationState'
import type { HealthDismissals } from '../snapshot/HealthDismissals'
import type { PlanningGap } from '../snapshot/PlanningGap'
import type { CopyPlatform } from '../text/copyPlatform'
import type { ClockStyle } from '../time/ClockStyle'

/** What the alarms tell the health check. */
export interface AlarmHealth {
  /** The nearest alarm that is not snoozed. */
  next?: number
  /** Until when the computer should stay awake. */
  window?: number
  /** Whether it is held awake. */
  holding: boolean
  /** Whether it runs on mains power. */
  onMains: boolean
}

/** Everything the health check looks at. */
export interface HealthInput {
  notifications: NotificationState
  /** Whether the program sends time-sensitive notifications. */
  timeSensitiveInApp: boolean
  login: LoginStatus
  launchAtLoginSetting: boolean
  calendarWanted: boolean
  /** "notDetermined", "writeOnly", "denied" or "restricted"; anything else is full access. */
  calendarAccess: string
  /** As stored: it may name a zone that this system doesn't know. */
  settingsZoneId?: string
  deviceZone: string
  /** The zone that the words use. */
  timeZone: string
  now: number
  /** The last answer of the service. */
  updatedAt?: number
  /** Stands for it while there is none: the program's start, or the last look at which nothing had failed. */
  launchedAt: number
  hasError: boolean
  isOffline: boolean
  lastPlannedAt?: number
  planningGap?: PlanningGap
  dismissals: HealthDismissals
  /** Absent while no alarm is pending. */
  alarm?: AlarmHealth
  clock?: ClockStyle
  platform: CopyPlatform
}
