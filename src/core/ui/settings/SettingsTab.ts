/** The groups of Settings, in the order in which they stand on its page. */
export const allSettingsTab = ['general', 'alerts', 'live', 'calendar', 'about'] as const
export type SettingsTab = (typeof allSettingsTab)[number]

const titles: Record<SettingsTab, string> = {
  general: 'General',
  alerts: 'Alerts',
  live: 'Live',
  calendar: 'Calendar',
  about: 'About',
}

export const SettingsTab = {
  title: (tab: SettingsTab): string => titles[tab],
}
