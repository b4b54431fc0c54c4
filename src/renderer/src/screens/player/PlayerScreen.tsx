import { lookUp } from '../../../../core/base/lookUp'
import { api } from '../../app/bridge'
import type { ScreenProps } from '../../app/navigation/screenFor'
import { useScreenLabel } from '../../app/navigation/useScreenLabel'
import { RemoteContent } from '../../app/remote/RemoteContent'
import { usePage } from '../../app/remote/usePage'
import { useRemote } from '../../app/remote/useRemote'
import { PlayerPage } from './PlayerPage'

export function PlayerScreen({ route }: ScreenProps<'player'>) {
  const { id } = route
  const page = usePage()
  const remote = useRemote(() => api.browse.player(id), id, lookUp(page.sources.state.playerDetails, id))
  useScreenLabel(route, remote.value?.player.name)
  return (
    <RemoteContent remote={remote}>
      {(detail) => <PlayerPage page={page} detail={detail} sources={remote.sources} />}
    </RemoteContent>
  )
}
