import { CancellationError } from '../desktop/timers'

/** One run of the sync loop, which can be given up at any time. */
export class SyncTask {
  private readonly controller = new AbortController()

  get isCancelled(): boolean {
    return this.signal.aborted
  }

  get signal(): AbortSignal {
    return this.controller.signal
  }

  cancel(): void {
    this.controller.abort()
  }

  throwIfCancelled(): void {
    if (this.isCancelled) throw new CancellationError()
  }
}
