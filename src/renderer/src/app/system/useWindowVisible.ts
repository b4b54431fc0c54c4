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
  let timer: ReturnType<typeof setTimeout>
  // A closing page hears it too. It must not draw any more, and never gets as far as a timer.
  const later = () => {
    clearTimeout(timer)
    timer = setTimeout(listener)
  }
  document.addEventListener('visibilitychange', later)
  return () => {
    clearTimeout(timer)
    document.removeEventListener('visibilitychange', later)
  }
}
