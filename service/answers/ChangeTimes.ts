import { createHash } from 'node:crypto'
import { MINUTE } from '../../src/core/time/iso'

interface Seen {
  readonly digest: string
  readonly at: number
}

const mostSeen = 1000

/** When each answer was last seen to change, so that one from before the change can be told from it. */
export class ChangeTimes {
  private readonly seen = new Map<string, Seen>()

  /** In whole minutes while nothing happens, so that the answer stays the same. */
  updatedAt(url: string, data: unknown, now: number): number {
    const digest = createHash('sha1').update(JSON.stringify(data)).digest('base64')
    const last = this.seen.get(url)
    const minute = Math.floor(now / MINUTE) * MINUTE
    const at = last?.digest === digest ? Math.max(last.at, minute) : now
    if (this.seen.size >= mostSeen) this.seen.clear()
    this.seen.set(url, { digest, at })
    return at
  }
}
