/*
 * Words what followed players are doing in a match and joins it into one line. For each player,
 * the red cards and substitutions of the match come before the stored lineup status, which serves
 * only when there are none. Players about whom nothing is known are left out.
 */
import { compareTuples } from '../base/compareTuples'
import { lookUp } from '../base/lookUp'
import type { FollowedPlayer } from '../follows/FollowedPlayer'
import type { Event } from '../model/Event'
import type { Incident } from '../model/Incident'
import { type PlayerStatus, type PlayerStatuses, PlayerStatusRules } from '../model/PlayerStatus'
import { RenderText } from '../text/RenderText'

type Player = Pick<FollowedPlayer, 'id' | 'name' | 'sport' | 'teamIds'>

const lineupWords: Record<PlayerStatus, string> = {
  starting: 'starting',
  bench: 'bench',
  absent: 'not in squad',
}

/** What followed players are doing in a match. */
export const PlayerCaption = {
  /** Whether a caption can come of an incident. */
  reads: ({ type }: Pick<Incident, 'type'>): boolean => type === 'red' || type === 'sub',

  /** "on 62'", "sent off 67'", "bench" */
  status(player: Pick<Player, 'id'>, match: Event, stored?: PlayerStatus): string | undefined {
    const own = match.incidents
      .filter(PlayerCaption.reads)
      .filter(
        ({ type, playerId, assistId }) =>
          playerId === player.id || (type === 'sub' && assistId === player.id),
      )
      .toSorted((a, b) => compareTuples([a.minute, a.extra ?? 0], [b.minute, b.extra ?? 0]))
    // A red card wins over any substitution, even a later one. Otherwise the latest substitution
    // counts, which the sort by minute and added time puts last.
    const last = own.findLast(({ type }) => type === 'red') ?? own.findLast(({ type }) => type === 'sub')
    if (!last) return stored && lineupWords[stored]
    const words = last.type === 'red' ? 'sent off' : last.playerId === player.id ? 'on' : 'off'
    return `${words} ${RenderText.minuteText(last.minute, last.extra)}`
  },

  /** "Saka and Rice starting +2", "Saka on 62', Rice starting" */
  line(match: Event, players: readonly Player[], statuses: PlayerStatuses): string | undefined {
    const stored = lookUp(statuses, match.id) ?? {}
    const known = PlayerStatusRules.players(match, players).flatMap((player) => {
      const caption = PlayerCaption.status(player, match, lookUp(stored, player.id))
      return caption === undefined ? [] : [{ name: player.name, caption }]
    })
    const shown = known.slice(0, 2)
    // With a single player, second falls back to first. The captions are then equal and the joined
    // form below yields just "Saka starting".
    const [first, second = first] = shown
    if (!first) return undefined
    const text =
      second?.caption === first.caption
        ? `${shown.map(({ name }) => name).join(' and ')} ${first.caption}`
        : shown.map(({ name, caption }) => `${name} ${caption}`).join(', ')
    // The count covers only players with a caption: five of them give two names and "+3".
    return known.length > 2 ? `${text} +${known.length - 2}` : text
  },
}
