import {
  codecApi,
  enumCodec,
  intCodec,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import type { Event } from '../model/Event'
import { type Incident, IncidentType, otherSide, Side, sides } from '../model/Incident'
import { GoalScore } from './GoalScore'
import { IncidentDiff } from './IncidentDiff'

const state = enumCodec([
  'counted',
  /** Listed, and its score is yet to come. */
  'ahead',
  'takenBack',
  /** Ruled out before it was known. */
  'withheld',
])

const goal = codecApi(
  struct({
    /** The side it counts for. */
    side: required(Side.codec),
    state: required(state),
    /** Of its row, else the one in which the score rose. */
    minute: optional(intCodec),
    /** The id of the incident that names it, which may be gone from the list. */
    row: optional(stringCodec),
    /** The id of the alert that tells a goal whose scorer has no name yet. */
    banner: optional(stringCodec),
  }),
)
/** A goal that a football match ever listed or counted, with what became of it. */
export type KnownGoal = TypeOf<typeof goal>

/** Of one side. No match has seen as many: a higher score is wrong data. */
const mostGoals = 200
/** Minutes from a goal to the decision on it, at most. */
const longestReview = 10
/** Minutes from a goal to the look that finds its score, at most. */
const longestDelay = 5

export const KnownGoal = {
  ...goal,

  /** By the rules of the game, an own goal counts for the other side. */
  ofRow: ({ id, type, side, minute }: Incident): KnownGoal => ({
    side: type === 'ownGoal' ? otherSide(side) : side,
    state: 'ahead',
    minute,
    row: id,
  }),

  /** What a copy shows by itself: its score counts the earliest goals. */
  ofCopy(copy: Event): KnownGoal[] {
    const isShootout = IncidentDiff.inShootout(copy)
    const goals = copy.incidents
      .filter(({ type }) => IncidentType.isGoal(type) && !(isShootout && type === 'penaltyGoal'))
      .sort(byTime)
      .map(KnownGoal.ofRow)
    for (const side of sides) {
      const score = KnownGoal.score(copy, side)
      const listed = goals.filter((goal) => goal.side === side)
      for (const goal of listed.slice(0, score)) goal.state = 'counted'
      for (let count = listed.length; count < score; count++) goals.push({ side, state: 'counted' })
    }
    return goals
  },

  score: ({ score }: Event, side: Side): number =>
    Math.min(Math.max(GoalScore.goals(score, side), 0), mostGoals),

  /**
   * The goals that the referee took back, by the decisions that a copy lists. Each is on the last goal before it, even
   * if that is listed no longer: then it says nothing of the others.
   */
  ruledOut(goals: readonly KnownGoal[], { incidents }: Event): Set<KnownGoal> {
    const ruledOut = new Set<KnownGoal>()
    const players = new Map(incidents.map(({ id, playerId }) => [id, playerId]))
    for (const { type, subtype, side, minute, playerId } of incidents) {
      if (type !== 'var' || subtype !== 'goalCancelled') continue
      const review = (goal: KnownGoal) => minute - (goal.minute ?? Number.NaN)
      const isOn = (goal: KnownGoal) => {
        const scorer = goal.row === undefined ? undefined : players.get(goal.row)
        const isOther = scorer !== undefined && playerId !== undefined && scorer !== playerId
        // A score may have been seen some minutes after its goal.
        const isAfter = review(goal) >= (goal.row === undefined ? -longestDelay : 0)
        return (
          goal.side === side && isAfter && review(goal) <= longestReview && !isOther && !ruledOut.has(goal)
        )
      }
      const [last] = goals.filter(isOn).sort((a, b) => Math.abs(review(a)) - Math.abs(review(b)))
      if (last) ruledOut.add(last)
    }
    return ruledOut
  },
}

export function byTime(a: Incident, b: Incident): number {
  return a.minute - b.minute || (a.extra ?? 0) - (b.extra ?? 0)
}
