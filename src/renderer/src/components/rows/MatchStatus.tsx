import { EyeOff16Regular } from '@fluentui/react-icons/svg/eye-off'
import { LiveChip } from '../live/LiveChip'
import type { RowMatch } from './MatchRowProps'
import styles from './MatchStatus.module.css'
import { liveClock, RowCopy, shownScore } from './rowWords'

/** When a row's match starts, or how it stands. */
export function MatchStatus({ match }: { match: RowMatch }) {
  const { state = 'scheduled', when, time, note, scoresHidden } = match
  if (state === 'scheduled') {
    return (
      <div className={styles.start}>
        {note ? <span className={styles.note}>{note}</span> : <span className={styles.time}>{time}</span>}
        {when && <span className={`${styles.note} ${styles.day}`}>{when}</span>}
      </div>
    )
  }
  const clock = liveClock(match)
  const score = shownScore(match)
  return (
    <>
      {clock && <LiveChip steady={state === 'break'}>{clock}</LiveChip>}
      {score && (
        <span className={styles.score}>
          {score.home}–{score.away}
        </span>
      )}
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
}
