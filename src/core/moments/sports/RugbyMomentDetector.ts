/*
 * Tells the moments of a rugby match from two copies of it, reading each scoring act from the
 * points a side gained. Scores come first, then a lead change, a correction and the status changes
 * shared with handball through HalvesSportMoments. Kinds not supported for rugby are dropped at
 * the end.
 */
import type { Event } from '../../model/Event'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentKind } from '../MomentKind'
import type { MomentLedger } from '../MomentLedger'
import { momentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'
import { HalvesSportMoments } from './HalvesSportMoments'
import { correction, leadChange, sideScores } from './scoreMoments'
import { isLiveUnder } from './statusMoments'

/**
 * Only a rise that equals one of these keys gets a name. A rise of 8 could be a try and three
 * points in one tick, so it stays a score_update.
 */
const kindsByRise = new Map<number, MomentKind>([
  [5, 'try'],
  [7, 'converted_try'],
  [2, 'conversion'],
  [3, 'three_points'],
])

/** The score is all there is: what a side did follows from the points it gained. */
export const RugbyMomentDetector = {
  /** The live label of the kicking competition, whose kicks are no points. */
  kicksLabel: 'Kicks',

  detect(
    previous: Event,
    current: Event,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
  ): SportsMoment[] {
    if (previous.id !== current.id) return []
    const { finishKind, statusText, statusMoments } = HalvesSportMoments
    // One copy under the label is enough, so the ticks that enter and leave the kicks also tell
    // neither scores nor a lead change.
    const kicks = [previous, current].some(({ status }) =>
      isLiveUnder(RugbyMomentDetector.kicksLabel, status),
    )
    // A score that changes after the end is told by the correction, not as a new try or
    // conversion.
    const isOver = previous.status.phase === 'finished' && current.status.phase === 'finished'
    const make = momentMaker(current, registry, now, statusText(current))
    // The whole rise goes into one moment: from 7-3 to 14-3 is a single converted_try, told at
    // 14-3.
    const worth = (rise: number) => ({ kind: RugbyMomentDetector.kind(rise), points: rise })
    return [
      ...(kicks || isOver ? [] : sideScores(previous, current, make, worth)),
      kicks ? undefined : leadChange(previous, current, ledger, make),
      correction(previous, current, ledger, make, finishKind),
      ...statusMoments(previous, current, 'kickoff', undefined, registry, ledger, now),
    ]
      .filter((moment) => moment !== undefined)
      .filter(({ key }) => MomentKind.supported('rugby').includes(key.kind))
  },

  kind: (forRise: number): MomentKind => kindsByRise.get(forRise) ?? 'score_update',
}
