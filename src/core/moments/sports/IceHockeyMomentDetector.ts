/*
 * Finds the moments of an ice hockey match by comparing two copies of it. Goals come from the rise
 * of the score, shoot-out goals from the segment labelled SO, and lead changes, corrections and
 * status changes from PeriodSportMoments. Goals stand before status changes in the list, so a goal
 * that ends the match is told before the final.
 */
import { GoalScore } from '../../happenings/GoalScore'
import { suffix } from '../../happenings/momentValues'
import type { Event, EventStatus } from '../../model/Event'
import { sides } from '../../model/Incident'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentIdentity } from '../MomentIdentity'
import type { MomentLedger } from '../MomentLedger'
import { type MomentMaker, momentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'
import { PeriodSportMoments } from './PeriodSportMoments'
import { kicksBetween, sideScores } from './scoreMoments'

/**
 * A break after another label, such as "3rd", is told as a plain period_end.
 */
const intermissionLabels: ReadonlySet<string> = new Set(['1st', '2nd'])

/** The feed sends no plays: goals are read from the score, the shoot-out from its segment. */
export const IceHockeyMomentDetector = {
  intermissionLabels,

  detect(
    previous: Event,
    current: Event,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
  ): SportsMoment[] {
    if (previous.id !== current.id) return []
    const { leadChange, correction, statusMoments } = PeriodSportMoments
    // A won shoot-out adds one to the score, which is no goal.
    const shootout = isShootout(previous.status) || isShootout(current.status)
    // When both copies are finished, a changed score is left to the correction. The tick that
    // finishes the match is not yet over in this sense, so its goals still count.
    const isOver = previous.status.phase === 'finished' && current.status.phase === 'finished'
    const make = momentMaker(current, registry, now, PeriodSportMoments.statusText(current))
    return [
      ...(shootout || isOver ? [] : goals(previous, current, make)),
      ...(isOver ? [] : shootoutGoals(previous, current, make)),
      shootout ? undefined : leadChange(previous, current, registry, ledger, now),
      correction(previous, current, registry, ledger, now),
      ...statusMoments(previous, current, 'face_off', intermissionLabels, registry, ledger, now),
    ].filter((moment) => moment !== undefined)
  },
}

function isShootout({ phase, periodLabel, detail }: EventStatus): boolean {
  // The finished detail matters when no copy was seen during the shoot-out: then it alone shows
  // that the extra goal in the score is none.
  return periodLabel === 'SO' || (phase === 'finished' && detail === 'SO')
}

/** One goal for each side that scored; what a tick adds beyond that is told as one new score. */
function goals(previous: Event, current: Event, make: MomentMaker): SportsMoment[] {
  // Each side's rise is told as one goal, whatever its size. From 1-0 to 3-0 the goal is told at
  // 2-0, and the score_update below brings the score to 3-0.
  const moments = sideScores(previous, current, make, () => ({ kind: 'goal', points: 1 }))
  const change = new GoalScore.Change(previous, current)
  const more = sides.filter((side) => change.rise(side) > 1)
  if (more.length > 0) {
    // The update names a side only when one side alone rose by more than one.
    const update = make('score_update', {
      id: MomentIdentity.score(current.id, 'score_update', current.score),
      side: more.length === 1 ? more[0] : undefined,
      scoreAfter: { ...current.score },
      evidence: 'snapshotDelta',
    })
    moments.push(update)
  }
  return moments
}

function shootoutGoals(previous: Event, current: Event, make: MomentMaker): SportsMoment[] {
  const shootout = ({ segments }: Event) => segments.find(({ label }) => label === 'SO')
  const most = PeriodSportMoments.maxPlaysPerTick
  // From 1-0 to 2-1 in the segment come a home kick at 2-0 and an away kick at 2-1. These totals
  // go into the id because the match score is the same for all kicks of a tick and would give the
  // kicks of both sides one id.
  const kicks = kicksBetween(shootout(previous), shootout(current), most).map(({ side, totals }) =>
    make('shootout_goal', {
      id: MomentIdentity.score(current.id, 'shootout_goal', totals),
      side,
      beneficiarySide: side,
      scoreAfter: { ...current.score },
      evidence: 'snapshotDelta',
    }),
  )
  // kicksBetween limits each side by itself, so the two together can still exceed the limit and
  // are cut once more.
  return suffix(kicks, most)
}
