/*
 * Draws a session's title with one status line beneath it. The wording comes from the shared
 * section logic, given the model's zone, clock and detail flag, and a chip goes in front of it
 * while the phase counts as in play.
 */
import { Phase } from '../../../../../core/model/Event'
import { Formula1Renderer } from '../../../../../core/renderers/Formula1Renderer'
import { MatchSections } from '../../../../../core/ui/match/MatchSections'
import { LiveChip } from '../../../components/live/LiveChip'
import { ViewCopy } from '../../../components/ViewCopy'
import type { MatchModel } from '../matchModel'
import styles from './SessionPanel.module.css'

/** A Formula 1 session, which has no two sides for a plate. */
export function SessionPanel({ model }: { model: MatchModel }) {
  const { event, renderer, zone, now, clock, showsDetail } = model
  const { phase } = event.status
  const isInPlay = Phase.isInPlay(phase)
  // Worked out before drawing, because the line is left out only when it equals the chip's own
  // word; outside play it is shown whatever it says.
  const status = MatchSections.sessionStatus(event, renderer, zone, now, clock, showsDetail)
  return (
    <div className={styles.panel}>
      <h2 className={styles.title}>{Formula1Renderer.sessionTitle(event)}</h2>
      <p className={styles.status}>
        {isInPlay && <LiveChip steady={phase === 'break'} />}
        {/* The chip says "Live" already. */}
        {!(isInPlay && status === ViewCopy.live) && <span>{status}</span>}
      </p>
    </div>
  )
}
