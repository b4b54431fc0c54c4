/*
 * Raises the football alerts between two copies of a match: kick-off, red cards and goals with
 * scorers, goals known only from the score, goals taken back, then full time. `GoalTrail` sorts
 * the goal news into `named` and `scored`, so that a goal already told by its score gets its
 * scorer as a silent follow-up. `resolveGoal` later fits that follow-up to what was really
 * delivered.
 */
import { AlertCandidate } from '../happenings/AlertCandidate'
import { GoalScore } from '../happenings/GoalScore'
import { type GoalNews, GoalTrail } from '../happenings/GoalTrail'
import { IncidentDiff } from '../happenings/IncidentDiff'
import { DeliveredLog } from '../model/DeliveredLog'
import { type Event, Phase } from '../model/Event'
import { sides } from '../model/Incident'
import { finalAlerts, startAlerts } from './matchChange'

/** A goal's score often comes a tick or two before its scorer. `goals` is what was known up to the earlier copy. */
export function footballCandidates(previous: Event, current: Event, goals?: GoalTrail): AlertCandidate[] {
  const { news } = GoalTrail.follow(goals, previous, current)
  return [
    ...startAlerts('kickoff', previous, current),
    ...incidentAlerts(previous, current, news),
    ...scoreAlerts(previous, current, news),
    ...finalAlerts('fullTime', previous, current),
  ]
}

/** Settles how a goal is told by what this person has heard of it. */
export function resolveGoal(candidate: AlertCandidate, delivered: DeliveredLog): AlertCandidate {
  const { goalStage, notificationIdentifier: banner, event, incident } = candidate
  if (goalStage !== 'scorer' || banner === undefined || !event) return candidate
  // If the score banner never reached this person, the scorer is told as an ordinary goal. If it
  // was delivered quietly, the follow-up doesn't notify either.
  if (!DeliveredLog.contains(delivered, banner)) return AlertCandidate.forEvent('goal', event, { incident })
  return DeliveredLog.isQuiet(delivered, banner) ? { ...candidate, notifies: false } : candidate
}

function incidentAlerts(previous: Event, current: Event, { named }: GoalNews): AlertCandidate[] {
  const reds = IncidentDiff.diff(previous, current).fresh.filter(({ type }) => type === 'red')
  return current.incidents.flatMap((incident) => {
    if (reds.includes(incident)) return [AlertCandidate.forEvent('redCard', current, { incident })]
    const goal = named.find((each) => each.incident === incident)
    if (!goal) return []
    const candidate = AlertCandidate.forEvent('goal', current, { incident })
    if (goal.banner === undefined) return [candidate]
    // The score banner already told this goal, so a row without a usable name adds nothing.
    if (!GoalScore.isKnownPlayer(incident.player)) return []
    // The scorer takes the place of the banner that told the score.
    const { banner: notificationIdentifier, side: goalSide } = goal
    return [{ ...candidate, goalStage: 'scorer', goalSide, notificationIdentifier, silent: true }]
  })
}

/** One banner for each side, however far its score moved. */
function scoreAlerts(previous: Event, current: Event, { scored }: GoalNews): AlertCandidate[] {
  const change = new GoalScore.Change(previous, current)
  const copies = [previous, current]
  const isPlayed = copies.every(({ status }) => Phase.isInPlay(status.phase))
  // The earlier copy must be in play: a match first seen in play at 1-0 raises no goal, while one
  // that finishes on the same tick as its last goal still does. A fall needs both copies in play,
  // so a score lowered after the end isn't told as disallowed.
  const isGoal = Phase.isInPlay(previous.status.phase) && GoalScore.isGoalFromPlay(previous, current, change)
  return [
    ...sides
      .filter((side) => isGoal && scored[side].length > 0 && previous.score[side] !== undefined)
      .map((side) => ({ ...AlertCandidate.scoreFirst(current, side), coveredIds: scored[side] })),
    ...sides
      .filter((side) => isPlayed && !copies.some(IncidentDiff.inShootout) && change.fell(side))
      .map((side) => AlertCandidate.goalDisallowed(current, side, GoalScore.goals(previous.score, side))),
  ]
}
