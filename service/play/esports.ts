/*
 * Simulates a series map by map until one side has won enough, or until the elapsed time falls
 * within a map or the break after it. The winner and the length of a map are settled first; its
 * rounds, kills and gold are then scaled to the part already played, so they lead up to that
 * result. Each map has its own random stream, and the number of draws from it doesn't depend on
 * the elapsed time.
 */
import { otherSide, type Side } from '../../src/core/model/Incident'
import type { LiveStats } from '../../src/core/model/LiveStats'
import type { Segment } from '../../src/core/model/Segment'
import { EsportsRenderer } from '../../src/core/renderers/EsportsRenderer'
import { MINUTE, SECOND } from '../../src/core/time/iso'
import { Random } from '../season/Random'
import { type Course, type Game, Orders, type Play } from './Play'

/** Titles whose games are told in kills and gold, and who counts them. */
const countedBy: Readonly<Record<string, string>> = {
  'dota-2': 'opendota',
  'league-of-legends': 'pandascore',
}

/** A series of maps or games, or a single game of which only the result is known. */
export const esports: Play = (game, elapsed) => {
  const { title, plan } = game.competition
  const { maps, won, minutes, ...format } = plan.game!
  // Without a given number of wins, more than half the maps are needed: 2 of 3, or 3 of 5 when the
  // same series is a final. With neither given, one win is enough.
  const { bestOf = 1, firstTo = Math.ceil(bestOf / 2) } = seriesOf(game, format)
  const word = EsportsRenderer.segmentWord(title)
  const orders = new Orders(game.told)
  const order = new Random(game.seed, 'maps').shuffled(maps ?? [])
  const score: Record<Side, number> = { home: 0, away: 0 }
  const segments: Segment[] = []
  const state = (phase: 'live' | 'break', number: number): Course => ({
    status: { phase, periodLabel: `${word} ${number}` },
    score,
    segments,
    incidents: [],
  })
  let time = 0
  for (let index = 1; ; index++) {
    const random = new Random(game.seed, 'map', index)
    const length = random.whole(...minutes) * MINUTE
    const drawn: Side = random.chance(0.5 + game.edge) ? 'home' : 'away'
    const told = orders.before(time + length)
    // An order due before the map's natural end cuts it short, and its side wins. One that is
    // already overdue makes the map last no time at all, which is why the division below falls
    // back to 1.
    const until = told ? Math.max(told.at, time) : time + length
    const winner = told?.side ?? drawn
    const played = Math.min(1, (elapsed - time) / (until - time || 1))
    const isOver = elapsed >= until
    const name = order[index - 1]
    // The last round ends a map; a game goes on after its last goal.
    const counts = won && counted(random, winner, won, maps ? played : Math.min(1, played * 1.2))
    const segment: Segment = {
      index,
      label: `${word} ${index}`,
      ...(name !== undefined && { name }),
      ...counts,
      ...(isOver && { winnerSide: winner, lengthSec: Math.round((until - time) / SECOND) }),
      status: isOver ? 'finished' : 'live',
    }
    const source = countedBy[title ?? '']
    if (source) segment.stats = numbers(random, winner, played, (until - time) / SECOND, source)
    segments.push(segment)
    if (!isOver) return state('live', index)
    time = until
    score[winner] += 1
    if (score[winner] === firstTo) {
      return { ...state('live', index), status: { phase: 'finished' }, winnerSide: winner, endedAt: time }
    }
    time += random.whole(5, 10) * MINUTE
    if (elapsed < time) return state('break', index)
  }
}

/** A final goes on for longer. */
export function seriesOf({ isFinal }: Pick<Game, 'isFinal'>, format: { bestOf?: number; firstTo?: number }) {
  const { bestOf, firstTo } = format
  if (bestOf !== undefined) return { bestOf: isFinal ? bestOf + 2 : bestOf }
  return firstTo === undefined ? {} : { firstTo }
}

/** The rounds or goals so far, which come evenly over the map or the game. */
function counted(
  random: Random,
  winner: Side,
  won: readonly [number, number],
  played: number,
): Record<Side, number> {
  const needed = random.whole(...won)
  // Where so many are needed, the last two must be the winner's.
  const most = needed - (needed >= 7 ? 2 : 1)
  // For 13 needed rounds the loser gets 3 to 11, for 5 goals 1 to 4.
  const lost = random.whole(Math.floor(most / 3), most)
  return {
    ...{ home: 0, away: 0 },
    [winner]: Math.floor(needed * played),
    [otherSide(winner)]: Math.floor(lost * Math.min(1, played * 1.1)),
  }
}

function numbers(random: Random, winner: Side, played: number, length: number, source: string): LiveStats {
  const kills = { [winner]: random.whole(24, 45), [otherSide(winner)]: random.whole(10, 30) }
  // The lead grows with the square of the time: of 10,000 at the end, a quarter, 2,500, is there
  // at half-time.
  const lead = Math.round(random.whole(8, 34) * 1000 * played ** 2)
  const line = (key: string, of: (side: Side) => number) => ({ key, home: of('home'), away: of('away') })
  return {
    stats: [
      line('kills', (side) => Math.floor(kills[side]! * played)),
      line('netWorthLead', (side) => (side === winner ? lead : -lead)),
    ],
    source,
    clockSeconds: Math.round(length * played),
    ...(played === 1 && { final: true }),
  }
}
