import type { FollowStore } from '../../follows/FollowStore'
import type { FollowsState } from '../../follows/FollowsState'
import { AlertLevelBook } from '../../model/AlertLevelBook'
import { type Event, Phase } from '../../model/Event'
import type { PlayerStatuses } from '../../model/PlayerStatus'
import { AnimationEligibility, type AnimationReason } from '../../moments/AnimationEligibility'
import { MomentLedger } from '../../moments/MomentLedger'
import type { SportsMoment } from '../../moments/SportsMoment'
import { AppSettings } from '../../settings/AppSettings'
import { ShieldPolicy } from '../../shield/ShieldPolicy'

/**
 * The copies that a match's moments may be told from. Play that nobody followed at the time isn't replayed: a
 * match in play counts only if the last live answer had it. The answer never has a match before its start.
 */
export function diffable(previous: readonly Event[], lastLiveIds: ReadonlySet<string>): Event[] {
  return previous.filter(({ id, status }) => Phase.isPreMatch(status.phase) || lastLiveIds.has(id))
}

/** Why the moment may be shown to this person; nothing for a match whose result is hidden. */
export function eligibility(
  moment: SportsMoment,
  match: Event,
  { active, state }: Pick<FollowStore, 'active' | 'state'>,
  statuses: PlayerStatuses,
  settings: AppSettings,
): Set<AnimationReason> {
  if (ShieldPolicy.isShielded(match, settings.shield, state)) return new Set()
  const book = AppSettings.alertLevelBook(settings)
  return AnimationEligibility.reasons(moment, match, active, statuses, book)
}

/** Whether these are details of a moment that nobody wanted to see, while its details make it wanted. */
export function detailsAMomentWithoutReason(
  { isDetailUpdate, supersedesMomentId }: SportsMoment,
  ledger: MomentLedger,
  previousById: ReadonlyMap<string, Event>,
  follows: FollowsState,
  statuses: PlayerStatuses,
): boolean {
  if (!isDetailUpdate || supersedesMomentId === undefined) return false
  const record = ledger.history.findLast(({ id }) => id === supersedesMomentId)
  const match = record && previousById.get(record.eventId)
  if (!match) return false
  let involved: string[] = []
  if (record.incidentId !== undefined) {
    const incident = match.incidents.find(
      ({ id }) => MomentLedger.acceptedId(ledger, id) === supersedesMomentId,
    )
    if (!incident) return false
    involved = [incident.playerId, incident.assistId].filter((id) => id !== undefined)
  }
  // A moment that was only below its level did have a reason.
  const { everyMoment } = AlertLevelBook
  return AnimationEligibility.reasons(record.kind, involved, match, follows, statuses, everyMoment).size === 0
}
