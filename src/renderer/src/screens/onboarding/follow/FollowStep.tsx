/*
 * Lets the person follow teams and competitions in one sport at a time. The sport and the typed
 * text feed a search, whose results become one list of rows, teams first, and the arrow keys move
 * through that list while the focus stays in the field. When nothing is asked, popular groups are
 * shown instead, and some of their chips put words into the field. Rows, selection and ids all use
 * the same index, so the order of the list must stay the same throughout.
 */
import { SearchBox } from '@fluentui/react-components'
import { type KeyboardEvent, useCallback, useId, useMemo, useRef, useState } from 'react'
import type { Sport } from '../../../../../core/model/Sport'
import { SportStyle } from '../../../../../core/model/SportStyle'
import { SearchQuery } from '../../../../../core/nicknames/SearchQuery'
import { SportOrder } from '../../../../../core/shell/SportOrder'
import { BrowseCopy } from '../../../../../core/ui/browse/BrowseCopy'
import type { SearchChip } from '../../../../../core/ui/browse/popular/PopularList'
import { FollowSearch } from '../../../../../core/ui/onboarding/FollowSearch'
import { OnboardingCopy } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { PopularFollows } from '../../../../../core/ui/onboarding/PopularFollows'
import { usePage } from '../../../app/remote/usePage'
import { RowGroup } from '../../../components/rows/RowGroup'
import { SectionHeader } from '../../../components/SectionHeader'
import { ShellCopy } from '../../../components/shell/ShellCopy'
import { VisuallyHidden } from '../../../components/VisuallyHidden'
import { useRowsToDraw } from '../../browse/useRowsToDraw'
import { StepCopy } from '../StepCopy'
import { StepHeading } from '../StepHeading'
import { FollowRow } from './FollowRow'
import styles from './FollowStep.module.css'
import { PopularGroups } from './PopularGroups'
import { competitionRow, teamRow } from './rows'
import { SportTabs } from './SportTabs'
import { useFollowSearch } from './useFollowSearch'

/** Teams and competitions to follow, a sport at a time: the well-known ones, or what a search finds. */
export function FollowStep() {
  const { list: reads, sources, snapshot } = usePage(3600)
  const { state, settings } = sources
  const { aliases, follows } = snapshot
  // Undefined until a tab is pressed, so that the first sport by favourites applies until then.
  const [picked, setPicked] = useState<Sport>()
  // The text and where it came from change together: words from a chip belong to one sport, typed
  // ones may suit another.
  const [typed, setTyped] = useState({ text: '', isOfChip: false })
  const field = useRef<HTMLInputElement>(null)

  const { servedSports } = state
  // A picked sport counts only while it is served. If it drops out, the first sport takes over,
  // and the pick holds again should it return.
  const sport =
    picked && servedSports.includes(picked)
      ? picked
      : SportOrder.firstSport(servedSports, settings.favouriteSports)
  const query = typed.text
  const answer = useFollowSearch(query, sport)
  const results = useMemo(
    () => FollowSearch.results({ query, sport, aliases, state, answer }),
    [query, sport, aliases, state, answer],
  )
  const popular = useMemo(() => PopularFollows.groups(sport, state, aliases), [sport, state, aliases])
  // Kept between renders so that an arrow key leaves the row objects as they are. The memoised
  // FollowRow then redraws only the row that loses the selection and the one that gains it.
  const rows = useMemo(
    () => [
      ...results.teams.map((team) => teamRow(team, reads)),
      ...results.competitions.map((competition) => competitionRow(competition, reads)),
    ],
    [results, reads],
  )
  const rowsToDraw = useRowsToDraw(rows.length)
  const rowId = useId()
  const [selection, select] = useSelection(`${sport}|${query}`)
  // Only part of a long list is drawn, but the index is that of the full list. The id goes to the
  // row's Follow toggle, and the field names the same id as its active descendant.
  const drawn = rows
    .slice(0, rowsToDraw)
    .map((row, index) => (
      <FollowRow key={row.key} row={row} id={`${rowId}${index}`} selected={index === selection} />
    ))
  // Cuts the drawn rows at the full number of teams. With 5 teams, 3 competitions and 6 rows
  // drawn, that gives 5 teams and 1 competition; with 4 drawn, it gives 4 teams and no
  // competitions section yet.
  const teams = drawn.slice(0, results.teams.length)
  const competitions = drawn.slice(results.teams.length)
  const competitionsLine = PopularFollows.competitionsLine(sport)

  const pickSport = (sport: Sport) => {
    setPicked(sport)
    // Another sport drops a chip's words but keeps typed ones, which are then looked for in the
    // new sport.
    setTyped(({ text, isOfChip }) => ({ text: isOfChip ? '' : text, isOfChip: false }))
  }
  const searchFor = useCallback(({ query }: SearchChip) => {
    setTyped({ text: query, isOfChip: true })
    // The chip goes with the others, and would take the focus with it.
    field.current?.focus()
  }, [])
  const onKeyDown = (event: KeyboardEvent) => {
    // Undefined for other keys, which are left to the field.
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key] as 1 | -1 | undefined
    if (event.key === 'Enter') {
      event.preventDefault()
      // A held Enter repeats, and would follow and unfollow in turn. The row is looked up with
      // care because the list can grow shorter under the same selection when an answer arrives.
      if (selection !== undefined && !event.repeat) rows[selection]?.onToggle()
    } else if (step && rows.length > 0) {
      // Keeps the arrow from moving the caret in the text. With no rows the key is left alone.
      event.preventDefault()
      select(FollowSearch.move(selection, step, rows.length))
    }
  }

  const placeholder = SearchQuery.placeholder('teams', sport)
  return (
    <>
      <StepHeading title={OnboardingCopy.followTitle} line={OnboardingCopy.followLine} />
      <SportTabs
        sports={SportOrder.ordered(servedSports, settings.favouriteSports)}
        sport={sport}
        state={state}
        onPick={pickSport}
      />
      <SearchBox
        ref={field}
        className={styles.field}
        placeholder={placeholder}
        aria-label={StepCopy.searchIn(placeholder, SportStyle.of(sport).inSentence)}
        aria-activedescendant={
          selection !== undefined && rows[selection] ? `${rowId}${selection}` : undefined
        }
        value={query}
        onChange={(_, { value }) => setTyped({ text: value, isOfChip: false })}
        onKeyDown={onKeyDown}
        dismiss={query ? { 'aria-label': ShellCopy.search.clear } : null}
      />
      {teams.length > 0 && <RowGroup className={styles.results}>{teams}</RowGroup>}
      {competitions.length > 0 && (
        <section className={styles.competitions}>
          <SectionHeader title={OnboardingCopy.competitionsLabel} size="body" level={3} />
          {competitionsLine && <p>{competitionsLine}</p>}
          <RowGroup label={OnboardingCopy.competitionsLabel}>{competitions}</RowGroup>
        </section>
      )}
      {/* It stays, or a screen reader would miss what comes into it. */}
      <div aria-live="polite">
        {results.isSettled && rows.length > 0 && (
          <VisuallyHidden>{BrowseCopy.resultCount(rows.length)}</VisuallyHidden>
        )}
        {[results.note, results.staleNote].map(
          (note) =>
            note && (
              <p key={note} className={styles.note}>
                {note}
              </p>
            ),
        )}
      </div>
      {!results.isAsked && (
        <PopularGroups
          groups={popular}
          sport={sport}
          reads={reads}
          followedTeams={follows.teams}
          onSearch={searchFor}
        />
      )}
    </>
  )
}

/** The row that the arrow keys have reached, until something else is looked for. */
function useSelection(search: string) {
  // The index is held with the search it belongs to, here sport and text such as "football|ars",
  // so that it can't be carried over to other results.
  const [held, setHeld] = useState<{ search: string; index?: number | undefined }>({ search })
  // Set while rendering and not in an effect: React drops this render and starts again at once, so
  // an old index never marks a row of the new results. The condition is what stops it from going
  // round for ever.
  if (held.search !== search) setHeld({ search })
  return [held.index, (index: number | undefined) => setHeld({ search, index })] as const
}
