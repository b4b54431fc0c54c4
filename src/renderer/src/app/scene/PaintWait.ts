/** A page that is hidden or throttled may paint late or never. */
const longestPaintMs = 100
const longestWaitMs = 900

/** Lets others wait until the page's next drawing is on the screen. */
export class PaintWait {
  private waiters: (() => void)[] = []

  next(): Promise<void> {
    return new Promise((resolve) => {
      this.waiters.push(resolve)
      setTimeout(resolve, longestWaitMs)
    })
  }

  /** The page has been drawn, and is painted between the next frame's callback and the one after it. */
  drawn(): void {
    const waiters = this.waiters.splice(0)
    if (waiters.length === 0) return
    const painted = () => {
      for (const resolve of waiters) resolve()
    }
    requestAnimationFrame(() => requestAnimationFrame(painted))
    setTimeout(painted, longestPaintMs)
  }
}
