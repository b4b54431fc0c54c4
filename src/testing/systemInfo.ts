import type { SystemInfo } from '../shared/SystemInfo'

/** A computer in Great Britain, with Windows. */
export const systemInfo: SystemInfo = {
  platform: 'win32',
  appVersion: '1.0.0',
  theme: 'light',
  highContrast: false,
  reducedMotion: true,
  region: 'GB',
  locale: 'en-GB',
  timeZone: 'UTC',
  backdropMaterials: false,
}
