import type { Event } from '../model/Event'
import { CricketScore } from '../renderers/CricketScore'

/** A break that cricket alerts on, under a key that is the same however the match got there. */
export interface CricketBreak {
  word: string
  key: string
}

/** The end of an innings or of a day's play. Days can only be told apart by what the service says of them. */
export function cricketBreak(previous: Event, current: Event): CricketBreak | undefined {
  const { phase, periodLabel: word } = current.status
  if (phase !== 'break' || (word !== 'Innings break' && word !== 'Stumps')) return undefined
  const day = dayOf(previous, current, word)
  if (day === undefined) return undefined
  const innings = CricketScore.innings(current, 'home').length + CricketScore.innings(current, 'away').length
  return { word, key: `${word}|${day}|${innings}` }
}

function dayOf(previous: Event, current: Event, word: string): string | undefined {
  const { phase, periodLabel = '' } = previous.status
  if (phase === 'live') return periodLabel
  // The day may end in a break for tea or rain.
  const isFromOtherBreak = phase === 'break' && word === 'Stumps' && periodLabel !== 'Stumps'
  return isFromOtherBreak ? (/^Day \d+/.exec(current.status.detail ?? '')?.[0] ?? '') : undefined
}
