/*
 * Supplies the texts of the reminder health display, with one full set for Windows and a smaller
 * set of replacements for Linux. Fixed sentences are plain strings, while those that need a value
 * are functions taking times, days or zone names that the caller has already prepared. The type of
 * the full set also governs the replacements, so a misspelt key or a mismatched signature there is
 * a type error. Callers get their set through healthCopyFor and needn't look at the platform for
 * each sentence.
 */
import { LaunchAtLogin } from '../app/LaunchAtLogin'
import { type CopyPlatform, withPlatformWords } from '../text/copyPlatform'
import type { HealthFix } from './HealthIssue'

/**
 * The Record type demands a label for every fix, so a new one can't be added without its button
 * text. The labels are reached through title, which has no Linux replacement.
 */
const fixTitles: Record<HealthFix, string> = {
  askNotifications: 'Allow Notifications',
  openNotificationSettings: 'Open Notification Settings',
  openLoginItems: 'Open Startup Apps',
  registerLogin: 'Open at Login',
  askCalendar: 'Allow Calendar Access',
  openCalendarPrivacy: 'Open Privacy Settings',
  useDeviceZone: 'Use Device Zone',
  keepZone: "Keep Tallyfin's Zone",
  retryNow: 'Retry Now',
  dismissMissedWindow: 'OK',
  dismissSleepNote: 'Got It',
}

/**
 * The type and the object share a name, which TypeScript allows because types and values live
 * apart. The sentences written below as literals widen to string; with "as const" the type would
 * demand the exact Windows wording and refuse the Linux one.
 */
export type HealthCopy = typeof HealthCopy

/** The words of the health card and the banner, as Windows has them. */
export const HealthCopy = {
  cardTitle: 'Reminders health',
  checked: (time: string) => `Checked ${time}`,
  /** The text of a fix's button. */
  title: (fix: HealthFix) => fixTitles[fix],

  notificationsDeniedTitle: 'Notifications are off for Tallyfin',
  notificationsDeniedDetail:
    'The score bar and the system tray still show your matches. Turn notifications on in Settings, System, Notifications for reminders and alerts.',
  notificationsNotAskedTitle: 'Notifications are off',
  notificationsNotAskedDetail:
    'The score bar and the system tray still show your matches. Allow notifications for reminders and alerts.',
  alertStyleNoneTitle: "Tallyfin's notification banners are off",
  alertStyleNoneDetail:
    'Reminders go to the notification centre without a banner. Turn on notification banners for Tallyfin in Settings, System, Notifications.',
  timeSensitiveOffTitle: 'Time-sensitive notifications are off',
  timeSensitiveOffDetail:
    "At-start reminders can't break through Do Not Disturb until you add Tallyfin to your priority notifications in Settings, System, Notifications.",

  loginNeedsApprovalTitle: 'Open at login is waiting for your approval',
  loginNeedsApprovalDetail: LaunchAtLogin.approvalMessage,
  loginRemovedTitle: 'Tallyfin no longer opens at login',
  loginRemovedDetail:
    "It was removed from Startup apps. After a restart, reminders aren't planned until you open Tallyfin.",
  notOpeningAtLoginTitle: "Tallyfin doesn't open at login",
  notOpeningAtLoginDetail: "After a restart, reminders aren't planned until you open Tallyfin.",

  calendarAccessNeededTitle: 'Calendar sync needs access to your calendars',
  calendarAccessNeededDetail: "Followed matches can't reach the Tallyfin calendar until you allow it.",
  calendarAccessDeniedTitle: "Tallyfin can't use your calendars",
  calendarAccessDeniedDetail:
    'Calendar sync is on, but access is off in Settings, Privacy & security, Calendar.',

  // The order matters, as both parameters are strings and the compiler can't notice a swap: first
  // the zone in the settings, then that of the device.
  zoneMismatchTitle: (settingsZone: string, deviceZone: string) =>
    `Tallyfin uses ${settingsZone}, this PC uses ${deviceZone}`,
  zoneMismatchDetail: "Reminder times and My Week follow Tallyfin's zone.",

  serverUnreachableTitle: "Tallyfin can't sync",
  // Without a last update the whole first sentence goes, its closing space included, so the text
  // starts cleanly at "Reminders already scheduled".
  serverUnreachableDetail: (lastUpdate: string | undefined) =>
    `${lastUpdate === undefined ? '' : `Last updated ${lastUpdate}. `}Reminders already scheduled still fire.`,
  // The check raises this only after more than seven days and rounds down, so the smallest number
  // here is 7 and the plural fits.
  notSyncingTitle: (days: number) => `Tallyfin hasn't synced for ${days} days`,
  // The day is the end of the stretch that the last planning covered, seven days after it, and not
  // the day of the last planning itself.
  notSyncingDetail: (day: string) => `Reminders after ${day} aren't scheduled until it syncs again.`,
  missedWindowTitle: (days: number) => `Tallyfin didn't run for ${days} days`,
  // Both days come formatted in the zone that the other words use; they are the start and the end
  // of the gap.
  missedWindowDetail: (first: string, last: string) => `Reminders between ${first} and ${last} never came.`,

  sleepNoteTitle: 'Reminders wait while this PC sleeps',
  sleepNoteDetail: 'A sleeping PC shows no notifications until it wakes.',
  // The time is that of the next alarm, whereas the keepingAwake texts get the end of the awake
  // window.
  alarmWithoutBackupTitle: (time: string) =>
    `Alarm at ${time} has no backup: notifications are off for Tallyfin`,
  alarmWithoutBackupDetail: "Keep Tallyfin open: closed, it can't ring.",
  keepingAwakeTitle: (time: string) => `Keeping the PC awake until ${time} for the alarm`,
  keepingAwakeDetail: 'Only on mains power. Closing the lid still puts it to sleep.',
  // The health check chooses between this function and matchNightMaySleepTitle and calls the
  // choice with the same two arguments, so their parameters must stay alike. The reason is
  // onBattery or keepAwakeOff, set into the brackets as it is.
  alarmMaySleepTitle: (time: string, reason: string) =>
    `Alarm at ${time}: the PC may sleep before it (${reason})`,
  matchNightMaySleepTitle: (time: string, reason: string) =>
    `Match night: the PC may sleep before ${time} (${reason})`,
  alarmMaySleepDetail: 'A PC that is asleep or shut cannot ring. Keep it awake and open.',
  onBattery: 'on battery',
  keepAwakeOff: 'keep-awake is off',
}

/** The sentences that read otherwise on Linux. */
export const HealthLinuxWords: Partial<HealthCopy> = {
  notificationsDeniedDetail:
    "The score bar and the system tray still show your matches. Turn notifications on in your system's settings for reminders and alerts.",
  alertStyleNoneDetail:
    "Reminders go to your notification list without a banner. Turn on notification banners for Tallyfin in your system's settings.",
  timeSensitiveOffDetail:
    "At-start reminders can't break through Do Not Disturb until you allow it for Tallyfin in your system's settings.",
  loginNeedsApprovalDetail: "Approve Tallyfin in your system's settings.",
  loginRemovedDetail:
    "Its autostart entry was removed. After a restart, reminders aren't planned until you open Tallyfin.",
  calendarAccessDeniedDetail: "Calendar sync is on, but access is off in your system's settings.",
  // The parameters need no types of their own here: they follow from the entry of the same name in
  // the full set.
  zoneMismatchTitle: (settingsZone, deviceZone) =>
    `Tallyfin uses ${settingsZone}, this computer uses ${deviceZone}`,
  sleepNoteTitle: 'Reminders wait while this computer sleeps',
  sleepNoteDetail: 'A sleeping computer shows no notifications until it wakes.',
  keepingAwakeTitle: (time) => `Keeping the computer awake until ${time} for the alarm`,
  // This and the next entry replace the two titles between which the alarm check chooses. The
  // reasons in the brackets name no kind of computer and have no replacement here.
  alarmMaySleepTitle: (time, reason) => `Alarm at ${time}: the computer may sleep before it (${reason})`,
  matchNightMaySleepTitle: (time, reason) => `Match night: the computer may sleep before ${time} (${reason})`,
  alarmMaySleepDetail: 'A computer that is asleep or shut cannot ring. Keep it awake and open.',
}

/**
 * The result is typed as the full set, so a caller can use any entry without testing whether Linux
 * has its own.
 */
export function healthCopyFor(platform: CopyPlatform): HealthCopy {
  return withPlatformWords(platform, HealthCopy, HealthLinuxWords)
}
