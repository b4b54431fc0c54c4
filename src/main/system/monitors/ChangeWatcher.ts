interface Options<T> {
  /** May throw: that check is then skipped. */
  read: () => T
  onChange: (next: T, previous: T) => void
  intervalMs: number
}

/** Looks again and again at something that has no event of its own. */
export class ChangeWatcher<T> {
  private last: T | undefined
  private timer: NodeJS.Timeout | undefined

  constructor(private readonly options: Options<T>) {}

  /** As last read; nothing before the start. */
  get value(): T | undefined {
    return this.last
  }

  start(): void {
    if (this.timer) return
    this.timer = setInterval(() => this.check(), this.options.intervalMs)
    this.timer.unref()
    this.last = this.read()
  }

  stop(): void {
    clearInterval(this.timer)
    this.timer = undefined
  }

  check(): void {
    if (!this.timer) return
    const next = this.read()
    const previous = this.last
    if (next === undefined || next === previous) return
    this.last = next
    if (previous !== undefined) this.options.onChange(next, previous)
  }

  private read(): T | undefined {
    try {
      return this.options.read()
    } catch {
      return undefined
    }
  }
}
