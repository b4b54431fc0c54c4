/*
 * Replays a match rally by rally from its seed until the elapsed time is reached or a side has
 * three sets. Orders from `game.told` can set the time and winner of a rally.
 */
import { otherSide, type Side } from '../../src/core/model/Incident'
import type { Segment } from '../../src/core/model/Segment'
import { MINUTE, SECOND } from '../../src/core/time/iso'
import { Random } from '../season/Random'
import { Orders, type Play } from './Play'

/** The best of five sets, rally by rally. */
export const volleyball: Play = (game, elapsed) => {
  const random = new Random(game.seed, 'volleyball')
  const orders = new Orders(game.told)
  const score: Record<Side, number> = { home: 0, away: 0 }
  const sets: (Segment & Record<Side, number>)[] = []
  let time = 0
  while (score.home < 3 && score.away < 3) {
    const index = sets.length + 1
    const set = { index, label: `Set ${index}`, home: 0, away: 0, status: 'live' as Segment['status'] }
    // Listed before its first rally, so during the break the next set already shows as live at
    // 0–0.
    sets.push(set)
    const needed = index === 5 ? 15 : 25
    for (let winner: Side | undefined; !winner; ) {
      const next = time + random.whole(22, 46) * SECOND
      const order = orders.before(next)
      // An order that is already past counts now, never earlier.
      time = order ? Math.max(order.at, time) : next
      if (time > elapsed) {
        return { status: { phase: 'live', periodLabel: set.label }, score, segments: sets, incidents: [] }
      }
      const side = order?.side ?? (random.chance(0.5 + game.edge / 6) ? 'home' : 'away')
      set[side] += 1
      // 25–24 goes on, 26–24 wins; the fifth set needs 15.
      if (set[side] >= needed && set[side] - set[otherSide(side)] >= 2) winner = side
      if (winner) {
        Object.assign(set, { status: 'finished', winnerSide: winner })
        score[winner] += 1
      }
    }
    // Added after the last set too, hence the subtraction in `endedAt`.
    time += 3 * MINUTE
  }
  return {
    status: { phase: 'finished' },
    score,
    segments: sets,
    incidents: [],
    endedAt: time - 3 * MINUTE,
  }
}
