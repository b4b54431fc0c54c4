import type { Schedule } from './timers'

/** Seconds. The runtime's timers count milliseconds in 31 bits, and fire at once when asked for more. */
const longestWait = 2_147_483

/** Reaches a wait of any length over a timer that can't, in several waits behind one cancel function. */
export function longWaits(timer: Schedule): Schedule {
  return (seconds, run) => {
    let cancel = () => {}
    const wait = (left: number) => {
      const isLast = left <= longestWait
      cancel = isLast ? timer(left, run) : timer(longestWait, () => wait(left - longestWait))
    }
    wait(seconds)
    return () => cancel()
  }
}
