import { Component, type ReactNode, useEffect } from 'react'
import type { ColorScheme } from '../theme/preferences'
import { TallyfinProvider } from '../theme/TallyfinProvider'
import { snapshotStore } from './SnapshotStore'
import { useSystem } from './system'
import { useSnapshotOrNothing } from './useSnapshot'
import { warn } from './warn'

/** The frame of every window that lives on the main process's state. */
export function LivePage({ theme, children }: { theme: ColorScheme | undefined; children: ReactNode }) {
  const { accentColor, reducedMotion, backdropMaterials } = useSystem()

  useEffect(() => {
    const root = document.documentElement
    if (reducedMotion) root.dataset.motion = 'reduced'
    else delete root.dataset.motion
    root.toggleAttribute('data-backdrop', backdropMaterials)
  }, [reducedMotion, backdropMaterials])

  return (
    <TallyfinProvider accent={accentColor} theme={theme}>
      <SnapshotGate>
        <DrawnAgain>{children}</DrawnAgain>
      </SnapshotGate>
    </TallyfinProvider>
  )
}

/** Holds its children back until there is a snapshot; inside, `useSnapshot` always finds one. */
export function SnapshotGate({ children }: { children: ReactNode }) {
  return useSnapshotOrNothing() && children
}

/** A page that failed to draw is drawn again from the next snapshot, so no window stays blank. */
class DrawnAgain extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false }
  private stopWaiting?: () => void

  static getDerivedStateFromError() {
    return { failed: true }
  }

  override componentDidCatch(error: unknown) {
    warn(error, 'The page could not be drawn: ')
    this.stopWaiting?.()
    this.stopWaiting = snapshotStore.subscribe(() => {
      this.stopWaiting?.()
      this.setState({ failed: false })
    })
  }

  override componentWillUnmount() {
    this.stopWaiting?.()
  }

  override render() {
    return this.state.failed ? null : this.props.children
  }
}
