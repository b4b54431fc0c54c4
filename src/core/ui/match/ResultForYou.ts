import type { Event } from '../../model/Event'
import { Outcome } from '../../renderers/Outcome'

/** A finished match as one of its sides sees it. */
export type ResultForYou = 'win' | 'draw' | 'loss'

export const ResultForYou = {
  /** None where these are both of its sides, or neither. */
  make(event: Event, sideIds: ReadonlySet<string>): ResultForYou | undefined {
    const { status, home, away } = event
    const winner = Outcome.winner(event) ?? event.winnerSide
    if (status.phase !== 'finished' || winner === undefined) return undefined
    const isHome = home !== undefined && sideIds.has(home.id)
    const isAway = away !== undefined && sideIds.has(away.id)
    if (isHome === isAway) return undefined
    if (winner === 'draw') return 'draw'
    return (winner === 'home') === isHome ? 'win' : 'loss'
  },
}
