/*
 * Picks each side's starters and bench from its squad by a draw seeded with the match and side,
 * and trims the players to the fields the feed shows. `lineup` does the picking and remembers it;
 * `lineups` calls it once per side.
 */
import { Memo } from '../../src/core/base/Memo'
import type { Side } from '../../src/core/model/Incident'
import type { Lineups } from '../../src/core/model/Lineups'
import type { Player } from '../../src/core/model/Player'
import { Random } from '../season/Random'
import { squadOf } from '../season/squads'
import type { Game } from './Play'

/** Both line-ups as the feed has them. */
export function lineups(game: Game): Lineups {
  // A missing or zero number, or an empty position, leaves its key out altogether.
  const entries = (players: readonly Player[]) =>
    players.map(({ id, name, number, position }) => ({
      id,
      name,
      ...(number && { number }),
      ...(position && { position }),
    }))
  const of = (side: Side) => {
    const { starting, bench } = lineup(game, side)
    return { starting: entries(starting), bench: entries(bench) }
  }
  return { home: of('home'), away: of('away') }
}

const formation: readonly [position: string, players: number][] = [
  ['Goalkeeper', 1],
  ['Defender', 4],
  ['Midfielder', 3],
  ['Attacker', 3],
]

interface Lineup {
  readonly starting: readonly Player[]
  readonly bench: readonly Player[]
}

const lineupsOfMatches = new Memo<string, Lineup>(5000)

/** Who starts and who waits, the same whenever it is asked. */
export function lineup({ seed, sides }: Game, side: Side): Lineup {
  // The key holds no sides, so one seed must stand for one pair of sides.
  return lineupsOfMatches.value(`${seed} ${side}`, () => {
    const random = new Random(seed, 'lineup', side)
    const squad = random.shuffled(squadOf(sides[side === 'home' ? 0 : 1]!))
    // Filtering keeps the shuffled order, so `slice` takes random players of each position. A
    // squad short of defenders starts fewer than eleven, as no other position fills in.
    const starting = formation.flatMap(([position, count]) =>
      squad.filter((player) => player.position === position).slice(0, count),
    )
    return { starting, bench: squad.filter((player) => !starting.includes(player)).slice(0, 7) }
  })
}
