/*
 * Turns one set of readings, settings and stored dismissals into a sorted list of issues, each
 * with its texts and buttons. The evaluation builds one shared object, the input plus the
 * platform's words and a raise function, and hands it to a series of small checks. The checks
 * return nothing and report through raise, which takes severity and fixes from a table. No state
 * is kept between calls, and the current time comes in with the input, so the caller decides when
 * to look again.
 */
import { chosenTimeZone } from '../settings/settingsTimeZone'
import { HealthDismissals } from '../snapshot/HealthDismissals'
import { RenderText } from '../text/RenderText'
import { DAY, SECOND } from '../time/iso'
import { calendarOf } from '../time/ZoneCalendar'
import { healthCopyFor } from './HealthCopy'
import type { HealthInput } from './HealthInput'
import { type HealthFix, HealthIssue, type HealthIssueKind, type HealthSeverity } from './HealthIssue'
import { StaleText } from './StaleText'

/** How far ahead reminders are planned. */
const horizon = 7 * DAY

/**
 * Each row holds the severity, then the fixes in the order of their buttons, the primary one
 * first. The Record type makes a kind without a row a type error. A row with a severity alone,
 * such as alarmMaySleep, gives an issue with an empty list of fixes.
 */
const rows: Record<HealthIssueKind, [HealthSeverity, ...HealthFix[]]> = {
  notificationsDenied: ['info', 'openNotificationSettings'],
  notificationsNotAsked: ['info', 'askNotifications'],
  alertStyleNone: ['critical', 'openNotificationSettings'],
  timeSensitiveOff: ['warning', 'openNotificationSettings'],
  loginNeedsApproval: ['warning', 'openLoginItems'],
  loginRemoved: ['warning', 'registerLogin'],
  calendarAccessNeeded: ['warning', 'askCalendar'],
  calendarAccessDenied: ['warning', 'openCalendarPrivacy'],
  zoneMismatch: ['warning', 'useDeviceZone', 'keepZone'],
  serverUnreachable: ['warning', 'retryNow'],
  notSyncing: ['warning', 'retryNow'],
  missedWindow: ['warning', 'dismissMissedWindow'],
  notOpeningAtLogin: ['info', 'registerLogin'],
  sleepNote: ['info', 'dismissSleepNote'],
  alarmWhileNotificationsDenied: ['warning', 'openNotificationSettings'],
  alarmMaySleep: ['warning'],
  keepingAwake: ['info'],
}

/** Linux has no one page for these that the program could open. */
const windowsFixes: ReadonlySet<HealthFix> = new Set([
  'openNotificationSettings',
  'openLoginItems',
  'openCalendarPrivacy',
])

/** Finds out why a reminder might not reach the person. */
export const HealthCheck = {
  /** Seconds without an answer of the service that are worth telling. */
  unreachableAfter: 1800,

  /** Most severe first. */
  evaluate(input: HealthInput): HealthIssue[] {
    const words = healthCopyFor(input.platform)
    const issues: HealthIssue[] = []
    const raise = (kind: HealthIssueKind, title: string, detail: string) => {
      const [severity, ...all] = rows[kind]
      // On Linux a row can lose its only fix: calendarAccessDenied ends with an empty list, while
      // zoneMismatch keeps both of its buttons.
      const fixes = input.platform === 'linux' ? all.filter((fix) => !windowsFixes.has(fix)) : all
      issues.push({ kind, severity, title, detail, fixes })
    }
    const check = { ...input, words, raise }
    checkNotifications(check)
    checkLogin(check)
    checkCalendar(check)
    checkZone(check)
    checkSync(check)
    checkMissedWindow(check)
    if (!input.dismissals.sleepNoteSeen) raise('sleepNote', words.sleepNoteTitle, words.sleepNoteDetail)
    checkAlarm(check)
    // The order of the checks above doesn't decide the order shown. The sleep note is raised
    // before alarmMaySleep, yet lands after it, because info sorts behind warning.
    return issues.sort(HealthIssue.compare)
  },

  /** Whether the two clocks differ now or within the week; two names of one zone don't. */
  zonesDiffer(settingsZoneId: string | undefined, deviceZone: string, now: number): boolean {
    // Undefined here means that there is no chosen zone to compare, which counts as no difference.
    const zone = chosenTimeZone({ timeZoneId: settingsZoneId })
    if (zone === undefined || zone === deviceZone) return false
    const offset = (timeZone: string, instant: number) => calendarOf(timeZone).secondsFromGMT(instant)
    // The second instant catches a clock change within the week. Take a zone that stays at 3600
    // seconds and a device zone that goes from 3600 to 7200 in three days: now they agree, in
    // seven days they don't, so the result is true.
    return [now, now + horizon].some((instant) => offset(zone, instant) !== offset(deviceZone, instant))
  },

  /** The line of the main window's banner; what is only good to know never gets there. */
  bannerLine(issues: readonly HealthIssue[]): string | undefined {
    // The filter makes a new array, so sorting it leaves the caller's list as it was. One critical
    // issue, two warnings and a note give the critical title with "and 2 more".
    const [first, ...others] = issues.filter(({ severity }) => severity !== 'info').sort(HealthIssue.compare)
    if (!first) return undefined
    return others.length > 0 ? `${first.title}, and ${others.length} more` : first.title
  },
}

interface Check extends HealthInput {
  words: ReturnType<typeof healthCopyFor>
  raise: (kind: HealthIssueKind, title: string, detail: string) => void
}

function checkNotifications({ notifications, timeSensitiveInApp, words, raise }: Check): void {
  const { permission, alertStyle, timeSensitive } = notifications
  if (permission === 'denied') {
    raise('notificationsDenied', words.notificationsDeniedTitle, words.notificationsDeniedDetail)
  } else if (permission === 'notDetermined') {
    raise('notificationsNotAsked', words.notificationsNotAskedTitle, words.notificationsNotAskedDetail)
  } else if (permission === 'allowed') {
    // Banner style and time-sensitive delivery matter only once notifications are allowed, so they
    // are looked at in this branch alone. Both issues can be raised together.
    if (alertStyle === 'none') raise('alertStyleNone', words.alertStyleNoneTitle, words.alertStyleNoneDetail)
    if (timeSensitive === 'disabled' && timeSensitiveInApp) {
      raise('timeSensitiveOff', words.timeSensitiveOffTitle, words.timeSensitiveOffDetail)
    }
  }
}

function checkLogin({ login, launchAtLoginSetting, words, raise }: Check): void {
  if (login === 'enabled') return
  if (login === 'requiresApproval') {
    raise('loginNeedsApproval', words.loginNeedsApprovalTitle, words.loginNeedsApprovalDetail)
  } else if (launchAtLoginSetting) {
    // With any other login status the person's own setting decides: if they wanted the start at
    // login, its absence is a warning, otherwise just a note.
    raise('loginRemoved', words.loginRemovedTitle, words.loginRemovedDetail)
  } else {
    raise('notOpeningAtLogin', words.notOpeningAtLoginTitle, words.notOpeningAtLoginDetail)
  }
}

function checkCalendar({ calendarWanted, calendarAccess, words, raise }: Check): void {
  // Without calendar sync the access doesn't matter, so even a denied one raises nothing.
  if (!calendarWanted) return
  if (calendarAccess === 'notDetermined' || calendarAccess === 'writeOnly') {
    raise('calendarAccessNeeded', words.calendarAccessNeededTitle, words.calendarAccessNeededDetail)
  } else if (calendarAccess === 'denied' || calendarAccess === 'restricted') {
    raise('calendarAccessDenied', words.calendarAccessDeniedTitle, words.calendarAccessDeniedDetail)
  }
}

function checkZone({ settingsZoneId, deviceZone, now, dismissals, words, raise }: Check): void {
  // The test for undefined also narrows the type, since the calls below need a string.
  if (settingsZoneId === undefined || !HealthCheck.zonesDiffer(settingsZoneId, deviceZone, now)) return
  // The dismissal holds for this pair of zones only. When either zone changes, the pair no longer
  // matches and the warning can come back.
  if (dismissals.keptZones === HealthDismissals.zonePair(settingsZoneId, deviceZone)) return
  raise('zoneMismatch', words.zoneMismatchTitle(settingsZoneId, deviceZone), words.zoneMismatchDetail)
}

function checkSync({
  now,
  timeZone,
  lastPlannedAt,
  updatedAt,
  launchedAt,
  words,
  raise,
  ...state
}: Check): void {
  // This comes first and returns, so a long gap in planning is told instead of the unreachable
  // service, never beside it. If the last planning was nine and a half days ago, the title says 9
  // days and the last covered day lies two and a half days back.
  if (lastPlannedAt !== undefined && now - lastPlannedAt > horizon) {
    const lastDay = RenderText.day(lastPlannedAt + horizon, timeZone)
    const days = wholeDays(now - lastPlannedAt)
    raise('notSyncing', words.notSyncingTitle(days), words.notSyncingDetail(lastDay))
    return
  }
  // While the computer is offline, a failed sync isn't blamed on the service.
  if (!state.hasError || state.isOffline) return
  // Exactly 1800 seconds are enough to raise the issue. Before the first answer the wait counts
  // from launchedAt instead.
  if (now - (updatedAt ?? launchedAt) < HealthCheck.unreachableAfter * SECOND) return
  const ago = updatedAt === undefined ? undefined : StaleText.ago((now - updatedAt) / SECOND)
  raise('serverUnreachable', words.serverUnreachableTitle, words.serverUnreachableDetail(ago))
}

function checkMissedWindow({ planningGap, dismissals, now, timeZone, words, raise }: Check): void {
  // A gap is told until it is dismissed or its end lies seven days back. The dismissal stores that
  // end, so a later gap with another end is told again.
  if (!planningGap || planningGap.to === dismissals.missedWindowEnd || now - planningGap.to >= horizon) return
  const { from, to } = planningGap
  const day = (instant: number) => RenderText.day(instant, timeZone)
  raise(
    'missedWindow',
    words.missedWindowTitle(wholeDays(to - from)),
    words.missedWindowDetail(day(from), day(to)),
  )
}

function checkAlarm({ alarm, notifications, now, timeZone, clock, words, raise }: Check): void {
  if (!alarm) return
  const { next, window, holding, onMains } = alarm
  const time = (instant: number) => RenderText.clockTime(instant, now, timeZone, clock)
  // This test and the one for the window are independent, so a single call can raise an issue from
  // each.
  if (next !== undefined && notifications.permission === 'denied') {
    const title = words.alarmWithoutBackupTitle(time(next))
    raise('alarmWhileNotificationsDenied', title, words.alarmWithoutBackupDetail)
  }
  if (window === undefined) return
  if (holding) {
    raise('keepingAwake', words.keepingAwakeTitle(time(window)), words.keepingAwakeDetail)
  } else {
    const reason = onMains ? words.keepAwakeOff : words.onBattery
    // When the awake window ends exactly at the next alarm, the words speak of that alarm; any
    // other end gets the match night wording. Both entries are functions with the same parameters,
    // so either can be called below.
    const title = next === window ? words.alarmMaySleepTitle : words.matchNightMaySleepTitle
    raise('alarmMaySleep', title(time(window), reason), words.alarmMaySleepDetail)
  }
}

function wholeDays(milliseconds: number): number {
  // Part of a day is dropped, so 1.9 days give 1, and a negative span gives 0.
  return Math.floor(Math.max(0, milliseconds) / DAY)
}
