import { lookUp } from '../../../../core/base/lookUp'
import { Route } from '../../../../core/shell/Route'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import { fixture } from '../../components/identity/fixture'
import { ShellCopy } from '../../components/shell/ShellCopy'
import { appStateOf } from '../snapshot/rebuild'
import { nav } from './nav'

/** The page's heading. */
export function routeTitle(route: Route, snapshot: AppSnapshot): string {
  const { state, follows } = snapshot
  const reported = nav.router.screenLabels.get(Route.key(route))?.title
  const followed = (list: readonly { id: string; name: string }[], id: string) =>
    list.find((follow) => follow.id === id)?.name
  switch (route.kind) {
    case 'event':
      return matchTitle(route.id, snapshot) ?? reported ?? 'Match'
    case 'team': {
      const { team } = lookUp(state.teamDetails ?? {}, route.id) ?? {}
      return reported ?? team?.name ?? followed(follows.teams, route.id) ?? 'Team'
    }
    case 'player': {
      const { player } = lookUp(state.playerDetails ?? {}, route.id) ?? {}
      return reported ?? player?.name ?? followed(follows.players, route.id) ?? 'Player'
    }
    case 'competition': {
      const { competition } = lookUp(state.competitionDetails ?? {}, route.id) ?? {}
      return reported ?? competition?.name ?? followed(follows.competitions, route.id) ?? 'Competition'
    }
    case 'followPack':
      return Route.packTitle(route)
    default:
      return ShellCopy.sections[route.kind]
  }
}

function matchTitle(id: string, { state, follows }: AppSnapshot): string | undefined {
  const { liveEvents, knownEvents, registry } = appStateOf(state)
  const match = liveEvents.find((live) => live.id === id) ?? lookUp(knownEvents, id)
  if (match) return registry.renderer(match.sport).fixtureText(match)
  const followed = follows.events.find((event) => event.id === id)
  return followed && fixture({ name: followed.homeName }, { name: followed.awayName })
}
