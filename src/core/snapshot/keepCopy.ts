import type { Event } from '../model/Event'
import { SnapshotState } from './SnapshotState'
import type { SnapshotStore } from './SnapshotStore'

/** For a match that the person has chosen: no list may carry it, and without a stored copy nobody looks out for it. */
export function keepCopy(snapshot: Pick<SnapshotStore, 'state' | 'update'>, match: Event): void {
  if (Object.hasOwn(snapshot.state.baseline, match.id)) return
  snapshot.update((state) => SnapshotState.mergeReference(state, [match]))
}
