/*
 * Holds the texts of the Settings page as one object, with functions where a value has to be put
 * in. The Windows wording is the base; a second, smaller object holds the Linux wording, and
 * settingsCopyFor brings the two together for a platform. The method all() collects the entries
 * that are plain strings, adds the texts of the sport cards, digests, alarm openings and shortcut
 * menu, and passes over entries that are functions. Some sentences quote the label of another
 * control, so both must change together: "Play moments in the score bar" stands in `scenes` and
 * again in showScoreBarAnimationsOffLine.
 */
import { allSport } from '../../model/Sport'
import { AlarmStreamOpening, allAlarmStreamOpening } from '../../settings/AlarmStreamOpening'
import { type CopyPlatform, withPlatformWords } from '../../text/copyPlatform'
import { ShortcutMenu } from '../alerts/ShortcutMenu'
import type { BarChoice } from './BarChoice'
import { DigestSettingsText } from './DigestSettingsText'
import { SettingsSportSection } from './SettingsSportSection'

/** The words of Settings. Written for Windows. */
export const SettingsCopy = {
  /** For screen readers. */
  groups: 'Settings groups',

  // General.
  yourSports: 'Your sports',
  yourSportsCaption: 'They come first everywhere in Tallyfin.',
  spoilers: 'Spoilers',
  spoilersCaption:
    'Watch later on a match keeps its result hidden everywhere until you mark it watched. Catch up in Following lists those matches, and keeps a watched one for 30 days.',
  clearWatchHistory: 'Clear watch history',
  copyPackLink: 'Copy pack link',
  packLinkCaption:
    'Holds your football and esports teams and competitions. A file holds those of every sport, and players.',
  noPackLink: 'Follow a football or esports team or competition to make a pack link.',
  exportFollows: 'Export follows…',
  importFollows: 'Import follows…',
  exportFileName: 'My follows.tallyfin',
  showLogosAndFlags: 'Show logos and flags',
  imagesProvided: 'Images are provided by the data providers.',
  timeZone: 'Time zone',
  /** "System (Europe/London)" */
  system: (zone: string): string => `System (${zone})`,
  copy: 'Copy',
  exportFollowsTitle: 'Save your follows to a file',
  importFollowsTitle: 'Add follows from a file',
  followsSaved: 'Your follows were saved to the file.',
  followsNotSaved: 'Tallyfin could not save that file.',
  notFollowsFile: 'That file is not a Tallyfin follows file.',
  welcomeTitle: 'Welcome',
  welcomeLine: 'Go through the first steps again. What you follow stays as it is.',
  showWelcomeAgain: 'Show welcome again',

  // General: what the system does for Tallyfin.
  startWithWindows: 'Start Tallyfin when I sign in',
  startWithWindowsLine: 'Reminders and alerts only reach you while Tallyfin is running.',
  startWithWindowsUnavailable: 'This is not available in a copy of Tallyfin that is not installed.',
  startWithWindowsByWindows:
    "Windows starts Tallyfin when you sign in. You can turn that off in Windows' Startup apps settings.",
  openStartupApps: 'Open Startup apps',
  trayIcon: 'Keep the tray icon visible',
  trayIconLine:
    'Windows hides a new tray icon in the overflow menu. Turn Tallyfin on under Other system tray icons to keep it in view.',
  openTaskbarSettings: 'Open taskbar settings',
  windowsNotifications: 'Windows notifications',
  windowsNotificationsLine:
    "Choose how Windows shows Tallyfin's notifications, and whether they appear while Do Not Disturb is on.",
  openNotificationSettings: 'Open notification settings',

  // Alerts: levels, reminders and alarms.
  alertLevels: 'Alert levels',
  alertLevelsFooter:
    'A team, player or league can have its own level, set on its page. A league without one plays its big moments on the score bar, with no reminders or alerts. Quiet hours, mutes and Just remind me still come first.',
  teamsAndPlayers: 'Teams and players',
  sameAsDefault: 'Same as default',
  reminders: 'Reminders',
  remindersFooter:
    'Every follow without its own reminder uses these, unless it is silent or on the score bar only.',
  defaultReminder: 'Default reminder',
  customReminder: 'Custom reminder',
  alarms: 'Alarms',
  keepAwakeForAlarms: 'Keep the PC awake before alarms (on mains power)',
  keepAwakeCaption: 'A PC that is asleep or shut cannot ring. Keep it awake and open.',
  openStreamAtKickOff: 'Open the stream at kick-off:',

  // Alerts: digests, sounds and quiet hours.
  digests: 'Digests',
  weeklyPlan: 'Weekly plan',
  weeklyPlanDay: 'Weekly plan day',
  weeklyPlanTime: 'Weekly plan time',
  overnightResultsAt: 'Overnight results at',
  overnightResultsTime: 'Overnight results time',
  overnightHiddenNote: 'Overnight results are off while scores are hidden.',
  sound: 'Sound',
  rewardAlerts: 'Reward alerts',
  quietHours: 'Quiet hours',

  // Alerts: their controls.
  atStart: 'At start',
  /** "15 min before" */
  before: (lead: string): string => `${lead} before`,
  none: 'None',
  muted: 'Muted',
  play: 'Play',
  esportsBestEffort: 'Esports live alerts are best-effort, and their timing may not match the stream.',
  rewardAlertsLine:
    'One notification when a viewer reward opens for a competition you follow or your team plays in.',
  silenceDuringQuietHours: 'Silence alerts during quiet hours',
  from: 'From',
  to: 'To',
  allowAtStart: 'Allow at-start reminders in quiet hours',
  timeSensitive: 'Time-sensitive alerts (first in the notification centre)',
  timeSensitiveLine:
    'To let alerts through Do Not Disturb, add Tallyfin to your priority notifications in Windows Settings.',
  // The count goes in as it is given: 3 makes "Unmute all matches (3)". The noun does not follow
  // the number, so 1 makes "Unmute all matches (1)".
  unmuteAll: (count: number): string => `Unmute all matches (${count})`,
  /** "Muted until 22:30" */
  mutedUntil: (time: string): string => `Muted until ${time}`,

  // Live: when the score bar shows.
  showScoreBar: 'Show the score bar',
  showScoreBarMoments: 'For big moments',
  showScoreBarAlways: 'For the whole match',
  showScoreBarAnimations: 'Only for animations',
  showScoreBarOff: 'Off',
  showScoreBarMomentsLine:
    'The score bar appears for the start, the big moments and the breaks of a match you follow, and leaves after a few seconds. Move the pointer onto it to keep it there.',
  showScoreBarAlwaysLine:
    'The score bar stays on top while a match you follow is live. You can drag it anywhere on your desktop.',
  showScoreBarAnimationsLine:
    'The score bar stays hidden and appears only while it plays an animation for a goal, a card or another moment. Sports without animations do not show it.',
  showScoreBarAnimationsOffLine:
    'Play moments in the score bar is off, so the score bar never appears. Turn it on below.',
  showScoreBarOffLine: "Live scores stay in the system tray and in Tallyfin's window.",
  // Picks the explanation that goes with the chosen way of showing the score bar.
  // `playsAnimations` matters to the 'animations' choice alone, and a caller that leaves it out
  // gets the text for animations that do play. The texts are read from SettingsCopy by name and
  // not through `this`, so the method also works when it is passed around on its own. For the same
  // reason a Linux wording of one of these lines would not come out here; SettingsLinuxWords has
  // none for them, so the answer is the same on both platforms.
  showScoreBarLine(choice: BarChoice, playsAnimations = true): string {
    // There is no default case on purpose of the types: under strict null checks, a new BarChoice
    // without a case here no longer fits the return type `string`, and the type check points to
    // this switch.
    switch (choice) {
      case 'moments':
        return SettingsCopy.showScoreBarMomentsLine
      case 'always':
        return SettingsCopy.showScoreBarAlwaysLine
      case 'animations':
        // This choice depends on a second setting. With 'animations' chosen and `playsAnimations`
        // false, nothing is left that could make the bar appear, so the text says that and sends
        // the person to the switch that brings it back. The other choices show the bar for other
        // reasons, or not at all, and need no such split.
        return playsAnimations
          ? SettingsCopy.showScoreBarAnimationsLine
          : SettingsCopy.showScoreBarAnimationsOffLine
      // Here the text tells where live scores can still be found, since the bar itself is gone.
      case 'off':
        return SettingsCopy.showScoreBarOffLine
    }
  },
  scoreBarNeedsXWayland: 'To use the score bar, turn off Run as a Wayland app.',

  // Live: where and how it shows, and what it plays.
  hideOverFullScreen: 'Hide the score bar while an app is full screen',
  showOn: 'Show on',
  countdown: 'Show the next match in the last hour before it starts',
  scoreBarSize: 'Size of the score bar',
  scoreBarSizeLine:
    "You can also drag the score bar's corner, or hold Ctrl and turn the mouse wheel over it.",
  /** "120 %" */
  scoreBarSizeValue: (scale: number): string => `${Math.round(scale * 100)} %`,
  resetScoreBar: "Reset the score bar's size and place",
  scoreBarShortcut: 'Show or hide the score bar with Ctrl+Alt+Shift+T',
  scoreBarShortcutTaken: 'Another app already uses this shortcut, so it does not work in Tallyfin.',
  keepScoreBarOnTop: 'Keep the score bar on top of other windows',
  keepScoreBarOnTopLine: 'A game that has the whole screen to itself can still cover it.',
  scenes: 'Play moments in the score bar',
  scenesLine:
    "When a goal, a card or another moment happens in a match you follow, the score bar opens and draws it. With Windows' animation effects off, it shows a still picture instead.",
  moodTitle: 'Celebrate and commiserate with your teams',
  moodLine:
    'Confetti when a team or player you follow scores or wins; a quieter scene when they concede or lose.',
  runAsWaylandApp: 'Run as a Wayland app',
  runAsWaylandAppLine:
    'Text is sharper on scaled displays, but the score bar and its animations are off while this is on. Tallyfin starts again when you change it.',

  // The score bar itself.
  hiddenInFullScreen: 'Hidden in full screen',
  showThisTime: 'Show this time',
  keepOnScreen: 'Keep on screen',
  turnOffScoreBar: 'Turn off the score bar',

  // Calendar and health.
  calendarFeed: 'Calendar feed',
  calendarFeedLine: 'Subscribe in your calendar app. Holds your football and esports teams and competitions.',
  noFeedLink: 'Follow a football or esports team or competition to make a feed link.',
  copyLink: 'Copy link',
  copied: 'Copied',
  checkNow: 'Check Now',

  // About.
  feedbackLine: "Tell Tallyfin what works, what doesn't, and what you'd like to see.",
  licenceLink: 'Read the licence',

  /** Every text that Settings may show from here and from the menus in it. */
  all: (): string[] => [
    ...Object.values(SettingsCopy).filter((word) => typeof word === 'string'),
    ...allSport.flatMap((sport) => [
      SettingsSportSection.title({ sport }),
      SettingsSportSection.muteLabel({ sport }),
      SettingsSportSection.soundLabel({ sport }),
    ]),
    ...DigestSettingsText.all(),
    ...allAlarmStreamOpening.map(AlarmStreamOpening.title),
    ...Object.values(ShortcutMenu).filter((word) => typeof word === 'string'),
  ],
}

/**
 * The texts that must read differently on Linux, under the same keys as in SettingsCopy. The type
 * is partial, so a key that is missing here is no error; it means that the Windows wording suits
 * Linux too. A key that SettingsCopy lacks is refused by the type check, so renaming an entry
 * there means renaming it here. Whoever edits one of these five texts in SettingsCopy should look
 * at its counterpart: keepAwakeCaption, for one, says "PC" there and "computer" here, and the rest
 * of the sentence is the same.
 */
export const SettingsLinuxWords: Partial<typeof SettingsCopy> = {
  timeSensitive: 'Time-sensitive alerts (can break through Do Not Disturb)',
  keepAwakeForAlarms: 'Keep the computer awake before alarms (on mains power)',
  keepAwakeCaption: 'A computer that is asleep or shut cannot ring. Keep it awake and open.',
  scoreBarShortcutTaken: 'Your desktop did not let Tallyfin use this shortcut.',
  scenesLine:
    "When a goal, a card or another moment happens in a match you follow, the score bar opens and draws it. With animations turned off in your system's settings, it shows a still picture instead.",
}

/**
 * The way to get the words for a given platform; without an argument it is Windows. The result has
 * the type of SettingsCopy, so code that shows Settings can take either one without knowing the
 * platform. Code that reads SettingsCopy directly gets the Windows wording wherever it runs, which
 * only matters for the keys that SettingsLinuxWords also has, such as `scenesLine`.
 */
export const settingsCopyFor = (platform: CopyPlatform = 'windows'): typeof SettingsCopy =>
  withPlatformWords(platform, SettingsCopy, SettingsLinuxWords)
