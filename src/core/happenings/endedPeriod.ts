import type { Event, EventStatus } from '../model/Event'
import type { Sport } from '../model/Sport'
import { strictLeader } from './strictLeader'

/** The last regulation period and the overtimes, as the service labels them. */
const gameEnds: { [S in Sport]?: RegExp } = {
  basketball: /^(?:Q4|2H|\d*OT)$/,
  'american-football': /^(?:Q4|\d*OT)$/,
  'ice-hockey': /^(?:3rd|OT)$/,
  rugby: /^(?!1st half$)/,
  handball: /^(?!1st half$)/,
}

function endsTheGame(label: string, sport: Sport): boolean {
  return gameEnds[sport]?.test(label) ?? false
}

/** The label of the period that ended between two copies. The end of the game is told by its final alone. */
export function endedPeriod(previous: Event, current: Event): string | undefined {
  const label = previous.status.periodLabel
  if (previous.status.phase !== 'live' || !label || label === 'Half' || label === 'Int.') return undefined
  if (!isOver(label, current.status)) return undefined
  return endsTheGame(label, current.sport) && !isLevel(current) ? undefined : label
}

/** A break that carries a detail is an interruption. */
function isOver(label: string, { phase, periodLabel, detail }: EventStatus): boolean {
  if (phase === 'break') return !detail
  return phase === 'live' && !!periodLabel && periodLabel !== label
}

function isLevel({ score }: Event): boolean {
  return score.home !== undefined && score.away !== undefined && !strictLeader(score)
}
