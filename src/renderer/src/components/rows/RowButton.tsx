import type { ComponentProps } from 'react'
import styles from './RowButton.module.css'

/** A row that is one button: all of it leads to one place. */
export function RowButton({ className = '', ...button }: ComponentProps<'button'>) {
  return <button type="button" className={`${styles.row} ${className}`} {...button} />
}
