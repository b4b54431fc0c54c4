import { compareTuples } from '../base/compareTuples'
import { suffix } from '../happenings/momentValues'
import type { Event } from '../model/Event'
import { type Incident, IncidentType, type Side, sides } from '../model/Incident'

/** A football match in the order of play. */
export interface FootballCourse {
  played: Incident[]
  /** The penalties of the shoot-out, which count in no score. */
  kicks: Incident[]
}

/** The minute under which most services list a shoot-out. */
const shootOutMinute = 120
/** None is taken before. */
const normalTime = 90

export function footballCourse(event: Event): FootballCourse {
  const kicks = kicksOf(event)
  const played = event.incidents
    .filter((incident) => !kicks.includes(incident))
    .toSorted((a, b) => compareTuples([a.minute, a.extra ?? 0], [b.minute, b.extra ?? 0]))
  return { played, kicks }
}

/** Many services list the kicks among the goals, and some don't. */
function kicksOf({ score, segments, incidents }: Event): Incident[] {
  const shootOut = segments.find(({ label }) => label === 'PEN')
  if (!shootOut) return []
  const listed = goalsOf(incidents, 'home') + goalsOf(incidents, 'away')
  const areListed = listed > (score.home ?? 0) + (score.away ?? 0)
  const scored = sides.flatMap((side) => {
    const penalties = incidents.filter(
      (each) => each.type === 'penaltyGoal' && each.side === side && each.minute >= normalTime,
    )
    return areListed ? suffix(penalties, shootOut[side] ?? 0) : []
  })
  const begun = Math.min(shootOutMinute, ...scored.map(({ minute }) => minute))
  return incidents.filter(
    (each) => scored.includes(each) || (each.type === 'missedPenalty' && each.minute >= begun),
  )
}

function goalsOf(incidents: readonly Incident[], side: Side): number {
  return incidents.filter((incident) => incident.side === side && IncidentType.isGoal(incident.type)).length
}
