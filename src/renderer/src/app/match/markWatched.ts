import type { Event } from '../../../../core/model/Event'
import { plateLabel } from '../../components/plate/plateWords'
import { announce } from '../Announcer'
import { api, send } from '../bridge'
import { plateFor } from '../plates/matchPlate'
import { effectiveOf } from '../snapshot/rebuild'
import { snapshotStore } from '../snapshot/SnapshotStore'

/** Brings a match's score back, and has a screen reader say it, unless all scores are hidden. */
export function markWatched(event: Event, timeZone: string, now: number): void {
  const marked = api.following.markWatched(event.id).then(() => {
    const snapshot = snapshotStore.current
    // The snapshot that shows the score may still be on its way.
    if (!snapshot) return
    const { spoilerMode } = effectiveOf(snapshot.settings)
    announce(plateLabel(plateFor(snapshot, event, timeZone, now, spoilerMode)))
  })
  send(marked)
}
