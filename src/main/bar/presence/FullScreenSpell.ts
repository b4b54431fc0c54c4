import { HOUR } from '../../../core/time/iso'

/** How long a spell is remembered while the bar has nothing to show. */
const idleMs = 3 * HOUR

interface SpellDeps {
  now: () => number
  /** Whether another application is full screen on the bar's display now. */
  isFullScreen: () => boolean
  /** How long the application may be gone and still go on with the same spell. */
  graceSeconds: () => number
  onChange: () => void
}

/**
 * One stretch of another application being full screen over the bar. Switching to another window and back goes on
 * with it, and so does a bar that shows nothing meanwhile: the person gets one offer a spell, and their "Show this
 * time" lasts until its end.
 */
export class FullScreenSpell {
  /** The last answer to whether an application is full screen. */
  isOn = false
  /** What the person had of this spell, without which there is nothing to remember. */
  private mark: 'offer' | 'shownThisTime' | undefined
  /** When the application went away from a marked spell. */
  private leftAt: number | undefined
  /** Since when the bar has had nothing to show. */
  private idleSince: number | undefined

  constructor(private readonly deps: SpellDeps) {}

  get isMarked(): boolean {
    return this.mark !== undefined
  }

  get isShownThisTime(): boolean {
    return this.mark === 'shownThisTime'
  }

  get holdsBarBack(): boolean {
    return this.isOn && !this.isShownThisTime
  }

  /** Whether the application went away from a marked spell and hasn't been seen to return. */
  get hasLeft(): boolean {
    return this.leftAt !== undefined
  }

  get isInGrace(): boolean {
    const { now, graceSeconds } = this.deps
    return this.leftAt !== undefined && now() - this.leftAt <= graceSeconds() * 1000
  }

  /** Asks whether an application is full screen now. */
  look(isBarDrawn: boolean): boolean {
    const { now, isFullScreen, onChange } = this.deps
    const isOn = isFullScreen()
    if (isOn === this.isOn) return isOn
    if (isOn) {
      if (!this.isInGrace) this.mark = undefined
      this.leftAt = undefined
      if (!isBarDrawn && this.isMarked) this.idleSince = now()
    } else if (this.isMarked) {
      this.leftAt = now()
    }
    this.isOn = isOn
    onChange()
    return isOn
  }

  markOffered(): void {
    this.mark = 'offer'
  }

  showThisTime(): void {
    this.mark = 'shownThisTime'
  }

  barDrawn(): void {
    this.forgetStale()
    this.idleSince = undefined
  }

  barHidden(): void {
    if ((this.isOn && this.isMarked) || this.isInGrace) this.idleSince ??= this.deps.now()
    else this.forget()
  }

  forgetStale(): void {
    if (this.idleSince !== undefined && this.deps.now() - this.idleSince >= idleMs) {
      this.forget()
      this.deps.onChange()
    }
    if (this.hasLeft && !this.isInGrace) this.forgetMark()
  }

  /** What comes next is a new spell, even if the application never left. */
  forget(): void {
    this.isOn = false
    this.forgetMark()
  }

  forgetMark(): void {
    this.mark = undefined
    this.leftAt = undefined
    this.idleSince = undefined
  }
}
