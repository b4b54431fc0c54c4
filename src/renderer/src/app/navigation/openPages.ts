import type { Event } from '../../../../core/model/Event'
import type { Side } from '../../../../core/model/Incident'
import type { Route } from '../../../../core/shell/Route'
import { appStateOf } from '../snapshot/rebuild'
import { snapshotStore } from '../snapshot/SnapshotStore'
import { nav } from './nav'

// The pages that others lead to, put over the one on screen.

/** A side's page. One that is still to be decided has none. */
export function openTeam(event: Event, side: Side): void {
  const team = event[side]
  if (team) nav.push({ kind: 'team', id: team.id })
}

/** Its current season and latest stage. */
export function openCompetition({ id }: { id: string }): void {
  nav.push({ kind: 'competition', id })
}

/** A match that is known whole names its page before that has loaded. */
export function openMatch(match: Event | { id: string }): void {
  const route: Route = { kind: 'event', id: match.id }
  nav.push(route)
  const snapshot = snapshotStore.current
  if (!snapshot || !('sport' in match)) return
  const { registry } = appStateOf(snapshot.state)
  nav.router.remember({ title: registry.renderer(match.sport).fixtureText(match) }, route)
}
