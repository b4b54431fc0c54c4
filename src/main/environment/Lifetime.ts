/*
 * Wraps a sleeper and a scheduler so that one stop() ends what was asked for through them. Sleeps
 * hang on a shared abort signal, timers on a set of cancel functions. Once the signal is aborted,
 * a new sleep fails at once and a new timer never runs.
 */
import { longWaits } from '../../core/desktop/longWaits'
import { CancellationError, type Schedule, type Sleeper } from '../../core/desktop/timers'

/** Hands out every sleep and timer of the core, and ends them all at once. */
export class Lifetime {
  private readonly end = new AbortController()
  private readonly pending = new Set<() => void>()

  constructor(private readonly seams: { readonly sleeper: Sleeper; readonly schedule: Schedule }) {}

  get stopped(): boolean {
    return this.end.signal.aborted
  }

  readonly sleeper: Sleeper = {
    sleep: async (seconds, tolerance, signal) => {
      // A signal that is already aborted calls no new listener, so that case must be caught here.
      if (this.stopped || signal?.aborted) throw new CancellationError()
      const either = new AbortController()
      const abort = () => either.abort()
      const signals = [this.end.signal, ...(signal ? [signal] : [])]
      for (const each of signals) each.addEventListener('abort', abort)
      try {
        await this.seams.sleeper.sleep(seconds, tolerance, either.signal)
      } finally {
        // Without this, the lifetime's signal would gather a listener for each finished sleep.
        for (const each of signals) each.removeEventListener('abort', abort)
      }
    },
  }

  readonly schedule: Schedule = (seconds, run) => {
    if (this.stopped) return () => {}
    const stopTimer = longWaits(this.seams.schedule)(seconds, () => {
      this.pending.delete(cancel)
      run()
    })
    const cancel = () => {
      this.pending.delete(cancel)
      stopTimer()
    }
    this.pending.add(cancel)
    return cancel
  }

  stop(): void {
    // Comes before the timers are cancelled, so that no new one can join the set meanwhile.
    this.end.abort()
    for (const cancel of [...this.pending]) cancel()
  }
}
