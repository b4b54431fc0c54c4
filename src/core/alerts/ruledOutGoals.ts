import type { Event } from '../model/Event'
import type { Incident } from '../model/Incident'
import { sides } from '../moments/momentValues'
import { cancellations, GoalScore } from './GoalScore'
import { IncidentDiff } from './IncidentDiff'

/**
 * The goals that a copy still lists though the referee took them back: each has the row of the decision, and the
 * score lacks it. Should one of them count after all, its score tells it.
 */
export function ruledOutGoals(event: Event): Set<Incident> {
  const ruledOut = new Set<Incident>()
  for (const side of sides) {
    const goals = GoalScore.pendingGoalRows(event, side).map(({ element }) => element)
    const missing = goals.length - GoalScore.goals(event.score, side)
    for (const decision of missing > 0 ? cancellations(event, side).slice(-missing) : []) {
      const distance = (goal: Incident) => IncidentDiff.minuteDistance(goal, decision)
      const [nearest] = goals.filter((goal) => !ruledOut.has(goal)).sort((a, b) => distance(a) - distance(b))
      if (nearest) ruledOut.add(nearest)
    }
  }
  return ruledOut
}
