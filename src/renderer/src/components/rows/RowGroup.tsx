import { Children, isValidElement, type ReactNode } from 'react'
import styles from './RowGroup.module.css'

interface RowGroupProps {
  /** The list's name. */
  label?: string | undefined
  children: ReactNode
  className?: string | undefined
}

/** The card that holds a run of rows. */
export function RowGroup({ label, children, className = '' }: RowGroupProps) {
  return (
    <ul className={`${styles.group} ${className}`} aria-label={label}>
      {Children.map(children, (row) => isValidElement(row) && <li className={styles.item}>{row}</li>)}
    </ul>
  )
}
