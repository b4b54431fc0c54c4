import { type Event, Phase, type Score } from '../model/Event'
import { type Incident, otherSide, type Side, sides } from '../model/Incident'
import { IncidentDiff } from './IncidentDiff'

/** How the score moved between two copies of one match. */
export class GoalScoreChange {
  readonly previous: Score
  readonly current: Score
  readonly bothFinished: boolean

  constructor(previous: Event, current: Event) {
    this.previous = previous.score
    this.current = current.score
    this.bothFinished = previous.status.phase === 'finished' && current.status.phase === 'finished'
  }

  static goals(score: Score, side: Side): number {
    return score[side] ?? 0
  }

  static value(score: Score, side: Side): number | undefined {
    return score[side]
  }

  rose(side: Side): boolean {
    return this.rise(side) > 0
  }

  /** How many goals the side gained, a score that was missing counting as 0. */
  rise(side: Side): number {
    return Math.max(0, GoalScoreChange.goals(this.current, side) - GoalScoreChange.goals(this.previous, side))
  }

  /** Only a number can fall: a score that is missing on either copy can't. */
  fell(side: Side): boolean {
    const before = this.previous[side]
    const now = this.current[side]
    return before !== undefined && now !== undefined && now < before
  }
}

/** Reads a football score and its goals the same way for alerts and for moments. */
export const GoalScore = {
  Change: GoalScoreChange,
  goals: GoalScoreChange.goals,

  /** Whether a rise that only the score shows can be a goal from play. */
  isGoalFromPlay(previous: Event, current: Event, change: GoalScoreChange): boolean {
    const played = Phase.isInPlay(previous.status.phase) || Phase.isInPlay(current.status.phase)
    return (
      played &&
      !IncidentDiff.inShootout(previous) &&
      !IncidentDiff.inShootout(current) &&
      !sides.some((side) => change.fell(side))
    )
  },

  /** The side a goal counts for. An own goal counts for the side that rose alone, else for the opponents. */
  beneficiary(incident: Incident, change: GoalScoreChange): Side {
    const own = incident.side
    const other = otherSide(own)
    if (incident.type !== 'ownGoal') return own
    return change.rose(own) && !change.rose(other) ? own : other
  },

  /** Whether a player's name can be shown. */
  isKnownPlayer(name: string | undefined): boolean {
    const trimmed = name?.trim() ?? ''
    return trimmed !== '' && trimmed !== '?'
  },
}
