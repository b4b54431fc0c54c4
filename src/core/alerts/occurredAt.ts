import type { AlertCandidate } from '../happenings/AlertCandidate'
import type { Event } from '../model/Event'
import type { Incident } from '../model/Incident'
import { MatchLength } from '../renderers/MatchLength'
import { MINUTE, SECOND } from '../time/iso'

/** When a football incident happened, by its minute: the service sends no time of day. */
export function incidentTime({ minute, extra = 0 }: Incident, kickoff: number): number {
  const halfTime = minute > 45 ? 15 * MINUTE : 0
  const breakBeforeExtraTime = minute > 90 ? 5 * MINUTE : 0
  return kickoff + (minute + extra) * MINUTE + halfTime + breakBeforeExtraTime
}

/** When what a candidate tells happened, as far as that can be said. */
export function occurredAt({ kind, incident }: AlertCandidate, event: Event): number | undefined {
  const { startTime, incidents } = event
  switch (kind) {
    case 'kickoff':
    case 'matchLive':
    case 'start':
      return startTime
    case 'goal':
    case 'redCard':
    case 'playerGoal':
    case 'playerCard':
    case 'playerSub':
      return incident && incidentTime(incident, startTime)
    case 'fullTime':
      return Math.max(startTime + 105 * MINUTE, ...incidents.map((row) => incidentTime(row, startTime)))
    case 'final':
      return startTime + (MatchLength.expected(event) ?? 0) * SECOND + 60 * MINUTE
    default:
      return undefined
  }
}
