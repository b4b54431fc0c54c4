import { useRef } from 'react'
import { isWords } from '../live/clockWords'
import styles from './FittedClock.module.css'
import { useFitted } from './useFitted'

const smallest = 0.6

interface FittedClockProps {
  text: string
  isRunning: boolean
  /** It is no clock but the day of a match to come. */
  isMuted: boolean
}

/** The plate's right end. A word that is too wide for it is drawn smaller; a time keeps its size. */
export function FittedClock({ text, isRunning, isMuted }: FittedClockProps) {
  const content = useRef<HTMLSpanElement>(null)
  useFitted(content, isWords(text), smallest)

  return (
    <span
      className={styles.clock}
      data-running={(isRunning && !isMuted) || undefined}
      data-muted={isMuted || undefined}
    >
      <span ref={content}>{text}</span>
    </span>
  )
}
