import { useEffect, useRef, useState } from 'react'
import type { Event } from '../../../../core/model/Event'
import { Cadence } from '../../../../core/sync/Cadence'
import { SECOND } from '../../../../core/time/iso'
import { type RemotePage, RemoteState } from '../../../../core/ui/remote/RemotePage'
import { useSnapshot } from '../snapshot/useSnapshot'
import { useWindowVisible } from '../system/useWindowVisible'
import { wordsOf } from './wordsOf'

interface Reading<T> {
  load: () => Promise<RemotePage<T>>
  /** Changes exactly when there is something else to read. */
  key: string
  /** What the window already holds of the same page. */
  seed: T | undefined
  /** Another page lies over it. */
  covered: boolean
  /** The matches that the page lists. */
  matchesOf: (value: T) => readonly Event[]
}

/**
 * What a page of matches shows of the service. For as long as somebody may look at it, it is read again and again,
 * without a sign of it: what stands there stays until there is something newer.
 */
export function useRemote<T>(reading: Reading<T>): RemoteState<T> {
  const [state, setState] = useRead(reading)
  const latest = useRef({ ...reading, state })
  useEffect(() => {
    latest.current = { ...reading, state }
  })

  const isVisible = useWindowVisible()
  const isOnline = useSnapshot(({ state }) => !state.isOffline)
  const isServed = useSnapshot(({ state }) => state.lastError === undefined)
  const isKeptFresh = isVisible && isOnline && !reading.covered

  // biome-ignore lint/correctness/useExhaustiveDependencies: once the service answers again, there is more to read.
  useEffect(() => {
    if (!isKeptFresh) return
    let isCurrent = true
    let readAt = Date.now()
    const timer = setInterval(() => {
      const { state, matchesOf } = latest.current
      const now = Date.now()
      // The computer may have slept, or its clock been changed. And a timer may come a little early.
      const age = Math.abs(now - readAt) + SECOND
      if (age >= RemoteState.refreshInterval(state, matchesOf, now) * SECOND) void refresh()
    }, Cadence.openPageInterval * SECOND)
    void refresh()
    return () => {
      isCurrent = false
      clearInterval(timer)
    }

    async function refresh() {
      const { load, key, state } = latest.current
      if (state.isLoading) return
      readAt = Date.now()
      const page = await load().catch(() => undefined)
      if (page && isCurrent && latest.current.key === key) {
        setState((held) => RemoteState.refreshed(held, page))
      }
    }
  }, [isKeptFresh, isServed, setState])

  return state
}

/** Reads when the page opens and each time `key` changes. The last value stays on screen meanwhile. */
function useRead<T>({ load, key, seed }: Reading<T>) {
  const [state, setState] = useState(() => RemoteState.make(seed))
  const latestLoad = useRef(load)
  useEffect(() => {
    latestLoad.current = load
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says when there is something else to read.
  useEffect(() => {
    let isCurrent = true
    const take = (change: (held: RemoteState<T>) => RemoteState<T>) => isCurrent && setState(change)
    take(RemoteState.loading)
    latestLoad.current().then(
      (page) => take((held) => RemoteState.answered(held, page)),
      (refusal) => take((held) => RemoteState.refused(held, wordsOf(refusal))),
    )
    return () => {
      isCurrent = false
    }
  }, [key])

  return [state, setState] as const
}
