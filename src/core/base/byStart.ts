interface Starting {
  readonly startTime: number
  readonly id: string
}

/** Earliest start first, and the same order every time among equal starts. Swap the two for latest first. */
export function byStart(a: Starting, b: Starting): number {
  return a.startTime - b.startTime || (a.id < b.id ? -1 : Number(a.id > b.id))
}
