/*
 * Renders the end of a row in one of two shapes. A scheduled match gives its note or else its
 * time, followed by the day. A started one gives clock, score, hidden mark and ending, each only
 * where there is something to say. Clock and score come through the helpers of `matchRowWords`,
 * which apply the results shield, so they are not read from the match directly here.
 */
import { EyeOff16Regular } from '@fluentui/react-icons/svg/eye-off'
import { LiveChip } from '../live/LiveChip'
import type { RowMatch } from './MatchRowProps'
import styles from './MatchStatus.module.css'
import { liveClock, RowCopy, scoreText, shownScore } from './matchRowWords'

interface MatchStatusProps {
  match: RowMatch
  /** Takes the day along when a narrow row has no column for it. */
  hasDayColumn: boolean
}

/** When a row's match starts, or how it stands. */
export function MatchStatus({ match, hasDayColumn }: MatchStatusProps) {
  const { state = 'scheduled', when, time, note, scoresHidden } = match
  const day = when && <span className={`${styles.note} ${styles.day}`}>{when}</span>
  if (state === 'scheduled') {
    return (
      <div className={styles.start}>
        {note ? <span className={styles.note}>{note}</span> : <div className={styles.time}>{time}</div>}
        {day}
      </div>
    )
  }
  const clock = liveClock(match)
  const score = shownScore(match)
  const figures = score && scoreText(score)
  const standing = (
    <>
      {clock && <LiveChip steady={state === 'break'}>{clock}</LiveChip>}
      {figures && <span className={styles.score}>{figures}</span>}
      {scoresHidden && (
        <span className={`${styles.note} ${styles.hidden}`}>
          <EyeOff16Regular aria-hidden="true" />
          {RowCopy.hidden}
        </span>
      )}
      {state === 'finished' && !scoresHidden && (
        <span className={`${styles.note} ${styles.ended}`}>{note || RowCopy.fullTime}</span>
      )}
    </>
  )
  // A live match or a compact row ends here without its day; only a finished match in a regular
  // row goes on to add it.
  if (state !== 'finished' || !hasDayColumn) return standing
  return (
    <div className={styles.start}>
      <div className={styles.result}>{standing}</div>
      {day}
    </div>
  )
}
