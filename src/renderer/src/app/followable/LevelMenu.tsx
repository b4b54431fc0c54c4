/*
 * Shows the alert level of a followed team, player or competition and sends a newly chosen one to
 * the main process. The menu is worked out from the follows and settings of the snapshot, so a
 * choice shows once a snapshot brings it back.
 */
import { useMemo } from 'react'
import type { FollowKey } from '../../../../core/follows/FollowKey'
import type { FollowsState } from '../../../../core/follows/FollowsState'
import type { Sport } from '../../../../core/model/Sport'
import { SportStyle } from '../../../../core/model/SportStyle'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { LevelMenuModel, type LevelMenu as Menu } from '../../../../core/ui/alerts/LevelMenuModel'
import { LevelMenuButton } from '../../components/menus/LevelMenuButton'
import { api, send } from '../bridge'
import type { PageReads } from '../remote/usePage'

interface LevelMenuProps {
  page: PageReads
  followKey: FollowKey & { kind: 'team' | 'player' | 'competition' }
  /** For lists, where many buttons would shout. */
  subtle?: boolean
}

/** How loudly a follow alerts; nothing for what isn't followed. */
export function LevelMenu({ page: { snapshot }, followKey, subtle = false }: LevelMenuProps) {
  const { follows, settings } = snapshot
  const { kind, id } = followKey
  // Depends on kind and id rather than on followKey, which a parent may build anew at each render.
  // The hook also has to run before the early return below.
  const menu = useMemo(() => menuOf({ kind, id }, follows, settings), [kind, id, follows, settings])
  if (!menu) return null
  return (
    <LevelMenuButton
      menu={menu}
      subtle={subtle}
      onChoose={({ level }) => send(api.browse.setLevel(followKey, level))}
    />
  )
}

function menuOf(
  { kind, id }: LevelMenuProps['followKey'],
  { teams, players, competitions }: FollowsState,
  settings: AppSettings,
): Menu | undefined {
  const book = AppSettings.alertLevelBook(settings)
  // Finds the follow by its id within one kind. When there is none the result is undefined, which
  // ends as no menu at all.
  const among = <Follow extends { id: string }>(follows: readonly Follow[]) =>
    follows.find((follow) => follow.id === id)
  if (kind === 'competition') {
    const competition = among(competitions)
    return competition && LevelMenuModel.competition(competition, book)
  }
  if (kind === 'team') {
    const team = among(teams)
    return team && LevelMenuModel.team(team, book, nameOf(team))
  }
  // Only players are left here, as the type of followKey allows three kinds.
  const player = among(players)
  return player && LevelMenuModel.player(player, book, nameOf(player))
}

const nameOf = ({ sport }: { sport: Sport }): string => SportStyle.of(sport).inSentence
