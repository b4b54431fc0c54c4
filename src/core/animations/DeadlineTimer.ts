/*
 * Keeps one scheduled call for the end of the active scene. `sync` may be called with the same
 * scene repeatedly, as an unchanged id and deadline leave the timer alone.
 */
import { secondsBetween } from '../base/instants'
import type { Schedule } from '../desktop/timers'
import type { ActivePresentation } from './ActivePresentation'

/** The one timer of the scenes, armed anew only for another scene or another end. */
export class DeadlineTimer {
  private armed?: { readonly id: string; readonly deadline: number; readonly cancel: () => void }

  constructor(
    private readonly deps: { readonly now: () => number; readonly schedule: Schedule },
    private readonly fired: (now: number) => void,
  ) {}

  sync(active: ActivePresentation | undefined): void {
    const { armed, deps } = this
    const id = active?.presentation.entry.id
    // Also returns when nothing is armed and nothing plays, both sides being undefined.
    if (armed?.id === id && armed?.deadline === active?.deadline) return
    armed?.cancel()
    this.armed = undefined
    if (!active || id === undefined) return
    const { deadline } = active
    const cancel = deps.schedule(Math.max(0, secondsBetween(deadline, deps.now())), () => {
      // Cleared before `fired`, so that a `sync` from inside it can arm the next timer.
      this.armed = undefined
      this.fired(deps.now())
    })
    this.armed = { id, deadline, cancel }
  }
}
