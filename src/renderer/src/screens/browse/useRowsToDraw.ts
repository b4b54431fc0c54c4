import { startTransition, useEffect, useState } from 'react'

/** Fill a tall window at once. */
const first = 20
/** About as many as the page can take in without holding up a hand on the wheel. */
const more = 150

/** How many rows of a long list to draw: a few with the page, then more each time the page has shown them. */
export function useRowsToDraw(total: number): number {
  const [count, setCount] = useState(first)
  useEffect(() => {
    if (count < total) startTransition(() => setCount(count + more))
  }, [count, total])
  return count
}
