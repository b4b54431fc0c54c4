/*
 * Loads one player by the id in the route and hands the result to the page. Detail already held
 * for that id serves as the seed, and the name labels the screen once there is a value.
 */
import { lookUp } from '../../../../core/base/lookUp'
import { api } from '../../app/bridge'
import type { ScreenProps } from '../../app/navigation/screenFor'
import { useScreenLabel } from '../../app/navigation/useScreenLabel'
import { RemoteContent } from '../../app/remote/RemoteContent'
import { usePage } from '../../app/remote/usePage'
import { useRemote } from '../../app/remote/useRemote'
import { PlayerPage } from './PlayerPage'

export function PlayerScreen({ route, covered }: ScreenProps<'player'>) {
  const { id } = route
  const page = usePage()
  const remote = useRemote({
    load: () => api.browse.player(id),
    key: id,
    seed: lookUp(page.sources.state.playerDetails, id),
    covered,
    // Tells the remote which matches the detail holds, both next and last.
    matchesOf: ({ next, last }) => [...next, ...last],
  })
  useScreenLabel(route, remote.value?.player.name, remote.error)
  return (
    <RemoteContent remote={remote}>
      {(detail) => <PlayerPage page={page} detail={detail} sources={remote.sources} />}
    </RemoteContent>
  )
}
