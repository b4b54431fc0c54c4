import type { BarAnnouncement } from '../../../shared/BarScene'
import { barCorner, oppositeCorner } from '../barPlacement'
import type { BarFrame } from './BarFrame'
import type { BarWindowEffects } from './BarWindowEffects'

/** What the bar's own page is told, from when it listens. */
export class BarPage {
  private isListening = false
  /** The latest that came while the page didn't listen. */
  private held: BarAnnouncement | undefined

  constructor(
    private readonly effects: BarWindowEffects,
    private readonly frame: BarFrame,
  ) {}

  /** `sceneIds` are the scenes that show or wait: an announcement of any other comes too late. */
  ready(isCovered: boolean, sceneIds: readonly (string | undefined)[]): void {
    this.isListening = true
    this.effects.covered(isCovered)
    this.showGrip()
    const { held } = this
    this.held = undefined
    if (held && sceneIds.includes(held.entry.id)) this.effects.announce(held)
  }

  notListening(): void {
    this.isListening = false
  }

  announce(announcement: BarAnnouncement): void {
    if (this.isListening) this.effects.announce(announcement)
    else this.held = announcement
  }

  dropAnnouncement(): void {
    this.held = undefined
  }

  /** The grip lies away from the corner around which the bar grows. */
  showGrip(): void {
    const bar = this.frame.resting
    if (!bar || !this.isListening) return
    this.effects.chrome(oppositeCorner(barCorner(bar, this.effects.limitOf(bar))))
  }
}
