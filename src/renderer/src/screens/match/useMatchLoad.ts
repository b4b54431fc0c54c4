import { useEffect, useRef, useState } from 'react'
import { lookUp } from '../../../../core/base/lookUp'
import { type Event, Phase } from '../../../../core/model/Event'
import type { Envelope } from '../../../../core/networking/Envelope'
import { Cadence } from '../../../../core/sync/Cadence'
import { SECOND } from '../../../../core/time/iso'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import { api } from '../../app/bridge'
import { wordsOf } from '../../app/remote/wordsOf'
import { useSnapshot } from '../../app/snapshot/useSnapshot'

export interface MatchLoad {
  envelope?: Envelope<Event>
  /** What the last load failed with; the answer before it stays. */
  error?: string
}

/**
 * Keeps a match fresh while its page shows: at once, then often while it is in play and seldom otherwise, and whenever
 * the program hears of a change, so that the page never contradicts the score bar for long. Offline it waits.
 */
export function useMatchLoad(eventId: string, covered: boolean): MatchLoad {
  const [load, setLoad] = useState<MatchLoad>({})
  const phase = useRef<Phase>(undefined)
  const isOffline = useSnapshot(({ state }) => state.isOffline)
  const news = useSnapshot(({ state }) => newsOf(eventId, state))

  // biome-ignore lint/correctness/useExhaustiveDependencies: other news say that the match is to be read again.
  useEffect(() => {
    if (covered || isOffline) return
    let isOver = false
    let timer: ReturnType<typeof setTimeout>
    void run()
    return () => {
      isOver = true
      clearTimeout(timer)
    }

    async function run() {
      const change = await ask(eventId)
      if (isOver) return
      phase.current = change.envelope?.data.status.phase ?? phase.current
      setLoad((held) => (change.envelope ? change : { ...held, ...change }))
      const isInPlay = phase.current !== undefined && Phase.isInPlay(phase.current)
      timer = setTimeout(run, (isInPlay ? Cadence.matchPageInterval : Cadence.idleInterval) * SECOND)
    }
  }, [eventId, covered, isOffline, news])

  return load
}

function ask(eventId: string): Promise<MatchLoad> {
  return api.match.load(eventId).then(
    (envelope) => ({ envelope }),
    (refusal) => ({ error: wordsOf(refusal) }),
  )
}

/**
 * What nobody may read differently on the page and elsewhere. A match that is called off leaves the live ones; and once
 * the service answers again, a page that failed has something to read.
 */
function newsOf(eventId: string, state: AppSnapshot['state']): string {
  const { knownEvents = {}, liveEvents = [], lastError } = state
  const { status, score, startTime } = lookUp(knownEvents, eventId) ?? {}
  const isLive = liveEvents.some(({ id }) => id === eventId)
  return [isLive, status?.phase, score?.home, score?.away, startTime, lastError === undefined].join()
}
