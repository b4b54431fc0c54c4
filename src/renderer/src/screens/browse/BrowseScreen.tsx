import { type RefObject, useDeferredValue, useEffect, useMemo, useRef } from 'react'
import type { Sport } from '../../../../core/model/Sport'
import { AliasRow } from '../../../../core/nicknames/AliasRow'
import { SearchQuery } from '../../../../core/nicknames/SearchQuery'
import { SearchScope } from '../../../../core/nicknames/SearchScope'
import { BrowseCopy } from '../../../../core/ui/browse/BrowseCopy'
import { BrowseDiscover } from '../../../../core/ui/browse/BrowseDiscover'
import { SearchMerge } from '../../../../core/ui/browse/search/SearchMerge'
import { nav, useNavigation } from '../../app/navigation/nav'
import type { ScreenProps } from '../../app/navigation/screenFor'
import { type PageReads, usePage } from '../../app/remote/usePage'
import { PillGroup, TogglePill } from '../../components/TogglePill'
import { type Asked, BrowseResults } from './BrowseResults'
import styles from './BrowseScreen.module.css'
import { SportTiles } from './SportTiles'
import { useBrowseLive } from './useBrowseLive'
import { useBrowseSearch } from './useBrowseSearch'
import { useSearchKeys } from './useSearchKeys'

const { browse } = nav.router

/** The Browse tab: the sports, and under them what can be followed. The search box is the title bar's. */
export function BrowseScreen({ covered }: ScreenProps<'browse'>) {
  useNavigation()
  useSearchRequest()
  const page = usePage(covered ? 3600 : 60)
  const { isOffline, footballGeneration } = page.sources.state
  const { sport, query } = browse
  const scope = SearchScope.valid(browse.scope, sport, footballGeneration)
  const scopes = SearchScope.offered(sport, footballGeneration)
  useEffect(() => {
    if (browse.scope !== scope) browse.scope = scope
  })

  const screen = useRef<HTMLDivElement>(null)
  const asked = useAsked(sport, scope, query)
  const search = useBrowseSearch(asked)
  const nicknames = useNicknames(page, asked)
  // Until the list shows the answer to the last letters, its rows aren't those that are meant, unless teams that go by
  // the nickname typed lead them.
  const isEarlier = search.answer && !search.settled && SearchQuery.remote(query, sport, scope) !== undefined
  const isMeant = !isEarlier || !nicknames.every(AliasRow.isCompetition)
  useSearchKeys(screen, query, !covered && asked.query === query && isMeant)
  useTopOfPage(screen, query)
  const live = useBrowseLive(!covered && !isOffline && BrowseDiscover.showsSections(scope, query))

  return (
    <div ref={screen} className={styles.screen}>
      <SportTiles page={page} live={live} selected={sport} searching={query.trim() !== ''} />
      {scopes.length > 1 && (
        <PillGroup label={BrowseCopy.searchScope}>
          {scopes.map((offered) => (
            <TogglePill
              key={offered}
              pressed={offered === scope}
              onClick={() => {
                browse.scope = offered
              }}
            >
              {SearchScope.title(offered)}
            </TogglePill>
          ))}
        </PillGroup>
      )}
      <BrowseResults page={page} live={live} asked={asked} search={search} nicknames={nicknames} />
    </div>
  )
}

/** Another screen may have asked for a search. */
function useSearchRequest(): void {
  const { searchRequest } = nav.router
  useEffect(() => {
    const request = searchRequest && nav.router.takeSearchRequest()
    if (request) Object.assign(browse, request)
  }, [searchRequest])
}

/** What a search finds begins at the top of the page, however far down the person had scrolled. */
function useTopOfPage(screen: RefObject<HTMLElement | null>, query: string): void {
  const last = useRef(query)
  useEffect(() => {
    const region = screen.current?.closest('main')
    if (region && last.current !== query) region.scrollTop = 0
    last.current = query
  }, [screen, query])
}

/** Comes a moment later: letters and presses show at once, whatever the long lists under them take. */
function useAsked(sport: Sport, scope: SearchScope, query: string): Asked {
  return useDeferredValue(useMemo(() => ({ sport, scope, query }), [sport, scope, query]))
}

/** The rows that go by the nickname typed, which need no service. */
function useNicknames({ snapshot, sources }: PageReads, { sport, scope, query }: Asked): readonly AliasRow[] {
  const { aliases } = snapshot
  const { footballGeneration } = sources.state
  return useMemo(
    () => (scope === 'teams' ? SearchMerge.local(query, aliases, sport, footballGeneration) : []),
    [query, aliases, sport, scope, footballGeneration],
  )
}
