/*
 * Lists the parts of a series as rows, each with its label, optional detail and a live chip where
 * it is being played. A row with a fill takes that colour and is marked as won, and the winner's
 * name is added as hidden text because colour alone can't be heard.
 */
import type { SeriesPip } from '../../../../../core/content/SeriesPips'
import { BlockTextColour } from '../../../../../core/theme/BlockTextColour'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { wonFill } from '../../../../../core/ui/match/wonFill'
import { hex } from '../../../app/plates/sideColours'
import { LiveChip } from '../../../components/live/LiveChip'
import { VisuallyHidden } from '../../../components/VisuallyHidden'
import styles from './MapRows.module.css'

interface MapRowsProps {
  pips: readonly SeriesPip[]
  /** Their names, by the pip's id. */
  winners?: Readonly<Record<number, string>>
}

/** The maps or games of a series, each in its winner's colour. */
export function MapRows({ pips, winners = {} }: MapRowsProps) {
  return (
    <ul className={styles.maps}>
      {pips.map((pip) => (
        <li key={pip.id} className={styles.map} data-won={pip.fill ? true : undefined} style={won(pip)}>
          <strong className={styles.label}>{pip.label}</strong>
          {pip.detail && <div className={styles.detail}>{pip.detail}</div>}
          {winners[pip.id] && <VisuallyHidden>{MatchPageCopy.wonBy(winners[pip.id]!)}</VisuallyHidden>}
          {pip.isLive && <LiveChip className={styles.live} />}
        </li>
      ))}
    </ul>
  )
}

/**
 * Without a fill the result is undefined and the row keeps the style sheet's look. With one, the
 * text colour is picked for the adjusted fill, not the original, so it suits what is really behind
 * it: yellow FFFF00 gets black text.
 */
function won({ fill }: SeriesPip) {
  const shown = fill && wonFill(fill)
  return shown && { background: hex(shown), color: hex(BlockTextColour.on(shown)) }
}
