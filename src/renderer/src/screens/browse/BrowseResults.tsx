/*
 * Decides which single view stands under the sports and hands it what it needs. The nickname
 * matches and the local pass over the loaded catalogue are worked out first, then reduced to one
 * display name, and a switch turns that name into a hint, an error, a loading note, the catalogue
 * or search results. The component is memoized, so a render of its parent passes it by while its
 * props keep their identity; `asked` therefore has to stay the same object while sport, scope and
 * text do.
 */
import { Person48Regular } from '@fluentui/react-icons/svg/person'
import { Warning48Regular } from '@fluentui/react-icons/svg/warning'
import { memo } from 'react'
import type { Sport } from '../../../../core/model/Sport'
import type { AliasRow } from '../../../../core/nicknames/AliasRow'
import { SearchQuery } from '../../../../core/nicknames/SearchQuery'
import type { SearchScope } from '../../../../core/nicknames/SearchScope'
import { BrowseCopy } from '../../../../core/ui/browse/BrowseCopy'
import { BrowseDisplay } from '../../../../core/ui/browse/BrowseDisplay'
import type { BrowseLiveAnswer } from '../../../../core/ui/browse/BrowseLiveModel'
import { SearchMerge } from '../../../../core/ui/browse/search/SearchMerge'
import { Loading } from '../../app/remote/Loading'
import type { PageReads } from '../../app/remote/usePage'
import { EmptyState } from '../../components/EmptyState'
import { CatalogList } from './CatalogList'
import { NoMatch, PlayerResults, ServerResults } from './SearchResults'
import type { SearchState } from './useBrowseSearch'
import { useLocalPass } from './useLocalPass'

/** What the person looks for. */
export interface Asked {
  sport: Sport
  scope: SearchScope
  query: string
}

interface BrowseResultsProps {
  page: PageReads
  live: BrowseLiveAnswer
  asked: Asked
  search: SearchState
  nicknames: readonly AliasRow[]
}

/** What stands under the sports: everything there is, or what a search found. */
export const BrowseResults = memo(function BrowseResults(props: BrowseResultsProps) {
  const { page, live, asked, search, nicknames } = props
  const { sport, scope, query } = asked
  const { state } = page.sources
  const pass = useLocalPass(page, live, asked)
  // The service's share is passed as empty, so these hits need no answer from it and can stand
  // while a search is still out. A sport whose competitions haven't loaded counts as an empty
  // list.
  const hits = SearchMerge.merge(nicknames, SearchMerge.noResults, sport, state.catalog[sport] ?? [])
  // `remoteText` is undefined when the typed text gives nothing to ask the service, and `layout`
  // is undefined as long as there is no local pass.
  const display = BrowseDisplay.of({
    remoteText: SearchQuery.remote(query, sport, scope),
    scope,
    hasNicknameHits: hits.teams.length + hits.competitions.length > 0,
    catalogError: state.catalogErrorFor(sport),
    layout: pass?.layout,
  })

  switch (display) {
    case 'playersHint':
      return (
        <EmptyState
          icon={<Person48Regular />}
          title={BrowseCopy.searchPlayers}
          description={BrowseCopy.searchHint(sport)}
        />
      )
    case 'noMatch':
      return (
        <div role="status">
          <NoMatch page={page} asked={asked} />
        </div>
      )
    case 'error':
      return (
        <EmptyState
          icon={<Warning48Regular />}
          title={BrowseCopy.catalogFailed}
          description={state.catalogErrorFor(sport) ?? ''}
        />
      )
    case 'loading':
      return <Loading label={BrowseCopy.loadingCatalog} />
    case 'catalog':
      return <CatalogList page={page} live={live} sport={sport} hits={hits} pass={pass} />
    case 'playerResults':
      return <PlayerResults page={page} search={search} asked={asked} />
    case 'serverResults':
      return <ServerResults page={page} search={search} asked={asked} nicknames={nicknames} />
  }
})
