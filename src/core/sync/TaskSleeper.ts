/*
 * Turns a span in seconds into a promise that a platform timer resolves, or that rejects with a
 * CancellationError once the signal aborts.
 */
import { CancellationError, type Sleeper } from '../desktop/timers'
import { SECOND } from '../time/iso'

/** Sleeps on the platform's own timers, which take no tolerance. */
export class TaskSleeper implements Sleeper {
  sleep(seconds: number, _tolerance: number, signal?: AbortSignal): Promise<void> {
    return new Promise((resolve, reject) => {
      if (signal?.aborted) return reject(new CancellationError())
      const abort = () => {
        clearTimeout(timer)
        reject(new CancellationError())
      }
      const timer = setTimeout(() => {
        // Otherwise a signal that outlives many sleeps would gather a listener from each.
        signal?.removeEventListener('abort', abort)
        resolve()
      }, Math.max(0, seconds) * SECOND)
      signal?.addEventListener('abort', abort, { once: true })
    })
  }
}
