import type { Player } from '../../../../core/model/Player'
import { initials } from '../../../../core/ui/detail/initials'
import { teamColours } from '../plates/sideColours'
import styles from './PlayerAvatar.module.css'

interface PlayerAvatarProps {
  player: Pick<Player, 'name' | 'sport' | 'teams'>
  /** In pixels. */
  size?: number
}

/** A player's initials in the colours of his team. */
export function PlayerAvatar({ player: { name, sport, teams }, size = 28 }: PlayerAvatarProps) {
  const [team] = teams
  // The first team listed gives the colours; a player without one gets the grey below.
  const { fill, ink } = team ? teamColours(team.id, team.name, sport) : teamless
  // The letters grow with the tile: 28 pixels give a font of 11.2.
  const style = { width: size, height: size, fontSize: 0.4 * size, background: fill, color: ink }
  return (
    <span className={styles.avatar} style={style} aria-hidden="true">
      {initials(name)}
    </span>
  )
}

const teamless = { fill: '#3A3A3A', ink: '#FFFFFF' }
