import { isPast } from '../base/instants'

/** The paths that the service refused, so that a missing crest isn't asked for at every turn. */
export class NegativeCache {
  /** Seconds for which a refusal holds. */
  static readonly ttl = 3600
  private readonly refusals = new Map<string, number>()

  record(path: string, now: number): void {
    this.refusals.set(path, now)
  }

  contains(path: string, now: number): boolean {
    const at = this.refusals.get(path)
    return at !== undefined && holds(at, now)
  }

  prune(now: number): void {
    for (const [path, at] of this.refusals) if (!holds(at, now)) this.refusals.delete(path)
  }

  removeAll(matches: (path: string) => boolean): void {
    for (const path of this.refusals.keys()) if (matches(path)) this.refusals.delete(path)
  }
}

function holds(at: number, now: number): boolean {
  return !isPast(at, NegativeCache.ttl, now)
}
