import type { ReactNode } from 'react'
import styles from './Aside.module.css'

/** What a closed card says of the settings in it. */
export function Aside({ children }: { children: ReactNode }) {
  return <span className={styles.aside}>{children}</span>
}
