import type { Event } from '../model/Event'
import { type Incident, IncidentType } from '../model/Incident'
import { GoalScore } from './GoalScore'

/**
 * The match with an id of its own for each goal. The service's ids hold the player and the minute, so two goals may
 * share one while nobody knows who scored.
 */
export function withGoalIds(match: Event): Event {
  if (!match.incidents.some(isNameless)) return match
  return { ...match, incidents: match.incidents.map(withOwnId) }
}

function withOwnId(incident: Incident): Incident {
  const { id, side, extra = '' } = incident
  return isNameless(incident) ? { ...incident, id: `${id}:${side}${extra}` } : incident
}

function isNameless({ type, player }: Incident): boolean {
  return IncidentType.isGoal(type) && !GoalScore.isKnownPlayer(player)
}
