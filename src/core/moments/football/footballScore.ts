import { GoalScore } from '../../happenings/GoalScore'
import type { GoalNews } from '../../happenings/GoalTrail'
import type { IncidentChanges } from '../../happenings/IncidentDiff'
import { sameScore, statedWinner } from '../../happenings/momentValues'
import type { Event } from '../../model/Event'
import { type Side, sides } from '../../model/Incident'
import { MomentIdentity } from '../MomentIdentity'
import type { MomentKind } from '../MomentKind'
import { MomentLedger } from '../MomentLedger'
import type { MomentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'
import { correction, kicksBetween } from '../sports/scoreMoments'

/** The source that sends a shoot-out only as the totals of a segment, without its kicks. */
const highlightly = 'highlightly'
const penaltiesLabel = 'PEN'
/** Per side: one wrong total may not set off hundreds. */
const maxSegmentKicksPerTick = 30

const finishKinds = new Map<string | undefined, MomentKind>([
  [undefined, 'full_time'],
  ['AET', 'final_after_extra_time'],
  ['Penalties', 'shootout_final'],
  ['Awarded', 'awarded_result'],
  ['Walkover', 'walkover'],
])

/** None for an end in words that aren't known. */
export function footballFinishKind({ status }: Pick<Event, 'status'>): MomentKind | undefined {
  return finishKinds.get(status.detail)
}

/** The goals of a shoot-out, read from its totals. */
export function segmentKicks(
  previous: Event,
  current: Event,
  { shootoutKicks }: IncidentChanges,
  make: MomentMaker,
): SportsMoment[] {
  const shootout = ({ segments }: Event) => segments.find(({ label }) => label === penaltiesLabel)
  if (current.source !== highlightly || shootoutKicks.length > 0) return []
  return kicksBetween(shootout(previous), shootout(current), maxSegmentKicksPerTick).map(
    ({ side, totals }) => {
      const id = MomentIdentity.score(current.id, 'shootout_scored', totals)
      return make('shootout_scored', { id, side, evidence: 'snapshotDelta' })
    },
  )
}

/**
 * A rise that no row explains. The score usually comes before the goal's incident, and few people's levels play a
 * mere score update, so a single goal in play is told as a goal at once; its incident adds the scorer later.
 * The id is that of the score update either way.
 */
export function scoreUpdate(
  previous: Event,
  current: Event,
  { scored, named, given }: GoalNews,
  ledger: MomentLedger,
  make: MomentMaker,
): SportsMoment | undefined {
  const change = new GoalScore.Change(previous, current)
  if (change.bothFinished) return undefined
  const isGivenTo = (side: Side) =>
    named.filter((goal) => goal.side === side && given.includes(goal.incident))
  const unexplained = sides
    .map((side) => ({ side, goals: scored[side].length + isGivenTo(side).length }))
    .filter(({ goals }) => goals > 0)
  const [first, second] = unexplained
  if (!first) return undefined
  const side = second ? undefined : first.side
  const isGoal = side && first.goals === 1 && GoalScore.isGoalFromPlay(previous, current, change)
  return make(isGoal ? 'goal' : 'score_update', {
    id: MomentLedger.newId(ledger, MomentIdentity.score(current.id, 'score_update', current.score)),
    side,
    beneficiarySide: isGoal ? side : undefined,
    scoreAfter: { ...current.score },
    evidence: 'snapshotDelta',
  })
}

export function footballCorrection(
  previous: Event,
  current: Event,
  { fresh }: IncidentChanges,
  ledger: MomentLedger,
  make: MomentMaker,
): SportsMoment | undefined {
  // The disallowed goal tells it.
  if (fresh.some(({ type, subtype }) => type === 'var' && subtype === 'goalCancelled')) return undefined
  // A draw that is stated only later changes nothing.
  const isSame = sameScore(previous.score, current.score) && statedWinner(previous) === statedWinner(current)
  return isSame ? undefined : correction(previous, current, ledger, make, footballFinishKind)
}
