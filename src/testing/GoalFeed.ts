import { Random } from '../../service/season/Random'
import { type Incident, otherSide, type Side, sides } from '../core/model/Incident'
import { incident } from './MatchStory'

/** A goal as it was, and the minutes at which the feed learns of it. */
export interface TrueGoal {
  side: Side
  row: Incident
  /** When its row comes. Some never do. */
  listedAt: number
  countedAt: number
  /** When the referee takes it back, and when he gives it after all. */
  offAt: number
  backAt: number
  /** Whether the row of a goal that was taken back stays. */
  keepsRow: boolean
  decision?: Incident
}

const never = Number.POSITIVE_INFINITY

/** Half an hour of football with many goals, as a feed tells it: late, out of order, and with things taken back. */
export class GoalFeed {
  static readonly minutes = 45
  readonly goals: TrueGoal[] = []

  constructor(seed: number) {
    const random = new Random('goals', seed)
    // Some feeds list an own goal under the team that it counts for.
    const creditsOwnGoals = random.chance(0.5)
    const ownGoal = random.whole(0, 12)
    let minute = random.whole(1, 6)
    let countedAt = 0
    while (minute < 32) {
      const isOwn = this.goals.length === ownGoal
      // Nobody can say which side it counts for while another goal is still half known.
      if (isOwn) minute += 5
      const goal = goalAt(minute, random, `${this.goals.length + 1}`, isOwn && { creditsOwnGoals })
      // A score counts the goals in their order.
      goal.countedAt = Math.max(goal.countedAt, countedAt)
      if (goal.countedAt < goal.offAt) countedAt = goal.countedAt
      this.goals.push(goal)
      // Play goes on once the referee has decided.
      const decidedAt = [goal.backAt, goal.offAt, minute].find((time) => time !== never)!
      minute = decidedAt + random.whole(3, 9) + (isOwn ? 5 : 0)
    }
  }

  /** What the feed says at a minute. */
  at(minute: number): { score: [home: number, away: number]; incidents: Incident[] } {
    const [home = 0, away = 0] = sides.map(
      (side) => this.goals.filter((goal) => goal.side === side && TrueGoal.counts(goal, minute)).length,
    )
    const incidents = this.goals.flatMap((goal) => {
      const { row, decision, keepsRow, listedAt } = goal
      const isOff = TrueGoal.isOff(goal, minute)
      const isListed = listedAt <= minute && (keepsRow || !isOff)
      return [isListed ? [row] : [], isOff && decision ? [decision] : []].flat()
    })
    return { score: [home, away], incidents }
  }
}

export const TrueGoal = {
  isOff: ({ offAt, backAt }: TrueGoal, minute: number): boolean => offAt <= minute && minute < backAt,
  counts: (goal: TrueGoal, minute: number): boolean =>
    goal.countedAt <= minute && !TrueGoal.isOff(goal, minute),
  /** Whether the feed shows the goal in any way. */
  isKnown: (goal: TrueGoal, minute: number): boolean =>
    !TrueGoal.isOff(goal, minute) && (goal.countedAt <= minute || goal.listedAt <= minute),
  /** Whether a row ever named the goal while it stood. */
  isNamed: ({ listedAt, offAt, backAt }: TrueGoal): boolean =>
    listedAt !== never && (listedAt < offAt || backAt !== never),
}

function goalAt(
  minute: number,
  random: Random,
  number: string,
  own: false | { creditsOwnGoals: boolean },
): TrueGoal {
  const side = random.pick(sides)
  const listedSide = own && !own.creditsOwnGoals ? otherSide(side) : side
  const player = `${side === 'home' ? 'H' : 'A'}${number}`
  const type = own ? 'ownGoal' : random.pick(['goal', 'goal', 'penaltyGoal'] as const)
  const isOff = !own && random.chance(0.3)
  const offAt = isOff ? minute + random.whole(1, 4) : never
  const hasDecision = random.chance(0.7)
  return {
    side,
    row: incident(type, minute, player, { side: listedSide }),
    listedAt: random.chance(0.1) ? never : minute + random.pick([0, 0, 0, 1, 1, 2, 3, 4]),
    countedAt: minute + random.pick([0, 0, 0, 0, 1, 1, 2, 3]),
    offAt,
    backAt: isOff && random.chance(0.35) ? offAt + random.whole(1, 4) : never,
    keepsRow: hasDecision && random.chance(0.5),
    ...(hasDecision && {
      decision: incident('var', offAt, player, { side: listedSide, subtype: 'goalCancelled' }),
    }),
  }
}
