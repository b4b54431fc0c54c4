/*
 * Draws the top of a player's page: the avatar, the crest of the first team and a line of facts.
 * The page supplies the artwork lookup and the sport registry.
 */
import type { Player } from '../../../../core/model/Player'
import { PlayerText } from '../../../../core/ui/detail/detailText'
import { PlayerAvatar } from '../../app/followable/PlayerAvatar'
import type { ListReads } from '../../app/remote/usePage'
import { Crest } from '../../components/identity/Crest'
import styles from './PlayerHeader.module.css'

interface PlayerHeaderProps {
  page: ListReads
  player: Player
}

/** The top of a player's page, which has the name already. */
export function PlayerHeader({ page, player }: PlayerHeaderProps) {
  // A player without teams leaves this undefined, so the crest is skipped. It is also skipped when
  // the lookup gives no image.
  const [team] = player.teams
  const crest = page.artwork(team?.artwork?.badge, 'teams')
  return (
    <div className={styles.header}>
      <PlayerAvatar player={player} size={48} />
      {team && crest && (
        <Crest name={team.name} src={crest} fill="transparent" text="currentColor" size={20} />
      )}
      <span className={styles.facts}>{PlayerText.headerLine(player, page.registry)}</span>
    </div>
  )
}
