/*
 * Compares two snapshots of one esports series and lists the start, a delay, the maps decided
 * since, the final result and a match called off, in that order. Status changes go through the
 * ledger, while mapResults works from the segments and rebuilds the series score map by map. Once
 * both snapshots are finished, only a correction of the result can be added to the maps.
 */
import { capped, countable } from '../../happenings/momentValues'
import type { Event } from '../../model/Event'
import type { Side } from '../../model/Incident'
import type { Segment } from '../../model/Segment'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentIdentity } from '../MomentIdentity'
import type { MomentKind } from '../MomentKind'
import type { MomentLedger } from '../MomentLedger'
import { type MomentMaker, momentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'
import { correction } from './scoreMoments'
import { entersPhase, hasStarted, kindsTaken, statusMoment } from './statusMoments'

export const EsportsMomentDetector = {
  detect(
    previous: Event,
    current: Event,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
  ): SportsMoment[] {
    if (previous.id !== current.id) return []
    const before = previous.status
    const after = current.status
    const make = momentMaker(current, registry, now)
    // Only the change to 'Delayed' counts, so a match that stays delayed isn't told again at each
    // tick.
    const isDelayed = after.phase === 'scheduled' && after.detail === 'Delayed' && before.detail !== 'Delayed'
    const isOver = before.phase === 'finished' && after.phase === 'finished'
    const told = (kind: MomentKind) => statusMoment(kind, current, ledger, make)
    // The correction can be undefined, which the filter at the end removes.
    return [
      ...kindsTaken([
        [hasStarted(before, after), 'match_live'],
        [isDelayed, 'delayed'],
      ]).map(told),
      ...mapResults(previous, current, make),
      ...kindsTaken([[entersPhase('finished', before, after), finishKind(current)]]).map((kind) =>
        statusMoment(kind, current, ledger, make, { scoreAfter: { ...current.score } }),
      ),
      // The score of a series moves with its maps: only a changed result is a correction.
      isOver ? correction(previous, current, ledger, make, finishKind) : undefined,
      ...kindsTaken([
        [entersPhase('postponed', before, after), 'postponed'],
        [entersPhase('cancelled', before, after), 'cancelled'],
      ]).map(told),
    ].filter((moment) => moment !== undefined)
  },
}

/**
 * Any detail other than 'Forfeit', a missing one included, makes an ordinary series result.
 */
function finishKind({ status }: Event): MomentKind {
  return status.detail === 'Forfeit' ? 'forfeit' : 'series_result'
}

/** The maps that are newly decided, each with the series score after it. */
function mapResults(previous: Event, current: Event, make: MomentMaker): SportsMoment[] {
  // Known maps are recognised by index alone, so a map whose winner is changed later gives no
  // second result.
  const known = decidedMaps(previous)
  // Starts from the score before the tick and grows in the last step of the chain, which is why
  // the maps have to be sorted first. From 0-0, a first map to home and a second to away give 1-0
  // and then 1-1.
  const running = countable(previous.score)
  return [...decidedMaps(current).values()]
    .filter(({ index }) => !known.has(index))
    .sort((a, b) => a.index - b.index)
    .map(({ index, label, winnerSide: side }) => {
      running[side] += 1
      const scoreAfter = capped(running, current.score)
      // Without shownScore the maker would use the score of the current event, and the first of
      // two maps would show the score after both.
      return make('map_result', {
        id: MomentIdentity.segment(current.id, index),
        side,
        segmentIndex: index,
        scoreAfter,
        shownScore: scoreAfter,
        evidence: 'explicitStatus',
        detailText: label,
      })
    })
}

/** By index. A map may be listed twice; the first copy that names a winner counts. */
function decidedMaps({ segments }: Event): Map<number, Segment & { winnerSide: Side }> {
  const maps = new Map<number, Segment & { winnerSide: Side }>()
  for (const segment of segments) {
    const { index, winnerSide } = segment
    // A copy without a winner is passed over and not remembered, so a later copy of the same map
    // can still supply one.
    if (winnerSide && !maps.has(index)) maps.set(index, { ...segment, winnerSide })
  }
  return maps
}
