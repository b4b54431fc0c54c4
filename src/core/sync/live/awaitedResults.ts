import { AlertContext } from '../../alerts/AlertContext'
import { byStart } from '../../base/byStart'
import { secondsBetween } from '../../base/instants'
import type { Event } from '../../model/Event'
import { Formula1Renderer } from '../../renderers/Formula1Renderer'
import type { SyncParts } from '../SyncParts'

// In seconds, both from when the end was first seen.
const correctionWait = 600
const classificationWait = 21_600

/** The matches that have ended, and of which more may come. */
export function awaitedResults({ matches, snapshot }: Pick<SyncParts, 'matches' | 'snapshot'>, now: number) {
  const { endsSeen, lastLiveTickAt = now } = snapshot.state
  // What came while nobody could ask is asked for once.
  const until = AlertContext.isAway({ now, lastTickAt: lastLiveTickAt }) ? lastLiveTickAt : now
  const ended = Object.entries(endsSeen).flatMap(([id, endSeen]) => {
    const match = matches.copy(id)
    if (match?.status.phase !== 'finished') return []
    const wait = lacksClassification(match) ? classificationWait : correctionWait
    return secondsBetween(until, endSeen) <= wait ? match : []
  })
  return matches.followed(ended).sort(byStart)
}

/** No alert tells a practice's, so none is waited for. */
export function lacksClassification({ sport, round, results = [] }: Event): boolean {
  return sport === 'formula-1' && results.length === 0 && !Formula1Renderer.isPractice(round)
}
