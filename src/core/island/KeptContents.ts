import { holdsSame } from '../base/values'
import type { IslandContent } from '../content/IslandContent'
import { type Event, Phase } from '../model/Event'

/**
 * The contents of the matches in play, from one pass to the next. Time alone changes nothing of them, and on a busy
 * evening hundreds are measured for the width that they share.
 */
export class KeptContents {
  private basis: readonly unknown[] = []
  private contents = new WeakMap<Event, IslandContent>()

  /** Forgets them all where anything else that they are made from, compared by identity, is another than before. */
  begin(basis: readonly unknown[]): void {
    if (holdsSame(basis, this.basis)) return
    this.basis = basis
    this.contents = new WeakMap()
  }

  content(event: Event, make: (event: Event) => IslandContent): IslandContent {
    const kept = this.contents.get(event)
    if (kept) return kept
    const made = make(event)
    if (Phase.isInPlay(event.status.phase)) this.contents.set(event, made)
    return made
  }
}
