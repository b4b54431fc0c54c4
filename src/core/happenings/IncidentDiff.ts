import type { Event } from '../model/Event'
import { type Incident, IncidentType } from '../model/Incident'

/** Whether an incident of the earlier copy and one of the later copy are the same happening. */
export type PairingTest = (old: Incident, next: Incident) => boolean

/** What became of the incidents between two copies. An incident that both list is in none of these. */
export interface IncidentChanges {
  fresh: Incident[]
  /** Corrections: the provider's ids hold player and minute, so a corrected incident has a new id. */
  rekeyed: { new: Incident; old: Incident }[]
  withdrawn: Incident[]
  shootoutKicks: Incident[]
}

export const IncidentDiff = {
  inShootout: ({ status }: Event): boolean => status.periodLabel === 'PEN' || status.detail === 'Penalties',

  diff(previous: Event, current: Event, matches: PairingTest = sameTeamIncident): IncidentChanges {
    const changes: IncidentChanges = { fresh: [], rekeyed: [], withdrawn: [], shootoutKicks: [] }
    const before = idsOf(previous)
    const now = idsOf(current)
    const vanished = previous.incidents.filter(({ id }) => !now.has(id))
    const shootout = IncidentDiff.inShootout(current)
    for (const incident of current.incidents) {
      if (before.has(incident.id)) continue
      if (shootout && (incident.type === 'penaltyGoal' || incident.type === 'missedPenalty')) {
        changes.shootoutKicks.push(incident)
        continue
      }
      const index = vanished.findIndex((old) => matches(old, incident))
      if (index < 0) changes.fresh.push(incident)
      else changes.rekeyed.push({ new: incident, old: vanished.splice(index, 1)[0]! })
    }
    changes.withdrawn = vanished
    return changes
  },

  /** By player id, never by name. A yellow card that turns red is a new booking. */
  samePlayerIncident(old: Incident, next: Incident): boolean {
    return old.playerId !== undefined && old.playerId === next.playerId && alike(old, next)
  },

  minuteDistance,
}

/** Goals of every type may correct one another; any other type only itself. */
export function pairingClass(type: IncidentType): string {
  return IncidentType.isGoal(type) ? 'goal' : type
}

function sameTeamIncident(old: Incident, next: Incident): boolean {
  // The provider may credit either team with an own goal.
  const flipped = (old.type === 'ownGoal') !== (next.type === 'ownGoal')
  return (old.side === next.side || flipped) && alike(old, next)
}

function alike(old: Incident, next: Incident): boolean {
  return pairingClass(old.type) === pairingClass(next.type) && minuteDistance(old, next) <= 3
}

function minuteDistance(a: Incident, b: Incident): number {
  return Math.abs(a.minute + (a.extra ?? 0) - b.minute - (b.extra ?? 0))
}

function idsOf(match: Event): Set<string> {
  return new Set(match.incidents.map(({ id }) => id))
}
