/** A window that takes longer than this to come on screen is waited for no more. */
const patienceMs = 30_000

/** The clock by which the bar is shown: it stands still while the bar's window is on its way to the screen. */
export class SeenTime {
  private lost = 0
  private stoppedAt: number | undefined

  constructor(private readonly clock: () => number) {}

  readonly now = (): number => (this.stoppedAt ?? this.clock()) - this.lost

  /** The seconds until the clock has to go on, while it stands still. */
  get patience(): number | undefined {
    return this.stoppedAt === undefined ? undefined : (this.stoppedAt + patienceMs - this.clock()) / 1000
  }

  stop(): void {
    this.stoppedAt ??= this.clock()
  }

  goOn(): void {
    if (this.stoppedAt !== undefined) this.lost += this.clock() - this.stoppedAt
    this.stoppedAt = undefined
  }
}
