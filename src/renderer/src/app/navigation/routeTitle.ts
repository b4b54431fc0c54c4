/*
 * Finds the heading for a route from what the snapshot holds and from the labels that the
 * navigator's router has been given. `nameOf` tries the sources in turn, and `routeTitle` falls
 * back on a general word when none has a name. `isTitleSettled` asks the same lookup whether there
 * is still a name to wait for.
 */
import { lookUp } from '../../../../core/base/lookUp'
import { Route } from '../../../../core/shell/Route'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import { fixture } from '../../components/identity/fixture'
import { ShellCopy } from '../../components/shell/ShellCopy'
import { appStateOf } from '../snapshot/rebuild'
import { nav } from './nav'

/** The page's heading. */
export function routeTitle(route: Route, snapshot: AppSnapshot): string {
  // Only the four kinds in `namelessTitles` can come back without a name; the others take theirs
  // from the route or from `ShellCopy`, so the cast holds.
  return nameOf(route, snapshot) ?? namelessTitles[route.kind as keyof typeof namelessTitles]
}

/** Whether the heading is the page's name already, or has nothing more to wait for. */
export function isTitleSettled(route: Route, snapshot: AppSnapshot): boolean {
  // A label counts even when its title is empty: the page has reported, and the general word
  // stays.
  return nameOf(route, snapshot) !== undefined || nav.router.screenLabels.has(Route.key(route))
}

/** What a page is called whose name isn't known. */
const namelessTitles = { event: 'Match', team: 'Team', player: 'Player', competition: 'Competition' }

function nameOf(route: Route, snapshot: AppSnapshot): string | undefined {
  const { state, follows } = snapshot
  // An empty title becomes undefined, because `??` would otherwise stop at it and leave the
  // heading blank.
  const reported = nav.router.screenLabels.get(Route.key(route))?.title || undefined
  const followed = (list: readonly { id: string; name: string }[], id: string) =>
    list.find((follow) => follow.id === id)?.name
  switch (route.kind) {
    case 'event':
      // A match prefers the snapshot to the reported title, the reverse of the kinds below. The
      // reported one serves when the snapshot doesn't know the match.
      return matchTitle(route.id, snapshot) ?? reported
    case 'team': {
      // Both fallbacks to an empty object let a missing table or entry end as an undefined team.
      const { team } = lookUp(state.teamDetails ?? {}, route.id) ?? {}
      return reported ?? team?.name ?? followed(follows.teams, route.id)
    }
    case 'player': {
      const { player } = lookUp(state.playerDetails ?? {}, route.id) ?? {}
      return reported ?? player?.name ?? followed(follows.players, route.id)
    }
    case 'competition': {
      const { competition } = lookUp(state.competitionDetails ?? {}, route.id) ?? {}
      return reported ?? competition?.name ?? followed(follows.competitions, route.id)
    }
    case 'followPack':
      return route.preview.title
    default:
      return ShellCopy.sections[route.kind]
  }
}

/**
 * Looks among live matches first, then known ones, both of which can be worded by their sport. A
 * match that is only followed has just two names to join, and one found nowhere gives undefined.
 */
function matchTitle(id: string, { state, follows }: AppSnapshot): string | undefined {
  const { liveEvents, knownEvents, registry } = appStateOf(state)
  const match = liveEvents.find((live) => live.id === id) ?? lookUp(knownEvents, id)
  if (match) return registry.renderer(match.sport).fixtureText(match)
  const followed = follows.events.find((event) => event.id === id)
  return followed && fixture({ name: followed.homeName }, { name: followed.awayName })
}
