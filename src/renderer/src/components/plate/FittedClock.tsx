import { useLayoutEffect, useRef } from 'react'
import { isWords } from '../live/clockWords'
import styles from './FittedClock.module.css'

const smallest = 0.6

interface FittedClockProps {
  text: string
  isRunning: boolean
  /** It is no clock but the day of a match to come. */
  isMuted: boolean
  mayFit: boolean
}

/** The plate's right end. A word that is too wide for it is drawn smaller; a time keeps its size. */
export function FittedClock({ text, isRunning, isMuted, mayFit }: FittedClockProps) {
  const content = useRef<HTMLSpanElement>(null)
  const shrinks = mayFit && isWords(text)

  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has another width.
  useLayoutEffect(() => {
    // Measuring costs a layout, and a page may show a hundred plates.
    if (!shrinks) return
    const element = content.current!
    const measure = () => {
      element.style.scale = ''
      const [room, width] = [element.parentElement!.clientWidth, element.offsetWidth]
      if (width > room) element.style.scale = `${Math.max(smallest, room / width)}`
    }
    measure()
    // Until its face has loaded, a text is measured in another one.
    document.fonts?.addEventListener('loadingdone', measure)
    return () => {
      document.fonts?.removeEventListener('loadingdone', measure)
      element.style.scale = ''
    }
  }, [text, shrinks])

  return (
    <span
      className={styles.clock}
      data-running={(isRunning && !isMuted) || undefined}
      data-muted={isMuted || undefined}
    >
      <span ref={content} className={styles.text}>
        {text}
      </span>
    </span>
  )
}
