/*
 * Turns the line-ups of matches into candidates for followed players. Each player's first known
 * status is recorded whether or not it is told, and the delivered log then guards against telling
 * the same candidate twice. The caller gets the new statuses back and must keep them for the next
 * run.
 */
import { lookUp } from '../base/lookUp'
import { copyOf } from '../base/values'
import type { FollowedPlayer } from '../follows/FollowedPlayer'
import { AlertCandidate } from '../happenings/AlertCandidate'
import { DeliveredLog } from '../model/DeliveredLog'
import type { Event } from '../model/Event'
import { type PlayerStatuses, PlayerStatusRules } from '../model/PlayerStatus'
import { AlertContext } from './AlertContext'

/** Whether a followed player starts, told once and only before the match. */
export const LineupAlerts = {
  /** The first status that is known of a player stays. The log is changed in place, the statuses are copied. */
  evaluate(
    matches: readonly Event[],
    context: AlertContext,
    stored: PlayerStatuses,
    delivered: DeliveredLog,
  ): { statuses: PlayerStatuses; candidates: AlertCandidate[] } {
    const statuses: Record<string, PlayerStatuses[string]> = copyOf(stored)
    const candidates: AlertCandidate[] = []
    for (const event of matches) {
      for (const player of PlayerStatusRules.players(event, context.players)) {
        const known = lookUp(statuses, event.id)
        const status = PlayerStatusRules.status(player, event)
        // No status yet means the player is looked at again next time; a recorded one ends the
        // matter.
        if (!status || (known && lookUp(known, player.id))) continue
        // Recorded before the news check, so a line-up first seen while the match is muted isn't
        // told after unmuting.
        statuses[event.id] = { ...known, [player.id]: status }
        const candidate = AlertCandidate.playerLineup(event, player, status, context.now)
        if (!isNews(event, player, context) || DeliveredLog.contains(delivered, candidate.id)) continue
        DeliveredLog.insert(delivered, candidate.id)
        candidates.push(candidate)
      }
    }
    // Quiet drops the candidates only here, after they were logged, so they don't come up later.
    return { statuses, candidates: AlertContext.isQuiet(context) ? [] : candidates }
  },
}

function isNews(event: Event, { alertKinds }: FollowedPlayer, context: AlertContext): boolean {
  return (
    event.status.phase === 'scheduled' &&
    event.startTime > context.now &&
    alertKinds.has('playerLineup') &&
    !AlertContext.isMuted(context, event) &&
    !AlertContext.isCatchUp(context, event)
  )
}
