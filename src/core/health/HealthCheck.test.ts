/*
 * Feeds a health check with snapshots of one computer's state and pins the issues it reports:
 * their kind, severity, wording, fixes and order. The cases start from a shared healthy snapshot
 * and override a few fields, so whatever comes back is caused by the override. One case expects a
 * full list of issues, a table expects a single issue per row, and another list expects silence.
 * The last test skips the snapshot and asks directly whether two time zones differ.
 */
import { expect, it } from 'vitest'
import { kickOff } from '../../testing/match'
import { DAY, SECOND } from '../time/iso'
import { HealthCheck } from './HealthCheck'
import type { HealthInput } from './HealthInput'

/**
 * The expected texts depend on this instant, read in UTC: an hour later is 16:00, and the dates
 * count from Saturday 17 October. Moving it breaks those strings.
 */
const now = kickOff // a Saturday, 15:00
const allowed = { permission: 'allowed', alertStyle: 'banner', timeSensitive: 'notSupported' } as const
const denied = { ...allowed, permission: 'denied' } as const

/** A computer on which everything is well, and the note about sleep was read. */
const well: HealthInput = {
  notifications: allowed,
  timeSensitiveInApp: true,
  login: 'enabled',
  launchAtLoginSetting: true,
  calendarWanted: false,
  calendarAccess: 'denied',
  deviceZone: 'Europe/Berlin',
  timeZone: 'UTC',
  now,
  updatedAt: now,
  launchedAt: now - DAY,
  hasError: false,
  isOffline: false,
  lastPlannedAt: now,
  dismissals: { sleepNoteSeen: true },
  platform: 'windows',
}
/**
 * The merge is shallow, so an override replaces a nested object whole. That is why cases that set
 * dismissals repeat sleepNoteSeen: true, which keeps the sleep note out of their result.
 */
const evaluate = (changes: Partial<HealthInput> = {}) => HealthCheck.evaluate({ ...well, ...changes })
const kinds = (changes: Partial<HealthInput>) => evaluate(changes).map(({ kind }) => kind)

it('reports a computer that blocks notifications and sleeps on battery', () => {
  const alarmAt = now + 3600 * SECOND
  const trouble = {
    notifications: denied,
    alarm: { next: alarmAt, window: alarmAt, holding: false, onMains: false },
    dismissals: { sleepNoteSeen: false },
  }
  // The overrides interact: with notifications denied the alarm loses its backup, and off mains
  // with nothing holding the PC awake it may also sleep through the hour until 16:00.
  const issues = evaluate(trouble)
  // Comparing the whole list fixes the order too: the two warnings come before the two infos.
  expect(issues).toEqual([
    {
      kind: 'alarmWhileNotificationsDenied',
      severity: 'warning',
      title: 'Alarm at 16:00 has no backup: notifications are off for Tallyfin',
      detail: "Keep Tallyfin open: closed, it can't ring.",
      fixes: ['openNotificationSettings'],
    },
    {
      kind: 'alarmMaySleep',
      severity: 'warning',
      title: 'Alarm at 16:00: the PC may sleep before it (on battery)',
      detail: 'A PC that is asleep or shut cannot ring. Keep it awake and open.',
      fixes: [],
    },
    {
      kind: 'notificationsDenied',
      severity: 'info',
      title: 'Notifications are off for Tallyfin',
      detail:
        'The score bar and the system tray still show your matches. Turn notifications on in Settings, System, Notifications for reminders and alerts.',
      fixes: ['openNotificationSettings'],
    },
    {
      kind: 'sleepNote',
      severity: 'info',
      title: 'Reminders wait while this PC sleeps',
      detail: 'A sleeping PC shows no notifications until it wakes.',
      fixes: ['dismissSleepNote'],
    },
  ])
  // Four issues, yet "1 more": the infos aren't counted, and a list of nothing but infos gives no
  // banner line.
  expect(HealthCheck.bannerLine(issues)).toBe(`${issues[0]!.title}, and 1 more`)
  expect(HealthCheck.bannerLine(issues.slice(2))).toBeUndefined()

  const onLinux = evaluate({ ...trouble, platform: 'linux' })
  // On Linux the fix that opens the notification settings is not offered, so dismissing the sleep
  // note is the one fix left.
  expect(onLinux.map(({ fixes }) => fixes)).toEqual([[], [], [], ['dismissSleepNote']])
  expect(onLinux[1]?.title).toBe('Alarm at 16:00: the computer may sleep before it (on battery)')
})

it('has nothing to say when all is well', () => {
  // Denied calendar access raises nothing while calendars aren't wanted, nor does a device zone
  // other than UTC while settingsZoneId is unset.
  expect(evaluate()).toEqual([])
})

const week = 7 * DAY
/**
 * Nine days ago to one day ago makes the 8 days of the title, from Thu 8 to Fri 16 October.
 */
const gap = { from: now - 9 * DAY, to: now - DAY }
/**
 * Without a next alarm the title speaks of the match night instead of an alarm time. Being on
 * mains leaves holding to decide between the warning and the info.
 */
const window = { window: now + 3600 * SECOND, onMains: true }

it.each<[Partial<HealthInput>, kind: string, severity: string, title: string, detail?: string]>([
  [
    { notifications: { ...allowed, permission: 'notDetermined' } },
    'notificationsNotAsked',
    'info',
    'Notifications are off',
  ],
  [
    { notifications: { ...allowed, alertStyle: 'none' } },
    'alertStyleNone',
    'critical',
    "Tallyfin's notification banners are off",
  ],
  [
    { notifications: { ...allowed, timeSensitive: 'disabled' } },
    'timeSensitiveOff',
    'warning',
    'Time-sensitive notifications are off',
  ],
  [
    { login: 'requiresApproval', platform: 'linux' },
    'loginNeedsApproval',
    'warning',
    'Open at login is waiting for your approval',
    "Approve Tallyfin in your system's settings.",
  ],
  [{ login: 'notFound' }, 'loginRemoved', 'warning', 'Tallyfin no longer opens at login'],
  [
    { login: 'notRegistered', launchAtLoginSetting: false },
    'notOpeningAtLogin',
    'info',
    "Tallyfin doesn't open at login",
  ],
  [
    { calendarWanted: true, calendarAccess: 'writeOnly' },
    'calendarAccessNeeded',
    'warning',
    'Calendar sync needs access to your calendars',
  ],
  [{ calendarWanted: true }, 'calendarAccessDenied', 'warning', "Tallyfin can't use your calendars"],
  [
    { settingsZoneId: 'America/New_York' },
    'zoneMismatch',
    'warning',
    'Tallyfin uses America/New_York, this PC uses Europe/Berlin',
  ],
  [
    { hasError: true, updatedAt: now - 1800 * SECOND },
    'serverUnreachable',
    'warning',
    "Tallyfin can't sync",
    'Last updated 30 min ago. Reminders already scheduled still fire.',
  ],
  [
    { hasError: true, updatedAt: undefined },
    'serverUnreachable',
    'warning',
    "Tallyfin can't sync",
    'Reminders already scheduled still fire.',
  ],
  [
    { lastPlannedAt: now - week - SECOND, hasError: true, updatedAt: undefined },
    'notSyncing',
    'warning',
    "Tallyfin hasn't synced for 7 days",
    "Reminders after Sat 17 Oct aren't scheduled until it syncs again.",
  ],
  [
    { planningGap: gap },
    'missedWindow',
    'warning',
    "Tallyfin didn't run for 8 days",
    'Reminders between Thu 8 Oct and Fri 16 Oct never came.',
  ],
  [
    { alarm: { ...window, holding: false } },
    'alarmMaySleep',
    'warning',
    'Match night: the PC may sleep before 16:00 (keep-awake is off)',
  ],
  [
    { alarm: { ...window, holding: true } },
    'keepingAwake',
    'info',
    'Keeping the PC awake until 16:00 for the alarm',
  ],
])('%j raises %s', (changes, kind, severity, title, detail) => {
  const issues = evaluate(changes)
  // An array must match in length as well, so a second issue fails the row. The row with both an
  // old plan and a sync error thus proves that notSyncing replaces serverUnreachable.
  expect(issues).toMatchObject([{ kind, severity, title }])
  if (detail !== undefined) expect(issues[0]?.detail).toBe(detail)
})

it('stays silent about what was dismissed, has passed or makes no difference', () => {
  // Several entries sit just beyond a limit: 1799 seconds without an update is silent where 1800
  // is reported, and a gap that ended a week ago is no longer told. Paris keeps the same time as
  // Berlin, and an unknown zone name raises nothing.
  const quiet: Partial<HealthInput>[] = [
    { planningGap: gap, dismissals: { sleepNoteSeen: true, missedWindowEnd: gap.to } },
    { planningGap: { from: now - 20 * DAY, to: now - week } },
    {
      settingsZoneId: 'America/New_York',
      dismissals: { sleepNoteSeen: true, keptZones: 'America/New_York|Europe/Berlin' },
    },
    { settingsZoneId: 'Europe/Paris' },
    { settingsZoneId: 'Mars/Olympus' },
    { hasError: true, updatedAt: undefined, isOffline: true },
    { hasError: true, updatedAt: now - 1799 * SECOND },
    { notifications: { ...allowed, timeSensitive: 'disabled' }, timeSensitiveInApp: false },
  ]
  expect(quiet.map(kinds)).toEqual(quiet.map(() => []))
})

it('sees a clock change that parts two zones within the week', () => {
  // Berlin leaves summer time on 25 October.
  const before = Date.UTC(2026, 9, 19)
  // Johannesburg stays at UTC+2 all year, as Berlin is until the change, so the two agree before
  // it and are an hour apart after it.
  const zones = ['Africa/Johannesburg', 'Europe/Berlin'] as const
  // Seven days from 17 October end on the 24th, before the change; from the 19th they reach the
  // 26th and include it.
  expect(HealthCheck.zonesDiffer(...zones, before - 2 * DAY)).toBe(false)
  expect(HealthCheck.zonesDiffer(...zones, before)).toBe(true)
})
