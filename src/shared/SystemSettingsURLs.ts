/** The pages of Windows Settings that Tallyfin's own screens open. */
export const SystemSettingsURLs = {
  /** Every application's notifications: no link names one application. */
  notificationsPage: 'ms-settings:notifications',
  calendarPrivacy: 'ms-settings:privacy-calendar',
  startupApps: 'ms-settings:startupapps',
  taskbar: 'ms-settings:taskbar',
  focus: 'ms-settings:quiethours',
} as const
