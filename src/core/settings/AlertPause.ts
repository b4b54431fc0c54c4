import { allSport } from '../model/Sport'
import { LocalDay } from '../time/LocalDay'
import type { AppSettings } from './AppSettings'
import { otherSports } from './otherSportsMuted'

export const allAlertPauseLength = ['hour', 'tomorrow'] as const
export type AlertPauseLength = (typeof allAlertPauseLength)[number]

type Muted = Pick<AppSettings, 'temporaryMutes'>

const hour = 3_600_000

/** A pause of all alerts is a temporary mute of every sport, which ends by itself. */
export const AlertPause = {
  /** Match night spares the sport of its match, so its mutes never read as a pause. */
  pausedUntil({ temporaryMutes }: Muted, now: number): number | undefined {
    const end = Math.min(...allSport.map((sport) => temporaryMutes[sport] ?? 0))
    return end > now ? end : undefined
  },

  end: (length: AlertPauseLength, now: number, timeZone: string): number =>
    length === 'hour' ? now + hour : LocalDay.startOfDay(LocalDay.addDays(now, 1, timeZone), timeZone),

  /** Changes the settings in place. A longer mute that runs already stays. */
  pause({ temporaryMutes }: Muted, end: number): void {
    for (const sport of allSport) temporaryMutes[sport] = Math.max(temporaryMutes[sport] ?? 0, end)
  },

  /** Changes the settings in place. What match night mutes stays muted. */
  resume({ temporaryMutes, matchNight }: Muted & Pick<AppSettings, 'matchNight'>): void {
    const kept = matchNight ? otherSports(matchNight.eventId) : []
    for (const sport of allSport) if (!kept.includes(sport)) delete temporaryMutes[sport]
  },
}
