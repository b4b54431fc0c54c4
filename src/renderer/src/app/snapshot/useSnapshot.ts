import { useRef, useSyncExternalStore } from 'react'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import { snapshotStore } from './SnapshotStore'

/**
 * A value read from the snapshot; the view draws again only when it changes. A selector that builds a new
 * record every time needs an `isEqual` that compares contents. Only for views inside a `SnapshotGate`.
 */
export function useSnapshot<T>(
  select: (snapshot: AppSnapshot) => T,
  isEqual: (a: T, b: T) => boolean = Object.is,
): T {
  const last = useRef<{ snapshot: AppSnapshot; select: (snapshot: AppSnapshot) => T; result: T }>(undefined)
  return useSyncExternalStore(snapshotStore.subscribe, () => {
    const snapshot = snapshotStore.current
    if (!snapshot) {
      throw new Error(
        'useSnapshot was called before the first snapshot arrived (wrap the page in SnapshotGate).',
      )
    }
    const before = last.current
    if (before?.snapshot === snapshot && before.select === select) return before.result
    const selected = select(snapshot)
    const result = before && isEqual(before.result, selected) ? before.result : selected
    last.current = { snapshot, select, result }
    return result
  })
}

/** For views that read nearly all of it. */
export const whole = (snapshot: AppSnapshot): AppSnapshot => snapshot

export function useSnapshotOrNothing(): AppSnapshot | undefined {
  return useSyncExternalStore(snapshotStore.subscribe, () => snapshotStore.current)
}
