/** How much later than asked a sleep may end, so that the system can wake for several at once. In seconds. */
export function tolerance(interval: number): number {
  return interval / 10
}
