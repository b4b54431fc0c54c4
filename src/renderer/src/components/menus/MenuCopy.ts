/** The words of a match's menus that no other part of the program says. */
export const MenuCopy = {
  alerts: (level: string) => `Alerts: ${level}`,
  reminders: 'Reminders',
  remindersFor: (fixture: string) => `Reminders for ${fixture}`,
  custom: 'Custom',
  off: 'Off',
  alarm: 'Alarm',
  alarmForMatch: 'Alarm for this match',
  matchNight: 'Match night',
  matchNightLine: (rings: boolean) =>
    rings ? 'Rings at the start and mutes other sports.' : 'Mutes other sports.',
  openStream: 'Open the stream at kick-off',
  moreStreams: 'More streams',
  copyLink: 'Copy link',
} as const
