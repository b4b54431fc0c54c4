import { type CSSProperties, useState } from 'react'
import '../../theme/board.css'
import styles from './Crest.module.css'
import { monogram } from './monogram'

interface CrestProps {
  name: string
  src?: string | undefined
  /** The disc's colour and its letter's, where there is no image. */
  fill: string
  text: string
  /** In pixels; else as large as the view around sets its crests. */
  size?: number
  /** For plates: their windows load the image before they are shown. Lists load what comes into view. */
  eager?: boolean
}

export function Crest({ name, src, fill, text, size, eager = false }: CrestProps) {
  const [failed, setFailed] = useState(false)
  const side = size === undefined ? {} : { '--crest-size': `${size}px` }
  if (src && !failed) {
    return (
      <img
        // Until it has loaded, the browser would keep the crest before it beside another team's name.
        key={src}
        className={styles.crest}
        style={side as CSSProperties}
        src={src}
        alt=""
        loading={eager ? 'eager' : 'lazy'}
        draggable={false}
        onError={() => setFailed(true)}
      />
    )
  }
  return (
    <span
      className={`${styles.crest} ${styles.disc}`}
      style={{ ...side, background: fill, color: text }}
      aria-hidden="true"
    >
      {monogram(name)}
    </span>
  )
}
