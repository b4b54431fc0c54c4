import { useArrowNavigationGroup } from '@fluentui/react-components'
import type { ReactNode } from 'react'
import { Pill, PillLine } from './Pill'
import styles from './TogglePill.module.css'

interface PillGroupProps {
  /** The group's name. */
  label: string
  children: ReactNode
}

/** Toggles side by side, in as many lines as they need. The arrow keys go from one to the next, Tab past them all. */
export function PillGroup({ label, children }: PillGroupProps) {
  const arrowKeys = useArrowNavigationGroup({ axis: 'grid-linear', memorizeCurrent: true })
  return (
    <PillLine role="group" aria-label={label} {...arrowKeys}>
      {children}
    </PillLine>
  )
}

interface TogglePillProps {
  children: ReactNode
  icon?: ReactNode
  pressed: boolean
  onClick: () => void
}

export function TogglePill({ children, icon, pressed, onClick }: TogglePillProps) {
  const glyph = icon && (
    <span className={styles.icon} aria-hidden="true">
      {icon}
    </span>
  )
  return (
    <Pill className={styles.pill} label={children} icon={glyph} aria-pressed={pressed} onClick={onClick} />
  )
}
