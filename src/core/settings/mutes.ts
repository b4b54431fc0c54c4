import { allSport, type BySport, type Sport } from '../model/Sport'

interface Settings {
  readonly mutedUntil: Readonly<Record<string, number>>
  readonly mutedSports: ReadonlySet<Sport>
  readonly temporaryMutes: Readonly<BySport<number>>
}

/** The matches muted at the instant. */
export function activeMutes({ mutedUntil }: Settings, now: number): Set<string> {
  return new Set(Object.keys(mutedUntil).filter((id) => mutedUntil[id]! > now))
}

/** The sports silenced at the instant, whether for good or for a while. */
export function mutedSports(settings: Settings, now: number): Set<Sport> {
  return new Set(allSport.filter((sport) => isMuted(settings, sport, now)))
}

export function isMuted(settings: Settings, sport: Sport, now: number): boolean {
  return settings.mutedSports.has(sport) || (settings.temporaryMutes[sport] ?? now) > now
}
