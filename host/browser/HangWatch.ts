/** How often a page is asked whether it still answers, and when it counts as hanging. */
export const hangTimes = { between: 5000, patience: 15_000 }

/** Tells when a page no longer answers, and when it does again. */
export class HangWatch {
  private next: NodeJS.Timeout | undefined
  private isStopped = false

  constructor(
    private readonly ask: () => Promise<unknown>,
    private readonly tell: (answers: boolean) => void,
  ) {
    void this.look()
  }

  stop(): void {
    this.isStopped = true
    clearTimeout(this.next)
  }

  private async look(): Promise<void> {
    let hangs = false
    const late = setTimeout(() => {
      hangs = true
      if (!this.isStopped) this.tell(false)
    }, hangTimes.patience).unref()
    // A page that has crashed or closed doesn't hang.
    await this.ask().catch(() => {})
    clearTimeout(late)
    if (this.isStopped) return
    if (hangs) this.tell(true)
    this.next = setTimeout(() => void this.look(), hangTimes.between).unref()
  }
}
