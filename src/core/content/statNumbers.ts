import { roundHalfAwayFromZero } from '../base/numbers'
import { LiveStats } from '../model/LiveStats'

export interface Pair {
  home: number
  away: number
}

/** The nearest whole number, halves away from zero; nothing beyond the range of 64 bits. */
export function whole(value: number | undefined): number | undefined {
  if (value === undefined || !Number.isFinite(value)) return undefined
  const rounded = roundHalfAwayFromZero(value)
  return Math.abs(rounded) < 2 ** 63 ? rounded : undefined
}

/** Both sides' whole numbers of one statistic, or nothing. */
export function pair(stats: LiveStats | undefined, key: string): Pair | undefined {
  const line = stats && LiveStats.line(stats, key)
  const home = whole(line?.home)
  const away = whole(line?.away)
  return home === undefined || away === undefined ? undefined : { home, away }
}

/** The exact value to one decimal, a tie going to the even digit: 32.25 reads "32.2". */
export function oneDecimal(value: number): string {
  // Of all ties only those at .25 go down, and `toFixed` takes every tie up.
  const size = Math.abs(value)
  const text = (size % 1 === 0.25 ? size - 0.05 : size).toFixed(1)
  return value < 0 ? `-${text}` : text
}

/** "1 kill", "72 kills" */
export function counted(count: number, noun: string): string {
  return `${count} ${noun}${count === 1 ? '' : 's'}`
}
