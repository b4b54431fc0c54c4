import { type Event, Phase } from '../model/Event'
import { type Incident, IncidentType, type Side } from '../model/Incident'
import { sides } from '../moments/momentValues'
import { AlertCandidate } from './AlertCandidate'
import { GoalScore, type GoalScoreChange } from './GoalScore'
import { IncidentDiff } from './IncidentDiff'
import { finalAlerts, startAlerts } from './matchChange'
import { ruledOutGoals } from './ruledOutGoals'

/** A goal's score often comes a tick or two before its scorer, so each side is told on its own evidence. */
export function footballCandidates(previous: Event, current: Event): AlertCandidate[] {
  const change = new GoalScore.Change(previous, current)
  const ruledOut = ruledOutGoals(current)
  const fresh = IncidentDiff.diff(previous, current).fresh.filter((incident) => !ruledOut.has(incident))
  const goals = Object.fromEntries(sides.map((side) => [side, goalsOf(side, fresh, change)])) as Goals
  return [
    ...startAlerts('kickoff', previous, current),
    ...fresh.flatMap((incident) => incidentAlerts(incident, current, goals, change)),
    ...sides
      .filter((side) => isScoreAlone(previous, current, side, goals, change))
      .map((side) => AlertCandidate.scoreFirst(current, side)),
    ...sides
      .filter((side) => isTakenBack(previous, current, side, change))
      .map((side) => AlertCandidate.goalDisallowed(current, side, GoalScore.goals(previous.score, side))),
    ...finalAlerts('fullTime', previous, current),
  ]
}

type Goals = Record<Side, Incident[]>

/** The fresh goals that count for a side, in the order of play. */
function goalsOf(side: Side, fresh: readonly Incident[], change: GoalScoreChange): Incident[] {
  return fresh
    .filter(
      (incident) => IncidentType.isGoal(incident.type) && GoalScore.beneficiary(incident, change) === side,
    )
    .sort((a, b) => timeOf(a) - timeOf(b))
}

function incidentAlerts(
  incident: Incident,
  current: Event,
  goals: Goals,
  change: GoalScoreChange,
): AlertCandidate[] {
  if (incident.type === 'red') return [AlertCandidate.forEvent('redCard', current, { incident })]
  if (!IncidentType.isGoal(incident.type)) return []
  const goal = AlertCandidate.forEvent('goal', current, { incident })
  // Goals beyond the rise of the score are the earliest: their score came on an earlier tick.
  const goalSide = sides.find((side) => {
    const late = goals[side].length - change.rise(side)
    return late > 0 && goals[side].slice(0, late).includes(incident)
  })
  return [goalSide ? { ...goal, goalStage: 'scorerPending', goalSide } : goal]
}

/** Whether the score of a side rose by more than the goals that the service lists. */
function isScoreAlone(
  previous: Event,
  current: Event,
  side: Side,
  goals: Goals,
  change: GoalScoreChange,
): boolean {
  const told =
    goals[side].length + GoalScore.pendingGoals(previous, side) + GoalScore.pendingOwnGoals(previous)
  return (
    Phase.isInPlay(previous.status.phase) &&
    previous.score[side] !== undefined &&
    change.rise(side) > told &&
    GoalScore.isGoalFromPlay(previous, current, change)
  )
}

function isTakenBack(previous: Event, current: Event, side: Side, change: GoalScoreChange): boolean {
  const isPlayed = [previous, current].every(
    (copy) => Phase.isInPlay(copy.status.phase) && !IncidentDiff.inShootout(copy),
  )
  return isPlayed && change.fell(side)
}

function timeOf({ minute, extra = 0 }: Incident): number {
  return minute + extra
}
