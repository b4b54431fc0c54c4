/*
 * Loads the team named by the route and hands its detail to TeamPage through RemoteContent. A
 * detail already in the app's state serves as the seed, so there can be something to show before
 * the load answers.
 */
import { lookUp } from '../../../../core/base/lookUp'
import { api } from '../../app/bridge'
import type { ScreenProps } from '../../app/navigation/screenFor'
import { useScreenLabel } from '../../app/navigation/useScreenLabel'
import { RemoteContent } from '../../app/remote/RemoteContent'
import { usePage } from '../../app/remote/usePage'
import { useRemote } from '../../app/remote/useRemote'
import { TeamPage } from './TeamPage'

export function TeamScreen({ route, covered }: ScreenProps<'team'>) {
  const { id } = route
  const page = usePage()
  const remote = useRemote({
    load: () => api.browse.team(id),
    key: id,
    seed: lookUp(page.sources.state.teamDetails, id),
    covered,
    // Gives useRemote the matches inside a detail as one list, next before last.
    matchesOf: ({ next, last }) => [...next, ...last],
  })
  useScreenLabel(route, remote.value?.team.name, remote.error)
  return (
    <RemoteContent remote={remote}>
      {(detail) => <TeamPage page={page} detail={detail} sources={remote.sources} />}
    </RemoteContent>
  )
}
