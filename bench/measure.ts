/**
 * The median time of each contender in milliseconds. They run in turn, round after round, so that a busy moment
 * of the machine hits them all, and none has to clear away what another left behind.
 */
export function measure(
  contenders: Record<string, () => unknown>,
  rounds = 60,
  warmUp = 20,
): Map<string, number> {
  const times = new Map<string, number[]>(Object.keys(contenders).map((name) => [name, []]))
  /** The last answer of each is kept, as the program keeps it until the next one comes. */
  const answers = new Map<string, unknown>()
  for (let round = -warmUp; round < rounds; round++) {
    for (const [name, run] of Object.entries(contenders)) {
      collectGarbage?.({ type: 'minor' })
      const start = performance.now()
      const answer = run()
      const took = performance.now() - start
      answers.set(name, answer)
      if (round >= 0) times.get(name)!.push(took)
    }
  }
  return new Map([...times].map(([name, taken]) => [name, median(taken)]))
}

/** There when Node.js runs with `--expose-gc`. */
const collectGarbage = globalThis.gc as ((options: { type: 'minor' }) => void) | undefined

/** A table of milliseconds, and how each compares with the first. */
export function report(title: string, times: Map<string, number>): void {
  const [first = 1] = times.values()
  const width = Math.max(...Array.from(times.keys(), (name) => name.length))
  console.log(`\n${title}`)
  for (const [name, time] of times) {
    console.log(
      `  ${name.padEnd(width)}  ${time.toFixed(2).padStart(8)} ms  ${(time / first).toFixed(2).padStart(6)}×`,
    )
  }
}

export function median(values: number[]): number {
  return values.sort((a, b) => a - b)[Math.floor(values.length / 2)]!
}
