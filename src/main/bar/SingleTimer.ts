/** One timer at a time: setting it again cancels the one before. */
export class SingleTimer {
  private cancel: (() => void) | undefined

  /** `start` counts in the unit that the owner of the timer uses. */
  constructor(private readonly start: (wait: number, run: () => void) => () => void) {}

  get isRunning(): boolean {
    return this.cancel !== undefined
  }

  set(wait: number, run: () => void): void {
    this.stop()
    this.cancel = this.start(wait, () => {
      this.cancel = undefined
      run()
    })
  }

  stop(): void {
    this.cancel?.()
    this.cancel = undefined
  }
}
