/*
 * Draws a mark by its kind: a tag as text, an asset as a picture, and anything else as a glyph.
 */
import type { SportMark } from '../../../core/renderers/SportMark'
import { glyphFor } from '../components/identity/glyphFor'
import { titleMarkUrl } from '../components/identity/titleMarkUrl'
import styles from './MarkView.module.css'

/** What stands for the sport or the game before its name. */
export function MarkView({ mark: { kind, value } }: { mark: SportMark }) {
  if (kind === 'tag') return <span className={styles.tag}>{value}</span>
  if (kind === 'asset') {
    const src = titleMarkUrl(value)
    // An asset without a picture draws nothing, leaving the name beside it to speak.
    return src ? <img className={styles.asset} src={src} alt="" /> : null
  }
  const Glyph = glyphFor(value)
  return <Glyph className={styles.glyph} aria-hidden="true" />
}
