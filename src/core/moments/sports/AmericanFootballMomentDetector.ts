/*
 * Classifies a single American football play by its type, points and detail, and hands that rule
 * to playSportMoments together with 'kickoff' as the opening kind. The comparison of the two
 * snapshots is left to that shared function.
 */
import type { Event } from '../../model/Event'
import type { Incident } from '../../model/Incident'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import type { MomentKind } from '../MomentKind'
import type { MomentLedger } from '../MomentLedger'
import type { SportsMoment } from '../SportsMoment'
import { playSportMoments } from './playSportMoments'

const kindsByPoints = new Map<number | undefined, MomentKind>([
  [6, 'touchdown'],
  [3, 'field_goal'],
  [2, 'safety'],
  [1, 'extra_point'],
])

export const AmericanFootballMomentDetector = {
  detect: (
    previous: Event,
    current: Event,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
  ): SportsMoment[] =>
    playSportMoments(
      'kickoff',
      AmericanFootballMomentDetector.kind,
      previous,
      current,
      registry,
      ledger,
      now,
    ),

  kind({ type, points, detail }: Incident): MomentKind | undefined {
    if (type === 'turnover') return 'turnover'
    if (type !== 'score') return undefined
    // Has to come before the lookup, where 2 points alone mean a safety.
    if (points === 2 && detail === 'Two-point conversion') return 'two_point_conversion'
    // Points outside the map, or none at all, still give a moment: a score of 7 becomes
    // 'score_update'.
    return kindsByPoints.get(points) ?? 'score_update'
  },
}
