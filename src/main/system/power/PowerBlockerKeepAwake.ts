/*
 * Passes each call to a single `Blocker`, so a repeated `begin` adds no second hold and one `end`
 * lets go.
 */
import type { KeepAwake } from '../../../core/desktop/power'
import { Blocker } from './Blocker'

export class PowerBlockerKeepAwake implements KeepAwake {
  private readonly blocker: Blocker

  constructor(log: (line: string) => void) {
    this.blocker = new Blocker(log)
  }

  get isHolding(): boolean {
    return this.blocker.isHeld
  }

  begin(reason: string): void {
    this.blocker.start(reason)
  }

  end(): void {
    this.blocker.stop()
  }
}
