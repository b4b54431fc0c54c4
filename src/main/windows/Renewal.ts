import { MINUTE } from '../../core/time/iso'

/** Makes anew what its owner has lost: at once, but at most once a minute, since it may be what ends itself. */
export class Renewal {
  private last = Number.NEGATIVE_INFINITY
  private waiting: NodeJS.Timeout | undefined

  /** `renew` has to see for itself whether anybody still needs it. */
  constructor(private readonly renew: () => void) {}

  ask(): void {
    this.cancel()
    // After a clock was set back, the last one lies ahead.
    const wait = Math.min(this.last + MINUTE - Date.now(), MINUTE)
    this.waiting = setTimeout(
      () => {
        this.last = Date.now()
        this.renew()
      },
      Math.max(0, wait),
    )
  }

  cancel(): void {
    clearTimeout(this.waiting)
  }
}
