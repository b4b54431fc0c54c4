import { useSyncExternalStore } from 'react'
import { useSnapshot } from '../snapshot/useSnapshot'

/**
 * Whether the main window is really on screen. The main process knows of the tray, the page of windows that
 * cover it. Only for views inside a `SnapshotGate`.
 */
export function useWindowVisible(): boolean {
  const shown = useSnapshot((snapshot) => snapshot.appWindowShown !== false)
  const visible = useSyncExternalStore(onVisibilityChange, () => document.visibilityState === 'visible')
  return shown && visible
}

function onVisibilityChange(listener: () => void): () => void {
  document.addEventListener('visibilitychange', listener)
  return () => document.removeEventListener('visibilitychange', listener)
}
