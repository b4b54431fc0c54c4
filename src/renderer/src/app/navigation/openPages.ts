import type { Event } from '../../../../core/model/Event'
import type { Side } from '../../../../core/model/Incident'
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

export function openMatch({ id }: { id: string }): void {
  nav.push({ kind: 'event', id })
}
