/*
 * Builds the local view of a sport from what the page already holds: catalog, follows, live
 * matches and suggestions. The parts are memoised apart from each other, so typing doesn't work
 * out the live matches or the suggestions again. All the hooks run even when the result is
 * `undefined`, so the held suggestions survive a spell in which the service is asked.
 */
import { useMemo, useState } from 'react'
import { SearchQuery } from '../../../../core/nicknames/SearchQuery'
import { BrowseDiscover } from '../../../../core/ui/browse/BrowseDiscover'
import { type BrowseLiveAnswer, BrowseLiveModel } from '../../../../core/ui/browse/BrowseLiveModel'
import { ForYouInputs, ForYouSnapshot } from '../../../../core/ui/browse/ForYouSnapshot'
import { LocalPass } from '../../../../core/ui/browse/LocalPass'
import type { PageReads } from '../../app/remote/usePage'
import type { Asked } from './BrowseResults'

/**
 * What the window already knows of a sport. Nothing while its competitions haven't loaded, and while it is the
 * service that is asked.
 */
export function useLocalPass(page: PageReads, live: BrowseLiveAnswer, asked: Asked): LocalPass | undefined {
  const { sport, scope, query } = asked
  const { now, registry, sources } = page
  const { state, follows } = sources
  const { sports, packs, isOffline, footballGeneration: generation } = state
  const catalog = state.catalog[sport]
  const titleOrder = useMemo(() => BrowseDiscover.titleOrder(sports), [sports])
  const suggestions = useSuggestions(page, asked, titleOrder)
  const discovers = BrowseDiscover.showsSections(scope, query)
  // `remote` is the same test by which the search hook decides whether to send a request. In the
  // teams scope, a query is thus either answered from here or sent to the service, not both.
  const isLocal = scope === 'teams' && SearchQuery.remote(query, sport, scope) === undefined

  const liveMatches = useMemo(() => BrowseLiveModel.visibleLive(live, now, isOffline), [live, now, isOffline])
  return useMemo(
    () =>
      isLocal && catalog
        ? LocalPass.make({
            sport,
            catalog,
            query,
            registry,
            discovers,
            liveMatches,
            follows: follows.all,
            suggestions,
            titleOrder,
            packs,
            generation,
          })
        : undefined,
    [
      isLocal,
      catalog,
      sport,
      query,
      registry,
      discovers,
      liveMatches,
      follows,
      suggestions,
      titleOrder,
      packs,
      generation,
    ],
  )
}

/** The suggestions stay as they were when something is followed, so that no row moves under the pointer. */
function useSuggestions(
  { sources: { state, follows } }: PageReads,
  { sport }: Asked,
  titleOrder: readonly string[],
): ForYouSnapshot {
  const { teamDetails, playerDetails, footballGeneration } = state
  const catalog = state.catalog[sport] ?? none
  const inputs = useMemo(
    () => ForYouInputs.make(sport, catalog, teamDetails, playerDetails, titleOrder, footballGeneration),
    [sport, catalog, teamDetails, playerDetails, titleOrder, footballGeneration],
  )
  const [held, hold] = useState(() => ForYouSnapshot.updated(undefined, inputs, follows.all))
  // `inputs` is memoised, so its identity tells whether anything other than the follows has
  // changed. A new follow alone leaves it the same, and the held snapshot is kept.
  const next = held.inputs === inputs ? held : ForYouSnapshot.updated(held, inputs, follows.all)
  // Setting state during the render makes React run the hook again at once. The comparison above
  // ends this on the second pass, which relies on the snapshot carrying the very `inputs` it was
  // made from.
  if (next !== held) hold(next)
  return next
}

/**
 * One shared array for a sport without a catalog. A fresh `[]` on each render would change the
 * memo's dependencies and so `inputs`, and the hook could go on setting state without end.
 */
const none: never[] = []
