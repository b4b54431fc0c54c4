import { lookUp } from '../base/lookUp'
import { codecApi, enumCodec, type TypeOf } from '../json/codec'
import type { Event } from './Event'
import type { Side } from './Incident'
import type { Sport } from './Sport'

/** A followed player's place in one match, once the line-up of the player's side is out. */
export const PlayerStatus = codecApi(enumCodec(['starting', 'bench', 'absent']))
export type PlayerStatus = TypeOf<typeof PlayerStatus>

/** By the match's id, then by the player's. */
export type PlayerStatuses = Readonly<Record<string, Readonly<Record<string, PlayerStatus>>>>

/** What of a followed player decides whether and how he takes part in a match. */
interface TeamPlayer {
  readonly id: string
  readonly sport: Sport
  readonly teamIds: readonly string[]
}

export const PlayerStatusRules = {
  side(player: Pick<TeamPlayer, 'teamIds'>, event: Event): Side | undefined {
    const plays = (id?: string) => id !== undefined && player.teamIds.includes(id)
    if (plays(event.home?.id)) return 'home'
    return plays(event.away?.id) ? 'away' : undefined
  },

  /** By id, never by name. */
  status(player: Pick<TeamPlayer, 'id' | 'teamIds'>, event: Event): PlayerStatus | undefined {
    const side = PlayerStatusRules.side(player, event)
    const lineup = side && event.lineups?.[side]
    if (!lineup) return undefined
    if (lineup.starting.some((entry) => entry.id === player.id)) return 'starting'
    return lineup.bench.some((entry) => entry.id === player.id) ? 'bench' : 'absent'
  },

  /** The followed players of a match, in follow order. */
  players<Player extends TeamPlayer>(event: Event, players: readonly Player[]): Player[] {
    return players.filter(
      (player) => player.sport === event.sport && PlayerStatusRules.side(player, event) !== undefined,
    )
  },

  /** Those of them who may play. One without a status does: the line-up isn't out. */
  present<Player extends TeamPlayer>(
    event: Event,
    players: readonly Player[],
    statuses: PlayerStatuses,
  ): Player[] {
    const ofMatch = lookUp(statuses, event.id) ?? {}
    return PlayerStatusRules.players(event, players).filter(({ id }) => lookUp(ofMatch, id) !== 'absent')
  },
}
