/*
 * Lays out the page of a competition: standings, teams, the rounds of its bracket, upcoming
 * matches in sections and recent ones. The loaded detail first passes through a step that holds
 * back winners the person's settings hide, and the header and all the sections are drawn from its
 * result. Both that step and the lists derived from it are memoised.
 */
import { type ReactNode, useMemo } from 'react'
import type { CompetitionDetail } from '../../../../core/model/CompetitionDetail'
import { CatchUp } from '../../../../core/shield/CatchUp'
import { ShieldPolicy } from '../../../../core/shield/ShieldPolicy'
import { withoutHiddenWinners } from '../../../../core/shield/withoutHiddenWinners'
import { CapabilityBadges } from '../../../../core/ui/browse/CapabilityBadges'
import { DetailCopy } from '../../../../core/ui/detail/DetailCopy'
import { CompetitionDetailRows } from '../../../../core/ui/detail/detailText'
import { LeagueTeams } from '../../../../core/ui/detail/LeagueTeams'
import { FollowablePage } from '../../app/followable/FollowablePage'
import { follow } from '../../app/followable/follow'
import { CompetitionHeader } from '../../app/followable/IdentityTile'
import { MatchSection } from '../../app/followable/MatchSection'
import { TeamRow } from '../../app/followable/TeamRow'
import type { PageReads } from '../../app/remote/usePage'
import { RowSection } from '../../components/rows/RowSection'
import { Standings } from './Standings'

interface CompetitionPageProps {
  page: PageReads
  detail: CompetitionDetail
  sources: readonly string[]
  choices: ReactNode
}

export function CompetitionPage({ page, detail: loaded, sources, choices }: CompetitionPageProps) {
  // Only the filtered `detail` may be used from here on. `loaded` still contains the winners that
  // are to stay hidden, and a section drawn from it would give them away.
  const detail = useWithoutHiddenWinners(loaded, page)
  const { competition, bracket, upcoming, recent } = detail
  const { id, name, sport, title } = competition
  const following = page.info.competition(id)
  // Grouped from the filtered matches, so it is worked out again when the filter gives a new
  // `upcoming` list. The labels serve as keys below and so must differ from each other.
  const sections = useMemo(() => CompetitionDetailRows.sections(upcoming), [upcoming])
  const typeName = page.registry.renderer(sport).typeName(title)
  return (
    <FollowablePage
      page={page}
      subject={{ kind: 'competition', id }}
      name={name}
      following={following}
      onToggle={() => follow.competition(competition, following)}
      header={
        <CompetitionHeader
          page={page}
          competition={competition}
          caption={CapabilityBadges.caption(typeName, competition)}
        />
      }
      choices={choices}
      sources={sources}
    >
      <Standings page={page} detail={detail} />
      <Teams page={page} detail={detail} />
      {bracket.map(({ name, events }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two rounds may bear the same name.
        <MatchSection key={index} page={page} label={name} matches={events} />
      ))}
      {sections.map(({ label, matches }) => (
        <MatchSection key={label} page={page} label={label} matches={matches} />
      ))}
      <MatchSection page={page} label={DetailCopy.recent} matches={recent} />
    </FollowablePage>
  )
}

function useWithoutHiddenWinners(detail: CompetitionDetail, { sources, now }: PageReads): CompetitionDetail {
  const { effective, follows, state } = sources
  const { knownEvents, catchUpCopies } = state
  // The page's time is among the dependencies, so the filtered copy is made anew as `now` moves
  // on, as well as when the settings, the follows or the known events change. Anything the
  // callbacks read has to be listed too, or a winner could stay hidden or shown by an outdated
  // rule.
  return useMemo(
    () =>
      withoutHiddenWinners(detail, {
        // Asked for a single match at a time, with the settings in effect and everything the
        // person follows, since either may decide whether its winner is hidden.
        hides: (match) => ShieldPolicy.hides(match, effective, follows.all),
        watched: effective.shield.watched,
        known: CatchUp.events(knownEvents, catchUpCopies),
        now,
      }),
    [detail, effective, follows, knownEvents, catchUpCopies, now],
  )
}

/** The teams of a league that has no table to name them. */
function Teams({ page, detail }: Pick<CompetitionPageProps, 'page' | 'detail'>) {
  const { sport, title } = detail.competition
  // Rounds of the bracket are flattened and joined to the other matches: 2 upcoming, 3 recent and
  // rounds of 4 and 2 give 11 to gather teams from. The rows below are keyed by team id, so the
  // resulting list must name each team once.
  const teams = useMemo(() => {
    const { competition, standings, upcoming, recent, bracket } = detail
    const matches = [...upcoming, ...recent, ...bracket.flatMap(({ events }) => events)]
    // The flag is true if standings came, or if the competition is marked as having them though
    // the list is empty. A table that merely has no rows yet is thus not taken for a league
    // without one.
    return LeagueTeams.section(matches, standings.length > 0 || competition.capabilities.standings)
  }, [detail])
  if (teams.length === 0) return null
  return (
    <RowSection title={DetailCopy.teams(sport)}>
      {teams.map((team) => (
        <TeamRow key={team.id} page={page} team={team} sport={sport} title={title} />
      ))}
    </RowSection>
  )
}
