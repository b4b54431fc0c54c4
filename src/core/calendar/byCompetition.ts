import type { Event } from '../model/Event'

/** The matches of each competition together, the competitions in the order of their first match. */
export function byCompetition(matches: readonly Event[]): Event[][] {
  const groups = new Map<string, Event[]>()
  for (const match of matches) {
    const group = groups.get(match.competitionId)
    if (group) group.push(match)
    else groups.set(match.competitionId, [match])
  }
  return [...groups.values()]
}
