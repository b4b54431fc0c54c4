/*
 * Lays out a team's page from a detail that has already been loaded: header, next and last
 * matches, squad and competitions, inside the frame shared by pages that can be followed. Squad
 * and competitions are left out here when empty, so no heading stands over nothing, while the
 * match lists are passed on even when empty. Nothing is fetched here; following goes out through
 * follow.team.
 */
import { Participant } from '../../../../core/model/Participant'
import type { TeamDetail } from '../../../../core/model/TeamDetail'
import { DetailCopy } from '../../../../core/ui/detail/DetailCopy'
import { PlayerText } from '../../../../core/ui/detail/detailText'
import { FollowablePage } from '../../app/followable/FollowablePage'
import { follow } from '../../app/followable/follow'
import { MatchSection } from '../../app/followable/MatchSection'
import { PlayerRow } from '../../app/followable/PlayerRow'
import type { PageReads } from '../../app/remote/usePage'
import { RowSection } from '../../components/rows/RowSection'
import { CompetitionLink } from './CompetitionLink'
import { TeamHeader } from './TeamHeader'

interface TeamPageProps {
  page: PageReads
  detail: TeamDetail
  sources: readonly string[]
}

/**
 * The last matches are given this team's id as their side, so results read from its point of view
 * even when it isn't followed.
 */
export function TeamPage({ page, detail, sources }: TeamPageProps) {
  const { team, next, last, players, competitions } = detail
  const { id, name, sport, title } = team
  // The same value is given to the frame and to follow.team, so a toggle acts on the state that
  // was drawn.
  const following = page.info.team(id)
  return (
    <FollowablePage
      page={page}
      subject={{ kind: 'team', id }}
      name={name}
      following={following}
      onToggle={() => follow.team(Participant.ref(team), sport, title, following)}
      header={<TeamHeader page={page} team={team} />}
      sources={sources}
    >
      <MatchSection page={page} label={DetailCopy.next} matches={next} />
      <MatchSection page={page} label={DetailCopy.last} matches={last} sideIds={[id]} />
      {players.length > 0 && (
        <RowSection title={PlayerText.squadLabel(sport)}>
          {players.map((player) => (
            <PlayerRow
              key={player.id}
              page={page}
              player={player}
              title={PlayerText.squadTitle(player)}
              subtitle={player.position}
            />
          ))}
        </RowSection>
      )}
      {competitions.length > 0 && (
        <RowSection title={DetailCopy.competitions}>
          {competitions.map((competition) => (
            <CompetitionLink key={competition.id} competition={competition} />
          ))}
        </RowSection>
      )}
    </FollowablePage>
  )
}
