import type { ReactNode } from 'react'
import styles from './Note.module.css'

/** A quiet line about what a page can't show. */
export function Note({ children }: { children: ReactNode }) {
  return <p className={styles.note}>{children}</p>
}
