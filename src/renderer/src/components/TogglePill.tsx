import { useArrowNavigationGroup } from '@fluentui/react-components'
import type { ReactNode } from 'react'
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
    // biome-ignore lint/a11y/useSemanticElements: a fieldset brings a form's looks.
    <div className={styles.group} role="group" aria-label={label} {...arrowKeys}>
      {children}
    </div>
  )
}

interface TogglePillProps {
  children: ReactNode
  icon?: ReactNode
  pressed: boolean
  onClick: () => void
}

export function TogglePill({ children, icon, pressed, onClick }: TogglePillProps) {
  return (
    <button type="button" className={styles.pill} aria-pressed={pressed} onClick={onClick}>
      {icon && (
        <span className={styles.icon} aria-hidden="true">
          {icon}
        </span>
      )}
      <span className={styles.label}>{children}</span>
    </button>
  )
}
