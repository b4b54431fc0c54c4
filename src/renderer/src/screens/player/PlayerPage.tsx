/*
 * Lays out a loaded player: header, notes for esports, teams, then next and last matches, all
 * inside the frame that holds the follow button. The detail comes in already loaded, while whether
 * the player is followed is read from the page's info. That same value is shown and handed to the
 * toggle.
 */
import type { Player, PlayerDetail } from '../../../../core/model/Player'
import { DetailCopy } from '../../../../core/ui/detail/DetailCopy'
import { PlayerAnimationControls, PlayerText } from '../../../../core/ui/detail/detailText'
import { FollowablePage } from '../../app/followable/FollowablePage'
import { follow, playerFollowed } from '../../app/followable/follow'
import { MatchSection } from '../../app/followable/MatchSection'
import { Note } from '../../app/followable/Note'
import type { PageReads } from '../../app/remote/usePage'
import { PlayerHeader } from './PlayerHeader'
import styles from './PlayerPage.module.css'
import { PlayerTeams } from './PlayerTeams'

interface PlayerPageProps {
  page: PageReads
  detail: PlayerDetail
  sources: readonly string[]
}

export function PlayerPage({ page, detail, sources }: PlayerPageProps) {
  const { player, next, last } = detail
  const { id, name } = player
  // Goes through playerFollowed, because a player who is a side himself is followed as a team and
  // not as a player.
  const following = playerFollowed(page.info, player)
  // A tennis player is a side himself.
  const sideIds = [id, ...player.teams.map((team) => team.id)]
  return (
    <FollowablePage
      page={page}
      subject={{ kind: 'player', id }}
      name={name}
      following={following}
      onToggle={() => follow.player(player, following)}
      header={<PlayerHeader page={page} player={player} />}
      sources={sources}
    >
      <EsportsNotes page={page} player={player} />
      <PlayerTeams page={page} player={player} />
      <MatchSection page={page} label={DetailCopy.next} matches={next} />
      <MatchSection page={page} label={DetailCopy.last} matches={last} sideIds={sideIds} />
    </FollowablePage>
  )
}

/** What following a player of an esports team doesn't bring. */
function EsportsNotes({ page, player }: { page: PageReads; player: Player }) {
  // Other sports get no notes. The first note names the first team, which may be missing. The
  // second shows only for someone who follows this player.
  const { id, sport, teams } = player
  if (sport !== 'esports') return null
  return (
    <div className={styles.notes}>
      <Note>{PlayerText.esportsNote(teams[0]?.name)}</Note>
      {page.info.player(id) && <Note>{PlayerAnimationControls.esportsCaption}</Note>}
    </div>
  )
}
