import { EntityID } from '../model/EntityID'
import { allSport, type BySport, type Sport } from '../model/Sport'

type Mutes = Readonly<BySport<number>>

/** The temporary mutes with every sport but the match's own muted until then, or without theirs. */
export function otherSportsMuted(
  mutes: Mutes,
  eventId: string,
  until: number | undefined,
  now: number,
): BySport<number> {
  // Only a pause of all alerts mutes every sport, the match's own included: it lasts until its own end.
  const pauseEnd = Math.min(...allSport.map((sport) => mutes[sport] ?? 0))
  const end = Math.max(until ?? 0, pauseEnd)
  const next = { ...mutes }
  for (const sport of otherSports(eventId)) {
    if (end > now) next[sport] = end
    else delete next[sport]
  }
  return next
}

/** What match night mutes: every sport but its match's own. */
export function otherSports(eventId: string): Sport[] {
  const own = EntityID.sport(eventId)
  return allSport.filter((sport) => sport !== own)
}
