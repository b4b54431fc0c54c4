import type { Event } from '../model/Event'
import { sides } from '../moments/momentValues'
import { DeliveredLog } from '../snapshot/DeliveredLog'
import { AlertCandidate } from './AlertCandidate'
import { GoalScore } from './GoalScore'

/**
 * The last word on a side was that its goal is ruled out, and now its score rises: that is news, though the goal
 * itself was told before. `alerts` are those that the match raises anyway.
 */
export function goalsGivenAgain(
  previous: Event,
  current: Event,
  alerts: readonly AlertCandidate[],
  delivered: DeliveredLog,
): AlertCandidate[] {
  const change = new GoalScore.Change(previous, current)
  const scorers = sides.filter((side) => change.rose(side))
  const isTold = alerts.some(({ kind, id }) => kind === 'goal' && !DeliveredLog.contains(delivered, id))
  if (scorers.length === 0 || isTold || !GoalScore.isGoalFromPlay(previous, current, change)) return []

  const goal = `${current.id}:goal:`
  const lastWord = delivered.order.findLast((id) => id.startsWith(goal) && !id.endsWith(':scorer'))
  const banners = scorers
    .filter((side) => lastWord?.startsWith(`${goal}off-${side}`))
    .map((side) => AlertCandidate.scoreFirst(current, side))
  // All of it may happen within one minute of the match, which the banner is named by.
  for (const { id } of banners) DeliveredLog.removeAll(delivered, (told) => told.startsWith(id))
  return banners
}
