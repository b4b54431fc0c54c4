import type { ReactNode } from 'react'
import { ViewCopy } from '../ViewCopy'
import styles from './LiveChip.module.css'
import { LiveLight } from './LiveLight'

interface LiveChipProps {
  /** A clock, a count of matches, or nothing. */
  children?: ReactNode
  /** The match is in play, but its clock stands. */
  steady?: boolean
  className?: string | undefined
}

export function LiveChip({ children = ViewCopy.live, steady = false, className = '' }: LiveChipProps) {
  return (
    <span className={`${styles.chip} ${className}`}>
      <LiveLight state={steady ? 'steady' : 'on'} />
      <span className={styles.label}>{children}</span>
    </span>
  )
}
