/*
 * Sends a search after a pause in typing and keeps the outcomes in state, from which each render
 * picks what to show for the present key. A new key cancels the waiting timer and drops an answer
 * still on its way.
 */
import { useEffect, useMemo, useState } from 'react'
import { SearchQuery } from '../../../../core/nicknames/SearchQuery'
import { SECOND } from '../../../../core/time/iso'
import { HeldSearches } from '../../../../core/ui/browse/search/BrowseSearch'
import { api } from '../../app/bridge'
import { useTries } from '../../app/remote/useTries'
import { wordsOf } from '../../app/remote/wordsOf'
import type { Asked } from './BrowseResults'

export type SearchState = ReturnType<typeof HeldSearches.shown>

/** Asks the service once the person has paused typing, and holds what it has answered so far. */
export function useBrowseSearch({ query, sport, scope }: Asked): SearchState {
  const [held, setHeld] = useState(HeldSearches.none)
  const key = SearchQuery.taskKey(query, sport, scope)
  const shown = useMemo(() => HeldSearches.shown(held, key), [held, key])
  // Gets `held` only while the shown search has an error. A change in what it returns runs the
  // effect again, which repeats the request under the same key.
  const tries = useTries(shown.error === undefined ? undefined : held)

  // biome-ignore lint/correctness/useExhaustiveDependencies: texts of the same key ask for the same.
  useEffect(() => {
    const text = SearchQuery.remote(query, sport, scope)
    if (text === undefined) return undefined
    let isCurrent = true
    // The change is applied to the latest state, not to the one this effect was created with, so
    // outcomes stored meanwhile aren't lost. After the cleanup it does nothing.
    const take = (change: (held: HeldSearches) => HeldSearches) => isCurrent && setHeld(change)
    const ask = () =>
      api.browse.search(text, sport, scope).then(
        (answer) => take((before) => HeldSearches.taking(before, answer)),
        (refusal) => take((before) => HeldSearches.failing(before, key, wordsOf(refusal))),
      )
    const timer = setTimeout(ask, SearchQuery.debounce * SECOND)
    return () => {
      isCurrent = false
      clearTimeout(timer)
    }
  }, [key, tries])

  return shown
}
