/*
 * Shows what a search found, either teams and competitions or players, inside one frame that also
 * tells how the search stands. Each kind prepares its own rows and count, and the frame chooses
 * from the count, `settled` and `error` between rows, a loading sign, a failure and a message that
 * nothing matched. A count above zero comes first, so rows already found stay in place through a
 * new request or an error.
 */
import { Search48Regular } from '@fluentui/react-icons/svg/search'
import { Warning48Regular } from '@fluentui/react-icons/svg/warning'
import type { ReactNode } from 'react'
import { Participant } from '../../../../core/model/Participant'
import type { SearchResult } from '../../../../core/model/SearchResult'
import type { AliasRow } from '../../../../core/nicknames/AliasRow'
import { SearchQuery } from '../../../../core/nicknames/SearchQuery'
import { SearchScope } from '../../../../core/nicknames/SearchScope'
import { BrowseCopy } from '../../../../core/ui/browse/BrowseCopy'
import { SearchResultsList } from '../../../../core/ui/browse/search/competitionWords'
import { SearchMerge } from '../../../../core/ui/browse/search/SearchMerge'
import { CompetitionRow } from '../../app/followable/CompetitionRow'
import { PlayerRow, playerSubtitle } from '../../app/followable/PlayerRow'
import { TeamRow } from '../../app/followable/TeamRow'
import { Footer } from '../../app/remote/Footer'
import { Loading } from '../../app/remote/Loading'
import type { ListReads, PageReads } from '../../app/remote/usePage'
import { EmptyState } from '../../components/EmptyState'
import { RowSection } from '../../components/rows/RowSection'
import { VisuallyHidden } from '../../components/VisuallyHidden'
import type { Asked } from './BrowseResults'
import styles from './SearchResults.module.css'
import type { SearchState } from './useBrowseSearch'
import { useRowsToDraw } from './useRowsToDraw'

interface ResultsProps {
  page: PageReads
  asked: Asked
  search: SearchState
}

/** Teams and competitions: those that go by the nickname typed at once, the others as the service finds them. */
export function ServerResults(props: ResultsProps & { nicknames: readonly AliasRow[] }) {
  const { page, asked, search, nicknames } = props
  const { sport, query } = asked
  const { state } = page.sources
  // Until the first answer an empty result takes its place, so teams and competitions known by
  // nickname can be drawn without waiting for the service.
  const served = search.answer?.result ?? SearchMerge.noResults
  const found = SearchMerge.merge(nicknames, served, sport, state.catalog[sport] ?? [])
  // The count below is taken after this last step, so whatever it adds also counts as found and
  // keeps the loading sign and the message of no match away.
  const result = SearchMerge.withListed(found, query, sport, state)
  return (
    <Results {...props} count={result.teams.length + result.competitions.length}>
      <ResultSections page={page} result={result} />
    </Results>
  )
}

export function PlayerResults(props: ResultsProps) {
  const { page, asked, search } = props
  // Filtered for the sport before counting. Were the raw answer counted, a search whose players
  // are all filtered out would show a heading with no rows in place of the message that nothing
  // matched.
  const { players } = SearchQuery.visible(search.answer?.result ?? SearchMerge.noResults, asked.sport)
  return (
    <Results {...props} count={players.length}>
      <RowSection title={BrowseCopy.players}>
        {players.map((player) => (
          <PlayerRow
            key={player.id}
            page={page}
            player={player}
            title={player.name}
            subtitle={playerSubtitle(page, player)}
          />
        ))}
      </RowSection>
    </Results>
  )
}

export function ResultSections({ page, result }: { page: ListReads; result: SearchResult }) {
  const { teams, competitions } = result
  // Only competitions are drawn in portions; the teams all come at once. For 400 competitions the
  // hook gives 20, then 170, 320 and 470, where it stops and the slice holds all 400. The number
  // isn't set back when other results arrive, so a later list may start with more than 20 rows.
  const rowsToDraw = useRowsToDraw(competitions.length)
  return (
    <>
      {teams.length > 0 && (
        <RowSection title={BrowseCopy.teams}>
          {teams.map((team) => (
            <TeamRow
              key={team.id}
              page={page}
              team={Participant.ref(team)}
              sport={team.sport}
              title={team.title}
              subtitle={SearchQuery.subtitle(team, page.registry)}
            />
          ))}
        </RowSection>
      )}
      {competitions.length > 0 && (
        <RowSection title={BrowseCopy.competitions}>
          {competitions.slice(0, rowsToDraw).map((competition) => (
            <CompetitionRow
              key={competition.id}
              page={page}
              competition={competition}
              caption={SearchResultsList.competitionCaption(competition) ?? ''}
            />
          ))}
        </RowSection>
      )}
    </>
  )
}

interface FoundProps extends ResultsProps {
  count: number
  /** The rows, of which there may be none. */
  children: ReactNode
}

/** How a search stands, in one region that stays, or a screen reader would miss what comes into it; and its rows. */
function Results(props: FoundProps) {
  // With a count of 0, a search that is neither settled nor failed shows the loading sign, a
  // failed one the error, and a settled one that nothing matched. With a count of 3, the rows and
  // the footer show in all three cases.
  const { asked, search, count, children } = props
  return (
    <>
      <div className={styles.status} role="status">
        {count > 0 ? <FoundWords {...props} /> : nothingFound(props)}
      </div>
      {count === 0 && !search.settled && !search.error && <Loading label={BrowseCopy.searching} />}
      {count > 0 && children}
      {count > 0 && (
        <Footer sources={asked.sport === 'esports' ? ['pandascore'] : (search.answer?.sources ?? [])} />
      )}
    </>
  )
}

/** The rows of the last answer stay while the next one comes, and after it failed. */
function FoundWords({ asked, search: { answer, settled, error }, count }: FoundProps) {
  // The stale note and the spoken count wait until the search has settled, so a number that may
  // still change isn't read out. The error is shown without that wait.
  const staleNote = settled && SearchQuery.staleNote(answer?.isStale ?? false, asked.scope)
  return (
    <>
      {settled && <VisuallyHidden>{BrowseCopy.resultCount(count)}</VisuallyHidden>}
      {[staleNote, error].map(
        (note) =>
          note && (
            <p key={note} className={styles.note}>
              {note}
            </p>
          ),
      )}
    </>
  )
}

function nothingFound({ page, asked, search: { settled, error } }: ResultsProps): ReactNode {
  // Tested before the error, so a settled search is never reported as failed. While the search
  // still runs without an error, the function gives nothing to draw and the status region stays
  // mounted but empty.
  if (settled) return <NoMatch page={page} asked={asked} />
  return (
    error && <EmptyState icon={<Warning48Regular />} title={BrowseCopy.searchFailed} description={error} />
  )
}

/**
 * Takes no search state, so it can also be used where no request was made. The title shows the
 * normalized query, which may differ from the text as typed.
 */
export function NoMatch({ page, asked: { sport, scope, query } }: Omit<ResultsProps, 'search'>) {
  const other = SearchScope.other(scope, sport, page.sources.state.footballGeneration)
  return (
    <EmptyState
      icon={<Search48Regular />}
      title={BrowseCopy.noResults(SearchQuery.normalized(query), sport)}
      description={BrowseCopy.noResultsHint(other)}
    />
  )
}
