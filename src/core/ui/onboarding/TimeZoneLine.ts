import type { AppSettings } from '../../settings/AppSettings'
import { settingsTimeZone } from '../../settings/settingsTimeZone'
import type { CopyPlatform } from '../../text/copyPlatform'

export interface TimeZoneChoice {
  /** Absent for the system's zone. */
  identifier?: string
  title: string
}

const common: readonly string[] = [
  'Europe/London',
  'Europe/Paris',
  'Europe/Berlin',
  'Europe/Madrid',
  'Europe/Istanbul',
  'America/New_York',
  'America/Chicago',
  'America/Los_Angeles',
  'America/Sao_Paulo',
  'Asia/Kolkata',
  'Asia/Shanghai',
  'Asia/Seoul',
  'Asia/Tokyo',
  'Australia/Sydney',
]

/** Says which zone the times of the week are in, and offers the others. */
export const TimeZoneLine = {
  common,

  text: (settings: Pick<AppSettings, 'timeZoneId'>, systemIdentifier: string): string =>
    `Times shown in ${TimeZoneLine.city(settingsTimeZone(settings, () => systemIdentifier))} time`,

  /** "New York" of "America/New_York" */
  city: (identifier: string): string =>
    (
      identifier
        .split('/')
        .filter((part) => part !== '')
        .at(-1) ?? identifier
    ).replaceAll('_', ' '),

  /** `all` may be empty where the system can't list its zones. */
  choices(
    systemIdentifier: string,
    all: readonly string[],
    platform: CopyPlatform = 'windows',
  ): TimeZoneChoice[] {
    const computer = platform === 'linux' ? 'This computer' : 'This PC'
    return [
      { title: `${computer} (${TimeZoneLine.city(systemIdentifier)})` },
      ...[...new Set([...common, ...all])].map((identifier) => ({ identifier, title: identifier })),
    ]
  },
}
