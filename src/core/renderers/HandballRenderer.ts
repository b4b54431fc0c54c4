/*
 * Words a handball match by passing its status to the rugby texts, with the end after a shoot-out
 * as the one case it words itself.
 */
import type { EventStatus } from '../model/Event'
import { halvesRenderer, RugbyRenderer } from './RugbyRenderer'
import type { SportRenderer } from './SportRenderer'

/** Reads as rugby does, but for a match decided by a shoot-out. */
export const HandballRenderer = {
  // `halvesRenderer` is handed this very object, so the wording of "Pens" in `finalText` is there
  // for it to use.
  make: (): SportRenderer => halvesRenderer('handball', HandballRenderer),

  liveText: (status: EventStatus): string => RugbyRenderer.liveText(status),
  breakText: (status: EventStatus): string => RugbyRenderer.breakText(status),
  finalText: (status: EventStatus): string =>
    status.detail === 'Pens' ? 'Full time (Pens)' : RugbyRenderer.finalText(status),
  periodEndWords: (ended: string | undefined, status: EventStatus): string =>
    RugbyRenderer.periodEndWords(ended, status),
  islandTail: (status: EventStatus): string => RugbyRenderer.islandTail(status),
}
