import type { Event } from '../model/Event'

/** Ends the body of every esports notification. */
export const pandaScoreCredit = ' · Source: PandaScore'

/** The credit that a text on these matches owes, or nothing. */
export function creditFor(matches: readonly Event[]): string {
  return matches.some(({ sport }) => sport === 'esports') ? pandaScoreCredit : ''
}
