import { allSport } from '../../model/Sport'
import { AlarmStreamOpening, allAlarmStreamOpening } from '../../settings/AlarmStreamOpening'
import { type CopyPlatform, withPlatformWords } from '../../text/copyPlatform'
import { ShortcutMenu } from '../alerts/ShortcutMenu'
import { DigestSettingsText } from './DigestSettingsText'
import { SettingsSportSection } from './SettingsSportSection'

const words = {
  // General.
  yourSports: 'Your sports',
  yourSportsCaption: 'They come first everywhere in Tallyfin.',
  spoilers: 'Spoilers',
  spoilersCaption:
    'Watch later on a match keeps its result hidden everywhere until you mark it watched. Catch up in Following lists those matches, and keeps a watched one for 30 days.',
  clearWatchHistory: 'Clear watch history',
  copyPackLink: 'Copy pack link',
  packLinkCaption: 'A pack link holds only the ids of what you follow.',
  noPackLink: 'Follow a team or competition to make a pack link.',
  exportFollows: 'Export follows…',
  importFollows: 'Import follows…',
  exportFileName: 'My follows.tallyfin',

  // Alerts: levels, reminders and alarms.
  alertLevels: 'Alert levels',
  alertLevelsFooter:
    'A team, player or league can have its own level, set on its page. A league without one plays its big moments on the score bar, with no reminders or alerts. Quiet hours, mutes and Just remind me still come first.',
  teamsAndPlayers: 'Teams and players',
  sameAsDefault: 'Same as default',
  reminders: 'Reminders',
  remindersFooter: 'Every follow without its own reminder uses these.',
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
}

/** The words of Settings on follows, hidden results and alerts; all others are in `SettingsPageCopy`. Written for Windows. */
export const SettingsCopy = {
  ...words,

  /** "Muted until 22:30" */
  mutedUntil: (time: string): string => `Muted until ${time}`,

  /** Every text that Settings may show from here and from the menus in it. */
  all: (): string[] => [
    ...Object.values(words),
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

export const SettingsLinuxWords: Partial<typeof SettingsCopy> = {
  keepAwakeForAlarms: 'Keep the computer awake before alarms (on mains power)',
  keepAwakeCaption: 'A computer that is asleep or shut cannot ring. Keep it awake and open.',
}

export const settingsCopyFor = (platform: CopyPlatform = 'windows'): typeof SettingsCopy =>
  withPlatformWords(platform, SettingsCopy, SettingsLinuxWords)
