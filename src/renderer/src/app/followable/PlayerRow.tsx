/*
 * Draws a player as a list row that opens a page when clicked and follows or unfollows from its
 * toggle. The followed state is read once per drawing and given to both the row and the toggle, so
 * a click undoes what the row shows.
 */
import type { Player } from '../../../../core/model/Player'
import { joinKnown } from '../../../../core/nicknames/joinKnown'
import { PlayerText } from '../../../../core/ui/detail/detailText'
import { nav } from '../navigation/nav'
import type { ListReads } from '../remote/usePage'
import { follow, playerFollowed } from './follow'
import { ListRow } from './ListRow'
import { PlayerAvatar } from './PlayerAvatar'

interface PlayerRowProps {
  page: ListReads
  player: Player
  title: string
  subtitle?: string | undefined
}

export function PlayerRow({ page, player, title, subtitle }: PlayerRowProps) {
  const { id, name, participant } = player
  // For a participant this looks among the followed teams, in line with the 'team' page that
  // onOpen pushes and the team calls that follow.player makes.
  const following = playerFollowed(page.info, player)
  return (
    <ListRow
      mark={<PlayerAvatar player={player} />}
      name={title}
      label={joinKnown(title, subtitle)}
      caption={subtitle}
      kinds={page.kinds}
      followName={name}
      following={following}
      onOpen={() => nav.push({ kind: participant ? 'team' : 'player', id })}
      onToggle={() => follow.player(player, following)}
    />
  )
}

/** Under a player that a search found. */
export function playerSubtitle({ registry }: Pick<ListReads, 'registry'>, player: Player): string {
  return PlayerText.searchSubtitle(player, registry)
}
