/** The whole screen, as a page asks for it and gives it back. */
export class FullScreenWish {
  private isGranted = false
  private last = Promise.resolve()

  constructor(
    private readonly hooks: {
      mayHave: () => Promise<boolean>
      refuse: () => unknown
      changed: (isFull: boolean) => void
    },
  ) {}

  /** In their order, though the first has to wait for its permission. */
  ask(isFull: boolean): void {
    this.last = this.last.then(async () => {
      const mayDo = !isFull || (await this.hooks.mayHave())
      if (isFull === this.isGranted) return
      if (!mayDo) return void this.hooks.refuse()
      this.isGranted = isFull
      this.hooks.changed(isFull)
    })
  }
}
