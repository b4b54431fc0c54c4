import { type Dispatch, type SetStateAction, useEffect, useRef, useState } from 'react'
import { type RemotePage, RemoteState } from '../../../../core/ui/remote/RemotePage'
import { wordsOf } from './wordsOf'

/**
 * What a page shows of a read of its own, and how to change it. It reads when it opens and each time `key` changes,
 * and keeps the last value on screen meanwhile; `seed` is what the window already holds of the same page.
 */
export function useRead<T>(
  load: () => Promise<RemotePage<T>>,
  key: string,
  seed?: T,
): [RemoteState<T>, Dispatch<SetStateAction<RemoteState<T>>>] {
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

  return [state, setState]
}
