import type { Score } from '../model/Event'
import type { MomentKind } from './MomentKind'

/**
 * The only place where moment ids are built. The ledger stores them and takes each once, so the same happening,
 * found on two ticks or by two routes, has to get the same id.
 */
export const MomentIdentity = {
  /** Read from one incident or play. */
  incident: (eventId: string, kind: MomentKind, incidentId: string): string =>
    `${eventId}:${kind}:${incidentId}`,

  /** Once in a match, unless the occurrence is counted. */
  status: (eventId: string, kind: MomentKind, occurrence?: number): string =>
    `${eventId}:${kind}${occurrence === undefined ? '' : `#${occurrence}`}`,

  /** Once for each period, or for whatever else the label names. */
  period: (eventId: string, kind: MomentKind, label: string): string => `${eventId}:${kind}:${label}`,

  segment: (eventId: string, index: number): string => `${eventId}:map_result:${index}`,

  lineup: (eventId: string, kind: MomentKind, playerId: string): string => `${eventId}:${kind}:${playerId}`,

  /** Named by the score that it leads to. */
  score: (eventId: string, kind: MomentKind, { home = 0, away = 0 }: Score): string =>
    `${eventId}:${kind}:${home}-${away}`,
}
