import { Event } from '../src/core/model/Event'
import { Side } from '../src/core/model/Incident'
import { allSport } from '../src/core/model/Sport'
import { SECOND } from '../src/core/time/iso'
import { Refusal } from './answers/Served'
import type { Told } from './play/Play'
import type { Season } from './season/Season'

/** Something that a match is told to do. */
export type Order = {
  /** Without one, a match that is being played, of football if there is any. */
  match?: string
  /** Seconds from now. */
  after?: number
} & (
  | {
      /** A goal, basket, point, map or run, whatever the sport counts. */
      score: Side
      points?: number
      player?: string
      /** Seconds from the score to its scorer. */
      scorerAfter?: number
    }
  | { yellow: Side }
  | { red: Side }
  | { wicket: Side }
  /** Members of the match's JSON, which stand from then on: `{ status: { phase: 'postponed' } }`. */
  | { change: Readonly<Record<string, unknown>> }
)

/** Has the match do it, and gives back its id. */
export function obey(season: Season, order: Order): string {
  const match = order.match === undefined ? playedNow(season) : season.match(order.match)
  if (!match) {
    const message = order.match === undefined ? 'No match is being played now.' : 'There is no such match.'
    throw new Refusal(404, 'no_match', message)
  }
  const { id, sport } = match
  const at = season.clock.ofSeason(season.clock.ofClock(season.clock.now) + (order.after ?? 0) * SECOND)
  if ('change' in order) {
    const members = { ...(Event.encode(match) as object), ...order.change }
    // Rather now than with every answer.
    Event.decodeOrThrow(members)
    season.change(id, at, order.change)
    return id
  }
  const [what, side] = happening(order)
  const isPossible = what === 'score' || sport === (what === 'wicket' ? 'cricket' : 'football')
  if (!isPossible || !Side.decode(side)) {
    throw new Refusal(400, 'bad_order', `A match of ${sport} can't do that.`)
  }
  const { points, player, scorerAfter = 0 } = 'score' in order ? order : {}
  season.tell(id, {
    at,
    side,
    what,
    ...(points !== undefined && { points }),
    ...(player !== undefined && { player }),
    scorerAfter: scorerAfter * SECOND,
  })
  return id
}

function happening(order: Exclude<Order, { change: unknown }>): [Told['what'], Side] {
  if ('yellow' in order) return ['yellow', order.yellow]
  if ('red' in order) return ['red', order.red]
  return 'wicket' in order ? ['wicket', order.wicket] : ['score', order.score]
}

/** What began last, football before all else. */
function playedNow(season: Season): Event | undefined {
  return season
    .live()
    .filter(({ status, score }) => status.phase === 'live' && score.home !== undefined)
    .sort((a, b) => allSport.indexOf(a.sport) - allSport.indexOf(b.sport) || b.startTime - a.startTime)[0]
}
