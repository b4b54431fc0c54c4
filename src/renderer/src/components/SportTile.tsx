import { useArrowNavigationGroup } from '@fluentui/react-components'
import type { ReactNode } from 'react'
import { LiveChip } from './live/LiveChip'
import styles from './SportTile.module.css'
import { ViewCopy } from './ViewCopy'

interface SportTileProps {
  name: string
  icon?: ReactNode
  detail?: string | undefined
  liveCount?: number | undefined
  /** Makes the tile a toggle. */
  selected?: boolean
  onOpen: () => void
}

export function SportTile({ name, icon, detail, liveCount, selected, onOpen }: SportTileProps) {
  return (
    <button type="button" className={styles.tile} aria-pressed={selected} onClick={onOpen}>
      {icon && (
        <span className={styles.icon} aria-hidden="true">
          {icon}
        </span>
      )}
      <span className={styles.name}>{name}</span>
      {detail && <span className={styles.detail}>{detail}</span>}
      {Boolean(liveCount) && <LiveChip className={styles.live}>{ViewCopy.liveCount(liveCount!)}</LiveChip>}
    </button>
  )
}

interface SportGridProps {
  /** The group's name. */
  label?: string
  /** When the tiles shrink to pills, which leave the room to what stands below. */
  compact?: 'always' | 'narrow'
  children: ReactNode
}

/** As many tiles in a row as fit. The arrow keys go from one to the next, Tab past them all. */
export function SportGrid({ label, compact, children }: SportGridProps) {
  const arrowKeys = useArrowNavigationGroup({ axis: 'grid-linear', memorizeCurrent: true })
  return (
    <div className={styles.room} data-compact={compact}>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset brings a form's looks. */}
      <div className={`ty-sport-grid ${styles.grid}`} role="group" aria-label={label} {...arrowKeys}>
        {children}
      </div>
    </div>
  )
}
