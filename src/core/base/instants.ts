import { roundHalfUp } from './numbers'

/** The earlier of the instants that are there, or nothing. */
export function earliest(...instants: readonly (number | undefined)[]): number | undefined {
  let first: number | undefined
  for (const instant of instants) {
    if (instant !== undefined && (first === undefined || instant < first)) first = instant
  }
  return first
}

/** The instant that many seconds on, in whole milliseconds. */
export function adding(instant: number, seconds: number): number {
  return instant + roundHalfUp(seconds * 1000)
}

/** Negative when the first is the earlier. */
export function secondsBetween(later: number, earlier: number): number {
  return (later - earlier) / 1000
}

/** Whether something is so many seconds ago, or lies ahead since the clock was set back: nobody waits for that long. */
export function isPast(instant: number, seconds: number, now: number): boolean {
  return now < instant || secondsBetween(now, instant) >= seconds
}
