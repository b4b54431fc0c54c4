/*
 * Picks the confirmed matches that are about to start and makes one `starting_soon` moment for
 * each, earliest start first. Nothing is recorded here: until the caller has the ledger accept a
 * moment, each call inside the window returns it again.
 */
import { compareStrings } from '../happenings/momentValues'
import { EffectiveStart } from '../model/EffectiveStart'
import { Event } from '../model/Event'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import { SECOND } from '../time/iso'
import { MomentIdentity } from './MomentIdentity'
import { MomentLedger } from './MomentLedger'
import { momentMaker } from './momentMaker'
import type { SportsMoment } from './SportsMoment'

/** The one moment that the schedule alone tells. */
export const ScheduleMoments = {
  /** In seconds before the start. */
  lead: 900,

  due(
    matches: readonly Event[],
    ledger: MomentLedger,
    registry: RendererRegistry,
    now: number,
  ): SportsMoment[] {
    const idOf = ({ id }: Event) => MomentIdentity.status(id, 'starting_soon')
    return matches
      .filter((match) => {
        // Not rounded, and both ends count: 900 and 0 seconds before the start are due, 900.5 and
        // a start just passed are not.
        const seconds = (EffectiveStart.of(match) - now) / SECOND
        const isDue = seconds >= 0 && seconds <= ScheduleMoments.lead
        const isScheduled = match.status.phase === 'scheduled' && Event.hasConfirmedStartTime(match)
        return isDue && isScheduled && !MomentLedger.isAccepted(ledger, idOf(match))
      })
      .sort((a, b) => EffectiveStart.of(a) - EffectiveStart.of(b) || compareStrings(a.id, b.id))
      .map((match) =>
        momentMaker(match, registry, now)('starting_soon', { id: idOf(match), evidence: 'schedule' }),
      )
  },
}
