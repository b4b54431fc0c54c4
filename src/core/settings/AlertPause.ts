import { allSport } from '../model/Sport'
import { HOUR } from '../time/iso'
import { LocalDay } from '../time/LocalDay'
import type { AppSettings } from './AppSettings'
import { otherSports } from './otherSportsMuted'

export const allAlertPauseLength = ['hour', 'tomorrow'] as const
export type AlertPauseLength = (typeof allAlertPauseLength)[number]

type Muted = Pick<AppSettings, 'temporaryMutes'>

/** A pause of all alerts is a temporary mute of every sport, which ends by itself. */
export const AlertPause = {
  /** Match night spares the sport of its match, so its mutes never read as a pause. */
  pausedUntil(settings: Muted, now: number): number | undefined {
    const end = pauseEnd(settings)
    return end > now ? end : undefined
  },

  end: (length: AlertPauseLength, now: number, timeZone: string): number =>
    length === 'hour' ? now + HOUR : LocalDay.startOfLaterDay(now, 1, timeZone),

  /** Changes the settings in place. It replaces the pause before it; a longer mute of a sport stays. */
  pause(settings: Muted, end: number): void {
    const { temporaryMutes } = settings
    const replaced = pauseEnd(settings)
    for (const sport of allSport) {
      const muted = temporaryMutes[sport] ?? 0
      temporaryMutes[sport] = muted > replaced ? Math.max(muted, end) : end
    }
  },

  /** Changes the settings in place. What match night mutes stays muted. */
  resume({ temporaryMutes, matchNight }: Muted & Pick<AppSettings, 'matchNight'>): void {
    const kept = matchNight ? otherSports(matchNight.eventId) : []
    for (const sport of allSport) if (!kept.includes(sport)) delete temporaryMutes[sport]
  },
}

/** A pause lasts for as long as every sport is muted. */
function pauseEnd({ temporaryMutes }: Muted): number {
  return Math.min(...allSport.map((sport) => temporaryMutes[sport] ?? 0))
}
