import { SingleTimer } from '../SingleTimer'
import type { BarWindowEffects } from './BarWindowEffects'

/** A click on the taskbar lifts it over a bar that lies on it, and nothing tells of that. */
export const raiseBarEveryMs = 2000

/** Raises the bar again and again while it lies on the taskbar. */
export class BarRaising {
  private readonly timer: SingleTimer

  constructor(private readonly effects: BarWindowEffects) {
    this.timer = new SingleTimer(effects.after)
  }

  /** Starts or stops, as the bar's place asks for now. */
  review(isBarShown: boolean): void {
    if (!isBarShown || !this.effects.needsRaise()) this.timer.stop()
    else if (!this.timer.isRunning) this.timer.set(raiseBarEveryMs, () => this.raise())
  }

  stop(): void {
    this.timer.stop()
  }

  private raise(): void {
    if (!this.effects.needsRaise()) return
    this.effects.raise()
    this.timer.set(raiseBarEveryMs, () => this.raise())
  }
}
