import type { Score } from '../model/Event'
import type { Side } from '../model/Incident'

/** The side that is ahead; none for a tie or while either side has no score. */
export function strictLeader({ home, away }: Score): Side | undefined {
  if (home === undefined || away === undefined || home === away) return undefined
  return home > away ? 'home' : 'away'
}
