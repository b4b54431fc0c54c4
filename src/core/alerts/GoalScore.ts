import { type Event, Phase, type Score } from '../model/Event'
import type { Incident, Side } from '../model/Incident'
import { otherSide, sides } from '../moments/momentValues'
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

  /**
   * The goals that the copy listed beyond its own score: that much of a later rise is the score catching up.
   * Own goals don't count, since either team may be credited.
   */
  pendingGoals: (previous: Event, side: Side): number => Math.max(0, beyondScore(previous, side)),

  /** The own goals listed ahead of their score, whichever team it is to come to. */
  pendingOwnGoals(previous: Event): number {
    const own = previous.incidents.filter(({ type }) => type === 'ownGoal').length
    // Goals that the score counts and no other row explains.
    const counted = (side: Side) => Math.max(0, -beyondScore(previous, side))
    return Math.max(0, own - counted('home') - counted('away'))
  },

  /** The rows that `pendingGoals` counts, each with its place in the copy's incidents. */
  pendingGoalRows(previous: Event, side: Side): { offset: number; element: Incident }[] {
    const penaltiesCount = !IncidentDiff.inShootout(previous)
    return previous.incidents
      .map((element, offset) => ({ offset, element }))
      .filter(({ element }) => element.side === side)
      .filter(({ element: { type } }) => type === 'goal' || (type === 'penaltyGoal' && penaltiesCount))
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

/** The decisions that took a side's goals back. */
export function cancellations({ incidents }: Event, side: Side): Incident[] {
  return incidents.filter(
    (incident) => incident.side === side && incident.type === 'var' && incident.subtype === 'goalCancelled',
  )
}

/** How many more goals a copy lists for a side than its score counts; below 0 when it lists too few. */
function beyondScore(event: Event, side: Side): number {
  const listed = GoalScore.pendingGoalRows(event, side).length - cancellations(event, side).length
  return listed - GoalScore.goals(event.score, side)
}
