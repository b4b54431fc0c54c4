import type { ReactNode } from 'react'
import styles from './Chip.module.css'
import { VisuallyHidden } from './VisuallyHidden'

interface ChipProps {
  /** The label, in sentence case. */
  children: ReactNode
  icon?: ReactNode
  /** What a screen reader says in the place of letters. */
  spoken?: string | undefined
  tone?: 'neutral' | 'accent'
  className?: string | undefined
}

/** A tag; never a button. */
export function Chip({ children, icon, spoken, tone = 'neutral', className = '' }: ChipProps) {
  return (
    <span className={`${styles.chip} ${className}`} data-tone={tone}>
      {icon && (
        <span className={styles.icon} aria-hidden="true">
          {icon}
        </span>
      )}
      <span className={styles.label} aria-hidden={spoken ? true : undefined}>
        {children}
      </span>
      {spoken && <VisuallyHidden>{spoken}</VisuallyHidden>}
    </span>
  )
}
