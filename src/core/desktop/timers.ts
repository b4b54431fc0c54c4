/** Runs a function once after that many seconds (a negative wait counts as none); gives back its cancel function. */
export type Schedule = (seconds: number, run: () => void) => () => void

export interface Sleeper {
  /** Rejects with `CancellationError` when the signal aborts, at once if it already has. */
  sleep(seconds: number, tolerance: number, signal?: AbortSignal): Promise<void>
}

/** A request or a sleep given up because its run was abandoned. Never reported as a failure. */
export class CancellationError extends Error {
  override readonly name = 'CancellationError'
  constructor() {
    super('The operation was cancelled.')
  }
}
