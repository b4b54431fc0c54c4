/*
 * Compares two copies of a handball match and lists what is news between them: a lead change or a
 * scoring run, then a correction, then the changes of status. The score news comes from trailStep,
 * which reads the trail in the ledger and works out the next one; detect takes only the news from
 * it and stores nothing itself. The list is cut at the end to the kinds supported for handball.
 */
import type { Event } from '../../model/Event'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentIdentity } from '../MomentIdentity'
import { MomentKind } from '../MomentKind'
import { MomentLedger } from '../MomentLedger'
import { type MomentMaker, momentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'
import { HalvesSportMoments } from './HalvesSportMoments'
import { ScoreTrail, type TrailStep } from './ScoreTrail'
import { correction } from './scoreMoments'

/** Goals fall too often to tell each: only runs of them and late changes of the lead are news. */
export const HandballMomentDetector = {
  detect(
    previous: Event,
    current: Event,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
  ): SportsMoment[] {
    if (previous.id !== current.id) return []
    const { finishKind, statusText, statusMoments, handballShootout } = HalvesSportMoments
    const make = momentMaker(current, registry, now, statusText(current))
    return [
      scoreMoment(trailStep(previous, current, ledger, now), current, make),
      correction(previous, current, ledger, make, finishKind),
      ...statusMoments(previous, current, 'throw_off', handballShootout, registry, ledger, now),
    ]
      .filter((moment) => moment !== undefined)
      .filter(({ key }) => MomentKind.supported('handball').includes(key.kind))
  },
}

/** The step that the detector reads and the ledger stores once the tick's moments are accepted. */
export function trailStep(previous: Event, current: Event, ledger: MomentLedger, now: number): TrailStep {
  const { handballLateLabels, handballShootout } = HalvesSportMoments
  // With no stored trail, or one whose score isn't that of the previous copy, the step starts
  // afresh from the previous copy. A missed tick thus costs the run count and the leader before a
  // tie, but never mixes two stretches of play.
  const stored = MomentLedger.trail(ledger, current.id)
  return ScoreTrail.step(
    previous,
    current,
    stored,
    handballLateLabels,
    handballShootout,
    handballShootout,
    now,
  )
}

function scoreMoment(
  { leadChange, run }: TrailStep,
  current: Event,
  make: MomentMaker,
): SportsMoment | undefined {
  // One moment at most for a tick, and a lead change goes before a run.
  const side = leadChange ?? run?.side
  if (!side) return undefined
  const kind = leadChange ? 'lead_change' : 'scoring_run'
  // The new score is part of the id. For a run the detail text is the number of goals, such as
  // "3"; a lead change has none.
  return make(kind, {
    id: MomentIdentity.score(current.id, kind, current.score),
    side,
    beneficiarySide: side,
    scoreAfter: { ...current.score },
    evidence: 'snapshotDelta',
    detailText: leadChange ? undefined : String(run?.goals),
  })
}
