/*
 * Draws a whole shoot-out kick by kick, and counts the goals in any part of it.
 */
import type { Side } from '../../src/core/model/Incident'
import type { Random } from '../season/Random'

export interface Kick {
  side: Side
  isIn: boolean
}

/** The kicks in turn, until one side can't be caught any more. */
export function shootout(random: Random, rounds: number, share: number): Kick[] {
  const kicks: Kick[] = []
  const goals = { home: 0, away: 0 }
  // There is no upper bound: past `rounds`, `left` stays 0 and a round ends it once one side alone
  // scores. `share` must therefore lie strictly between 0 and 1.
  for (let round = 1; ; round++) {
    const left = Math.max(0, rounds - round)
    for (const side of ['home', 'away'] as const) {
      const isIn = random.chance(share)
      if (isIn) goals[side] += 1
      kicks.push({ side, isIn })
      // After home's kick away still has this round's: 2–1 in the last round goes on until away
      // misses.
      const awayLeft = side === 'home' ? left + 1 : left
      if (goals.home > goals.away + awayLeft || goals.away > goals.home + left) return kicks
    }
  }
}

export function kicksScored(kicks: readonly Kick[]): Record<Side, number> {
  const scored = (side: Side) => kicks.filter((kick) => kick.side === side && kick.isIn).length
  return { home: scored('home'), away: scored('away') }
}
