import type { ReactNode } from 'react'
import styles from './Chip.module.css'

interface ChipProps {
  /** The label, in sentence case. */
  children: ReactNode
  icon?: ReactNode
  tone?: 'neutral' | 'accent'
  className?: string | undefined
}

/** A tag; never a button. */
export function Chip({ children, icon, tone = 'neutral', className = '' }: ChipProps) {
  return (
    <span className={`${styles.chip} ${className}`} data-tone={tone}>
      {icon && (
        <span className={styles.icon} aria-hidden="true">
          {icon}
        </span>
      )}
      <span className={styles.label}>{children}</span>
    </span>
  )
}
