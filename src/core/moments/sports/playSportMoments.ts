/*
 * Puts together the moments of one tick for sports told by plays, using the shared functions of
 * PeriodSportMoments. The caller gives the kind of the start and the rule that names a play. A
 * match for which hasPlays is false still gets its lead changes, corrections and status moments.
 */
import type { Event } from '../../model/Event'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import type { MomentKind } from '../MomentKind'
import type { MomentLedger } from '../MomentLedger'
import type { SportsMoment } from '../SportsMoment'
import { PeriodSportMoments, type PlayRule } from './PeriodSportMoments'

/** The moments of a sport whose feed sends plays. A score that rises without a play tells no score. */
export function playSportMoments(
  start: MomentKind,
  kind: PlayRule,
  previous: Event,
  current: Event,
  registry: RendererRegistry,
  ledger: MomentLedger,
  now: number,
): SportsMoment[] {
  // Copies of two different matches can't be compared, so they tell nothing.
  if (previous.id !== current.id) return []
  const { hasPlays, playMoments, leadChange, correction, statusMoments } = PeriodSportMoments
  return [
    ...(hasPlays(current) ? playMoments(previous, current, kind, registry, now) : []),
    leadChange(previous, current, registry, ledger, now),
    correction(previous, current, registry, ledger, now),
    ...statusMoments(previous, current, start, new Set(), registry, ledger, now),
  ].filter((moment) => moment !== undefined)
}
