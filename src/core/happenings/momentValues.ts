import type { Event, Score } from '../model/Event'
import type { Side } from '../model/Incident'

// What the rules that find moments compare and read.

/** Line breaks stay. */
export { trimSpaces as trimWhitespace } from '../text/trims'

/** A missing side equals only a missing side, never 0. */
export function sameScore(a: Score, b: Score): boolean {
  return a.home === b.home && a.away === b.away
}

export function sameOptionalScore(a: Score | undefined, b: Score | undefined): boolean {
  return a === undefined || b === undefined ? a === b : sameScore(a, b)
}

export function suffix<T>(list: readonly T[], count: number): T[] {
  return count <= 0 ? [] : list.slice(-count)
}

/** Code-unit order, the same for every locale. */
export function compareStrings(a: string, b: string): number {
  return a === b ? 0 : a < b ? -1 : 1
}

/** The winner as the service names it; none for a draw. */
export function statedWinner({ winnerSide }: Event): Side | undefined {
  return winnerSide === 'draw' ? undefined : winnerSide
}

/** A score to count on from, a missing side being 0. */
export function countable({ home = 0, away = 0 }: Score): Required<Score> {
  return { home, away }
}

/** A counted score, which may be ahead, kept within the one that the match shows. */
export function capped(counted: Required<Score>, shown: Score): Required<Score> {
  const { home, away } = countable(shown)
  return { home: Math.min(counted.home, home), away: Math.min(counted.away, away) }
}
