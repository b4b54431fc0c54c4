/*
 * Replays a match from its first point on every call and stops at the first point later than the
 * elapsed time. The seed fixes the draws, while orders from `game.told` can set a point's time and
 * winner. `TennisSet` counts points and games, and `course` turns the sets into what is shown.
 */
import { otherSide, type Side } from '../../src/core/model/Incident'
import type { Segment } from '../../src/core/model/Segment'
import { SECOND } from '../../src/core/time/iso'
import { Random } from '../season/Random'
import { type Course, Orders, type Play } from './Play'

type Pair = Record<Side, number>

const points = ['0', '15', '30', '40']

/** The best of three sets, point by point. */
export const tennis: Play = (game, elapsed) => {
  const random = new Random(game.seed, 'tennis')
  const orders = new Orders(game.told)
  const sets: TennisSet[] = [new TennisSet()]
  const won: Pair = { home: 0, away: 0 }
  let serving: Side = random.chance(0.5) ? 'home' : 'away'
  let time = 0
  let endedAt = 0
  while (won.home < 2 && won.away < 2) {
    const set = sets.at(-1)!
    const next = time + random.whole(22, 50) * SECOND
    const order = orders.before(next)
    // An order dated before the current time, say during the break between sets, counts at the
    // current time, so time never runs backwards.
    time = order ? Math.max(order.at, time) : next
    if (time > elapsed) return course(sets, won, serving)
    // Kept apart from `time`, which also takes in the break added after a set.
    endedAt = time
    // With an edge of 0.4, home wins 72% of points on its own serve and away 52% on its own. The
    // draw is made even when an order decides the point, so later draws stay the same.
    const isServers = random.chance(0.62 + (serving === 'home' ? game.edge : -game.edge) / 4)
    const games = set.games.home + set.games.away
    if (set.point(order?.side ?? (isServers ? serving : otherSide(serving)))) {
      won[set.winner!] += 1
      sets.push(new TennisSet())
      time += 90 * SECOND
    }
    if (set.games.home + set.games.away > games) {
      serving = otherSide(serving)
      time += 40 * SECOND
    }
  }
  // Each won set opens another, so the last one is empty here.
  sets.pop()
  return { ...course(sets, won, serving), status: { phase: 'finished' }, endedAt }
}

class TennisSet {
  readonly games: Pair = { home: 0, away: 0 }
  readonly points: Pair = { home: 0, away: 0 }
  winner?: Side
  /**
   * Set only when the tiebreak is over; until then its points are in `points`.
   */
  tiebreak?: Pair

  /** Whether the point decided the set. */
  point(side: Side): boolean {
    const loser = otherSide(side)
    this.points[side] += 1
    const needed = this.isTiebreak ? 7 : 4
    if (this.points[side] < needed || this.points[side] - this.points[loser] < 2) return false
    // Must come before the game is added and the points are cleared: at 7–6 `isTiebreak` is
    // already false.
    if (this.isTiebreak) this.tiebreak = { ...this.points }
    this.games[side] += 1
    this.points.home = 0
    this.points.away = 0
    // 6–5 goes on and 7–5 wins; 7–6 wins only through the tiebreak.
    const isWon = this.tiebreak || (this.games[side] >= 6 && this.games[side] - this.games[loser] >= 2)
    if (isWon) this.winner = side
    return isWon !== false
  }

  get isTiebreak(): boolean {
    return this.games.home === 6 && this.games.away === 6
  }

  /** "30–15", "AD–40" or, in a tiebreak, the points themselves. */
  get board(): string {
    const { home, away } = this.points
    if (this.isTiebreak) return `${home}–${away}`
    if (home >= 3 && away >= 3) return home === away ? '40–40' : home > away ? 'AD–40' : '40–AD'
    // One side has fewer than three points here, so the other has three at most, since a fourth
    // would have won the game. The index stays within `points`.
    return `${points[home]}–${points[away]}`
  }
}

function course(sets: readonly TennisSet[], won: Pair, serving: Side): Course {
  const segments = sets.map(({ games, tiebreak, winner }, index): Segment => {
    // A set won 7–6 with a tiebreak of 7–5 reads "7(7)" and "6(5)".
    const text = (side: Side) => `${games[side]}(${tiebreak?.[side]})`
    return {
      index: index + 1,
      label: `Set ${index + 1}`,
      ...games,
      ...(winner && { winnerSide: winner }),
      status: winner ? 'finished' : 'live',
      ...(tiebreak && { text: { home: text('home'), away: text('away') } }),
    }
  })
  return {
    status: { phase: 'live', periodLabel: `Set ${sets.length}`, clock: sets.at(-1)!.board },
    score: { ...won },
    segments,
    incidents: [],
    serving,
  }
}
