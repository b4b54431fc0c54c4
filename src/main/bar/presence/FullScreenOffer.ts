import type { FullScreenSpell } from './FullScreenSpell'

const offerMs = 5000

interface OfferDeps {
  spell: FullScreenSpell
  isAllowed: () => boolean
  /** Asks whether an application is full screen now. */
  look: () => boolean
  onChange: () => void
}

/** "Show this time", which stands in place of the bar at the first moment of each full-screen spell. */
export class FullScreenOffer {
  private end: number | undefined

  constructor(private readonly deps: OfferDeps) {}

  get isOn(): boolean {
    return this.end !== undefined
  }

  /** When its time is up; it stays longer while it is pointed at. */
  get until(): number | undefined {
    return this.end
  }

  /** Makes the offer where one is due, or ends it. A peek shows the bar itself, which spends the spell's offer. */
  review(now: number, isPeeking: boolean, isPointedAt: boolean): void {
    const { spell, onChange } = this.deps
    if (this.end !== undefined) {
      if (isPeeking || !spell.isOn || (this.end <= now && !isPointedAt)) this.stop()
    } else if (this.isDue()) {
      spell.markOffered()
      if (isPeeking) return
      this.end = now + offerMs
      onChange()
    }
  }

  stop(): void {
    if (this.end === undefined) return
    this.end = undefined
    this.deps.onChange()
  }

  /** Looks only where the answer may bring an offer. */
  private isDue(): boolean {
    const { spell, isAllowed, look } = this.deps
    const isFullScreen = spell.hasLeft ? look() : undefined
    if (isFullScreen === false || spell.isMarked || !isAllowed()) return false
    return isFullScreen ?? look()
  }
}
