/*
 * Draws each number of a match as home value, label and away value over a shared bar. The visible
 * pieces are hidden from screen readers, which get the row's one spoken sentence instead.
 */
import type { StatRow } from '../../../../../core/content/footballStats'
import type { MatchColours } from '../../../../../core/theme/MatchColours'
import { Theme } from '../../../../../core/theme/Theme'
import { wonFill } from '../../../../../core/ui/match/wonFill'
import { hex } from '../../../app/plates/sideColours'
import { VisuallyHidden } from '../../../components/VisuallyHidden'
import styles from './StatBars.module.css'

/** Numbers of a match, each with a bar that both sides share. */
export function StatBars({ rows, colours }: { rows: readonly StatRow[]; colours: MatchColours }) {
  // The home colour is laid over a bar filled with the away colour, so only the home share needs a
  // width: 0.5 becomes 50%. A side without a colour falls back to a theme colour, a different one
  // for each side so the two halves stay apart.
  const home = hex(wonFill(colours.homeBlock ?? Theme.paper))
  const away = hex(wonFill(colours.awayBlock ?? Theme.muted))
  return (
    <ul className={styles.rows}>
      {rows.map((row) => (
        <li key={row.label} className={styles.row}>
          <VisuallyHidden>{row.spoken}</VisuallyHidden>
          <span aria-hidden="true">{row.home}</span>
          <span className={styles.label} aria-hidden="true">
            {row.label}
          </span>
          <span aria-hidden="true">{row.away}</span>
          <span className={styles.bar} style={{ background: away }} aria-hidden="true">
            <span style={{ width: `${row.homeShare * 100}%`, background: home }} />
          </span>
        </li>
      ))}
    </ul>
  )
}
