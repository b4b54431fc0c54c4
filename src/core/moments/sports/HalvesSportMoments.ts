/*
 * Turns two successive copies of a rugby or handball match into the moments of its course: start,
 * half-time, second half, extra time, shoot-out and close. statusMoments compares the status
 * before and after, gathers the kinds whose conditions hold and builds their moments with one
 * shared maker. finishKind reads the kind of result from the detail, and the detectors also hand
 * it to correction, so that a changed result can point to the moment that told it. No state is
 * kept here between calls; what was told earlier is the ledger's business.
 */
import { type Event, type EventStatus, Phase } from '../../model/Event'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentIdentity } from '../MomentIdentity'
import type { MomentKind } from '../MomentKind'
import type { MomentLedger } from '../MomentLedger'
import { momentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'
import { isShootout } from './isShootout'
import {
  calledOffKind,
  closingSteps,
  hasStarted,
  isLiveUnder,
  isStoppage,
  kindsTaken,
  statusMoment,
} from './statusMoments'

const firstHalf = '1st half'
const secondHalf = '2nd half'
const extraTime = 'ET'

/** What rugby and handball share: sports of two halves without a clock, read from labels and details alone. */
export const HalvesSportMoments = {
  firstHalf,
  secondHalf,
  extraTime,
  /** Both the live label and the finished detail. */
  handballShootout: 'Pens',
  /** When a change of lead in handball is news. */
  handballLateLabels: new Set([secondHalf, extraTime]) as ReadonlySet<string>,

  statusMoments(
    previous: Event,
    current: Event,
    start: MomentKind,
    shootoutLabel: string | undefined,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
  ): SportsMoment[] {
    const before = previous.status
    const after = current.status
    const make = momentMaker(current, registry, now, HalvesSportMoments.statusText(current))
    // True just for the tick that brings the label: live under it now and not before. An undefined
    // label, which rugby passes for the shoot-out, is never entered.
    const enters = (label: string | undefined) =>
      label !== undefined && isLiveUnder(label, after) && !isLiveUnder(label, before)
    // A live first half counts as well as the break, so a half-time that fell between two copies
    // doesn't cost the start of the second half.
    const fromHalfTime = isLiveUnder(firstHalf, before) || isPlainBreak(before)
    const kinds = kindsTaken([
      [hasStarted(before, after), start],
      [isLiveUnder(firstHalf, before) && isPlainBreak(after), 'half_time'],
      [isLiveUnder(secondHalf, after) && fromHalfTime, 'second_half'],
      [enters(extraTime) && !isStoppage(before), 'extra_time_start'],
      [enters(shootoutLabel), 'shootout_start'],
      ...closingSteps(before, after, HalvesSportMoments.finishKind(current), calledOffKind(after)),
    ])
    // The id names the period that ended, and the same label becomes the detail text. The other
    // kinds get no such extras.
    const halfTime = {
      id: MomentIdentity.period(current.id, 'half_time', firstHalf),
      detailText: firstHalf,
    }
    return kinds.map((kind) =>
      statusMoment(kind, current, ledger, make, kind === 'half_time' ? halfTime : undefined),
    )
  },

  // Reads the detail without looking at the phase, so the answer means something only for a
  // finished match. A missing or unknown detail gives full_time.
  finishKind({ status }: Event): MomentKind {
    if (status.detail === 'AET') return 'final_after_extra_time'
    if (status.detail === 'Pens') return 'shootout_final'
    return status.detail === 'Awarded' ? 'awarded_result' : 'full_time'
  },

  /** The minute text. */
  statusText({ status }: Event): string | undefined {
    const { phase, periodLabel, detail } = status
    if (!Phase.isInPlay(phase)) return undefined
    // Live play prefers the label and a break prefers the detail. With || an empty text falls
    // through like a missing one.
    return phase === 'live' ? periodLabel || detail || 'Live' : detail || periodLabel || 'Break'
  },

  isShootout,
}

/** A break for the game, not for trouble. */
function isPlainBreak({ phase, detail }: EventStatus): boolean {
  // A break with a detail is thus neither told as half-time nor taken as the pause before the
  // second half.
  return phase === 'break' && !detail
}
