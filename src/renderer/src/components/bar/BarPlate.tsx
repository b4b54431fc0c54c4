import type { ComponentProps } from 'react'
import '../../theme/board.css'
import styles from './BarPlate.module.css'

interface BarPlateProps extends ComponentProps<'div'> {
  /** The pointer comes onto the bar, or leaves it. */
  onHover?: ((isInside: boolean) => void) | undefined
}

/** The black plate that fills the score bar's window, whatever stands on it. */
export function BarPlate({ onHover, className = '', ...rest }: BarPlateProps) {
  return (
    <div
      className={`ty-scorebar ${styles.plate} ${className}`}
      onPointerEnter={() => onHover?.(true)}
      onPointerLeave={() => onHover?.(false)}
      {...rest}
    />
  )
}
