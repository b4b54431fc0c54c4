import { type ReactNode, useEffect } from 'react'
import type { ColorScheme } from '../theme/preferences'
import { TallyfinProvider } from '../theme/TallyfinProvider'
import { DrawnAgain } from './DrawnAgain'
import { useSnapshotOrNothing } from './snapshot/useSnapshot'
import { useSystem } from './system/systemInfo'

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
