import { DigestSettings } from '../../settings/DigestSettings'
import { RenderText } from '../../text/RenderText'
import type { ClockStyle } from '../../time/ClockStyle'

/** In the order of the days that the settings count from 1. */
const dayNames = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']

/** When the digests come, in words. */
export const DigestSettingsText = {
  dayNames,

  /** A day that there isn't reads as the one that the plan starts out with. */
  dayName: (day: number): string => dayNames[day - 1] ?? dayNames[DigestSettings.make().weeklyDay - 1]!,

  /** "Mondays at 09:00, overnight at 08:00" */
  summary(digests: DigestSettings, clock: ClockStyle = 'twentyFourHour'): string {
    const { weeklyEnabled, overnightEnabled } = digests
    const weekly = `${DigestSettingsText.dayName(digests.weeklyDay)}s at ${time(digests.weeklyMinute, clock)}`
    const overnight = `at ${time(digests.overnightMinute, clock)}`
    if (weeklyEnabled) return overnightEnabled ? `${weekly}, overnight ${overnight}` : weekly
    return overnightEnabled ? `Overnight ${overnight}` : 'Off'
  },

  all(): string[] {
    const digests = DigestSettings.make()
    const summaries = [true, false].flatMap((weeklyEnabled) =>
      [true, false].map((overnightEnabled) =>
        DigestSettingsText.summary({ ...digests, weeklyEnabled, overnightEnabled }),
      ),
    )
    return [...dayNames, ...summaries]
  },
}

function time(minute: number, clock: ClockStyle): string {
  return RenderText.time(Math.floor(minute / 60), minute % 60, clock)
}
