const seen = new Set<string>()

/** The sports of served rows that this build does not know, each noted once for a kind of row. */
export const UnknownSportLog = {
  /** True when this sport was not yet noted for the context. */
  note(sport: string, context: string): boolean {
    const entry = `${sport}|${context}`
    if (seen.has(entry)) return false
    seen.add(entry)
    return true
  },
  get noted(): Set<string> {
    return new Set(seen)
  },
}
