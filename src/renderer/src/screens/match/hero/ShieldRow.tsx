/*
 * Shows the controls that go with a hidden score: a switch to watch the match later, a button to
 * mark it as watched and a link to suggest a derby. It holds no state of its own. The switch reads
 * its position from the snapshot's settings, so it moves only once a new snapshot arrives with the
 * change.
 */
import { Button, Link, Switch } from '@fluentui/react-components'
import { useId } from 'react'
import { ShieldControls } from '../../../../../core/shield/ShieldControls'
import { ShieldCopy } from '../../../../../core/shield/ShieldCopy'
import { DerbySuggestion } from '../../../../../core/ui/match/DerbySuggestion'
import { openFeedback } from '../../../app/feedbackForm'
import { toggleWatchLater } from '../../../app/match/MatchMenu'
import { markWatched } from '../../../app/match/markWatched'
import type { MatchModel } from '../matchModel'
import styles from './ShieldRow.module.css'

/** Keeps the score hidden until the person has watched the match. */
export function ShieldRow({ model }: { model: MatchModel }) {
  const { event, snapshot, effective, follows, zone, now } = model
  // Ties the explaining line to the switch through aria-describedby; a generated id stays unique
  // if several rows are drawn.
  const line = useId()
  return (
    <div className={styles.row}>
      <div className={styles.watchLater}>
        <Switch
          className={styles.switch}
          label={ShieldCopy.watchLater}
          aria-describedby={line}
          checked={ShieldControls.isOn({ kind: 'event', id: event.id }, snapshot.settings)}
          onChange={() => toggleWatchLater(snapshot, event.id)}
        />
        <p id={line} className={styles.line}>
          {ShieldCopy.watchLaterLine}
        </p>
      </div>
      {ShieldControls.marksWatched(event, effective, follows.all) && (
        <Button onClick={() => markWatched(event, zone, now)}>{ShieldCopy.markAsWatched}</Button>
      )}
      <DerbyLink model={model} />
    </div>
  )
}

function DerbyLink({ model: { event, snapshot, follows } }: { model: MatchModel }) {
  const { home, away, competitionName: competition } = event
  // Both conditions are needed: a support address in the build and an offer for this event and
  // these follows. Otherwise no link is drawn.
  if (!snapshot.build.supportEmail || !DerbySuggestion.offers(event, follows.all)) return null
  // A missing side is sent as an empty name, so the form gets strings for both.
  const suggest = () =>
    openFeedback({ kind: 'derby', home: home?.name ?? '', away: away?.name ?? '', competition })
  return (
    <Link as="button" onClick={suggest}>
      {DerbySuggestion.title}
    </Link>
  )
}
