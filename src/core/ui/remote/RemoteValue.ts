import { Emitter } from '../../base/Emitter'
import type { Envelope } from '../../networking/Envelope'
import type { AppState } from '../../snapshot/AppState'
import { describe } from '../../sync/failures'

/** Learns of the changes that any answer of the service can announce. */
export type ServiceNews = Pick<AppState, 'applyArtwork' | 'applyNotice'>

/** One screen's own read of the service. A failed read keeps what the last good one brought. */
export class RemoteValue<T> {
  value?: T
  sources: readonly string[] = []
  updatedAt?: number
  isStale = false
  /** Why the last read failed. */
  error?: string
  isLoading = false

  private readonly changes = new Emitter()

  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  /** Never fails. A read that was given up changes nothing. */
  async load(state: ServiceNews | undefined, fetch: () => Promise<Envelope<T>>): Promise<void> {
    this.isLoading = true
    this.changes.emit()
    try {
      this.take(await fetch(), state)
    } catch (failure) {
      if (!isCancellation(failure)) this.error = describe(failure)
    }
    this.isLoading = false
    this.changes.emit()
  }

  private take(answer: Envelope<T>, state: ServiceNews | undefined): void {
    state?.applyArtwork(answer.artwork)
    state?.applyNotice(answer.notice)
    this.value = answer.data
    this.sources = answer.sources
    this.updatedAt = answer.updatedAt
    this.isStale = answer.stale
    this.error = undefined
  }
}

/** Whether a read was given up, which is no failure. */
export function isCancellation(failure: unknown): boolean {
  const name = typeof failure === 'object' && failure !== null && 'name' in failure ? failure.name : undefined
  return name === 'CancellationError' || name === 'AbortError'
}
