/** How often a page is asked whether it still answers, and when it counts as hanging. */
export const hangTimes = { between: 5000, patience: 15_000 }

interface Deps {
  ask: () => Promise<unknown>
  /** Whether somebody may wait for the page: the runtime counts from what a person does in it. */
  isAwaited: () => boolean
  tell: (answers: boolean) => void
}

/** Tells when a page no longer answers, and when it does again. */
export class HangWatch {
  private next: NodeJS.Timeout | undefined
  private isStopped = false

  constructor(private readonly deps: Deps) {
    void this.look()
  }

  stop(): void {
    this.isStopped = true
    clearTimeout(this.next)
  }

  private async look(): Promise<void> {
    if (this.deps.isAwaited()) await this.askOnce()
    if (!this.isStopped) this.next = setTimeout(() => void this.look(), hangTimes.between).unref()
  }

  private async askOnce(): Promise<void> {
    const { ask, isAwaited, tell } = this.deps
    let hangs = false
    const late = setTimeout(() => {
      hangs = !this.isStopped && isAwaited()
      if (hangs) tell(false)
    }, hangTimes.patience).unref()
    // A page that has crashed or closed doesn't hang.
    await ask().catch(() => {})
    clearTimeout(late)
    if (hangs && !this.isStopped) tell(true)
  }
}
