import type { Event } from '../../model/Event'

/** A finished match as the follower of one of its sides sees it. */
export type ResultForYou = 'win' | 'draw' | 'loss'

export const ResultForYou = {
  make({ status, winnerSide, home, away }: Event, followed: ReadonlySet<string>): ResultForYou | undefined {
    if (status.phase !== 'finished' || winnerSide === undefined) return undefined
    const followsHome = home !== undefined && followed.has(home.id)
    const followsAway = away !== undefined && followed.has(away.id)
    if (followsHome === followsAway) return undefined
    if (winnerSide === 'draw') return 'draw'
    return (winnerSide === 'home') === followsHome ? 'win' : 'loss'
  },
}
