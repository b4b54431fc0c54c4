import { Attribution } from '../../../../core/ui/match/Attribution'
import styles from './Footer.module.css'

/** Whose data stands above, where a known source is named. */
export function Footer({ sources }: { sources: readonly string[] }) {
  const text = Attribution.text(sources)
  return text && <p className={styles.footer}>{text}</p>
}
