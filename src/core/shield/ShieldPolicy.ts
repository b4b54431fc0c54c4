import { lookUp } from '../base/lookUp'
import type { FollowsState } from '../follows/FollowsState'
import { Event } from '../model/Event'
import type { ShieldState } from '../settings/ShieldState'

type Follows = Pick<FollowsState, 'teams' | 'players'>
type Copies = Readonly<Record<string, Event>>
type Settings = { readonly spoilerMode: boolean; readonly shield: ShieldState }

const noFollows: Follows = { teams: [], players: [] }

/**
 * The one answer to whether a result stays hidden. Every place that shows or sends a result asks here, most of them
 * through `ScoresVisibility`; some look at `spoilerMode` themselves first.
 */
export const ShieldPolicy = {
  /** A match whose copy is gone is asked about by its id: then only "Watch later" can still hide it. */
  hides(match: Event | string, settings: Settings, follows: Follows = noFollows): boolean {
    const { spoilerMode, shield } = settings
    if (spoilerMode) return true
    if (typeof match !== 'string') return ShieldPolicy.isShielded(match, shield, follows)
    return shield.events.has(match) && !Object.hasOwn(shield.watched, match)
  },

  isShielded(match: Event, shield: ShieldState, follows: Follows = noFollows): boolean {
    if (Object.hasOwn(shield.watched, match.id)) return false
    if (shield.events.has(match.id) || hasCompetitionFollow(shield, match.competitionId)) return true
    if (shield.follows.length === 0) return false
    const sides = shieldedSides(shield, follows)
    return Event.isOf(match, sides)
  },

  /** A table is not one match: having watched one doesn't lift the shield of a follow. */
  shieldsStandings(
    competitionId: string,
    tableTeamIds: readonly string[],
    shield: ShieldState,
    follows: Follows = noFollows,
    known: Copies = {},
    history: Copies = {},
    now?: number,
  ): boolean {
    if (hasCompetitionFollow(shield, competitionId)) return true
    const sides = shieldedSides(shield, follows)
    if (tableTeamIds.some((id) => sides.has(id))) return true
    return ShieldPolicy.standingsHeldBack(shield, known, history, now).has(competitionId)
  },

  /** The competitions whose tables would tell the result of a "Watch later" match that has begun. */
  standingsHeldBack(
    shield: ShieldState,
    known: Copies,
    history: Copies = {},
    now = Number.NEGATIVE_INFINITY,
  ): Set<string> {
    const waiting = ShieldPolicy.waiting(shield, known, history, now)
    return new Set(waiting.map(({ competitionId }) => competitionId))
  },

  /** The "Watch later" matches that have begun. */
  waiting: ({ events, watched }: ShieldState, known: Copies, history: Copies, now: number): Event[] =>
    [...events].flatMap((id) => {
      const copy = Object.hasOwn(watched, id) ? undefined : (lookUp(known, id) ?? lookUp(history, id))
      return copy && !Event.isAhead(copy, now) ? copy : []
    }),
}

/** The teams and players whose matches the shielded follows cover; a player's shield reaches his teams. */
export function shieldedSides(shield: ShieldState, follows: Follows): Set<string> {
  const sides = new Set<string>()
  for (const { kind, id } of shield.follows) {
    if (kind === 'team') sides.add(id)
    if (kind !== 'player') continue
    const player = follows.players.find((followed) => followed.id === id)
    // A player of a one-against-one game is followed as a team.
    if (player || follows.teams.some((team) => team.id === id)) sides.add(id)
    for (const teamId of player?.teamIds ?? []) sides.add(teamId)
  }
  return sides
}

function hasCompetitionFollow(shield: ShieldState, competitionId: string): boolean {
  return shield.follows.some(({ kind, id }) => kind === 'competition' && id === competitionId)
}
