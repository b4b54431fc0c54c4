/** Calls that come before anybody can answer them wait, and are made in their order once they are let go. */
export function heldBack<Args extends readonly unknown[]>(
  run: (...args: Args) => void,
  log: (line: string) => void,
) {
  let waiting: Args[] | undefined = []
  return {
    call(...args: Args): void {
      if (waiting) waiting.push(args)
      else run(...args)
    },
    letGo(): void {
      const calls = waiting ?? []
      waiting = undefined
      for (const args of calls) {
        try {
          run(...args)
        } catch (error) {
          log(`What came before the start had ended failed: ${error}`)
        }
      }
    },
  }
}
