import type { ComponentProps, ReactNode } from 'react'
import styles from './Pill.module.css'

interface PillProps extends ComponentProps<'button'> {
  label: ReactNode
  /** Stands before the label. */
  icon?: ReactNode
  /** Stand after it. */
  children?: ReactNode
}

/** A small round-ended button: a name, a choice, a filter. */
export function Pill({ label, icon, children, className = '', ...button }: PillProps) {
  return (
    <button type="button" className={`${styles.pill} ${className}`} {...button}>
      {icon}
      <span className={styles.label}>{label}</span>
      {children}
    </button>
  )
}

/** Pills side by side, in as many lines as they need. */
export function PillLine(props: ComponentProps<'div'>) {
  return <div className={styles.line} {...props} />
}
