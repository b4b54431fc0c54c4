/*
 * Shows the row of controls for one match and sends what is pressed to the main program. Pin and
 * follow hold no state of their own: they are drawn from the snapshot and the follows in the
 * model, so they change only when the next snapshot brings a new model. Copying the picture is the
 * exception, with a status text kept here and read out politely. Which controls appear depends on
 * the event, mostly on its phase.
 */
import { Button, ToggleButton, Tooltip, useArrowNavigationGroup } from '@fluentui/react-components'
import { Pin16Regular } from '@fluentui/react-icons/svg/pin'
import { PinOff16Regular } from '@fluentui/react-icons/svg/pin-off'
import { Star16Filled, Star16Regular } from '@fluentui/react-icons/svg/star'
import { MatchNightPlan } from '../../../../../core/matchNight/MatchNightPlan'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { PinCopy } from '../../../../../core/ui/match/PinCopy'
import { api, send } from '../../../app/bridge'
import { AlarmControl, ReminderControl } from '../../../app/match/MatchControls'
import { offersShare } from '../../../app/match/matchSharing'
import { ViewCopy } from '../../../components/ViewCopy'
import type { MatchModel } from '../matchModel'
import styles from './MatchToolbar.module.css'
import { ShareMenu } from './ShareMenu'
import { useImageCopy } from './useImageCopy'

/** What can be done with the match. */
export function MatchToolbar({ model }: { model: MatchModel }) {
  const { event, now, snapshot } = model
  // Makes the toolbar a single tab stop: the left and right arrows move between the controls, run
  // round at the ends, and Tab returns to the one used last.
  const arrowKeys = useArrowNavigationGroup({ axis: 'horizontal', circular: true, memorizeCurrent: true })
  const { status, copyImage } = useImageCopy()
  return (
    <div className={styles.toolbar} role="toolbar" aria-label={MatchPageCopy.controls} {...arrowKeys}>
      <PinButton model={model} />
      {event.status.phase === 'scheduled' && <ReminderControl event={event} now={now} />}
      {MatchNightPlan.offers(event) && <AlarmControl event={event} now={now} />}
      {offersShare(snapshot, event) && (
        <ShareMenu eventId={event.id} onCopyImage={() => copyImage(event.id)} />
      )}
      <span className={styles.status} aria-live="polite">
        {status}
      </span>
      <FollowToggle model={model} />
    </div>
  )
}

function PinButton({ model: { event, snapshot } }: { model: MatchModel }) {
  // Picks the icon, both texts and the call together, so the button can't say one thing and do
  // another.
  const isPinned = snapshot.settings.pinnedEventIds.includes(event.id)
  return (
    <Tooltip content={PinCopy.full(isPinned)} relationship="label">
      <Button
        className={styles.pin}
        icon={isPinned ? <PinOff16Regular /> : <Pin16Regular />}
        onClick={() => send(isPinned ? api.pins.unpin(event.id) : api.pins.pin(event.id))}
      >
        {PinCopy.title(isPinned)}
      </Button>
    </Tooltip>
  )
}

/** A match that is over, or won't be played, can only be unfollowed. */
function FollowToggle({ model: { event, follows } }: { model: MatchModel }) {
  const { phase } = event.status
  const isFollowed = follows.all.events.some(({ id }) => id === event.id)
  // Follow is withheld only from a match that isn't followed yet. A postponed one can still be
  // followed, since it may be played later.
  if (!isFollowed && (phase === 'finished' || phase === 'cancelled')) return null
  // Which call is sent depends on the last snapshot, so a second press before the next one repeats
  // the same call.
  const toggle = () => send(isFollowed ? api.match.unfollowMatch(event.id) : api.match.followMatch(event.id))
  return (
    <Tooltip content={MatchPageCopy.followMatch(isFollowed)} relationship="label">
      <ToggleButton
        className={styles.follow}
        checked={isFollowed}
        icon={isFollowed ? <Star16Filled /> : <Star16Regular />}
        // A double click would take the follow back.
        onClick={({ detail }) => detail <= 1 && toggle()}
      >
        {isFollowed ? ViewCopy.following : ViewCopy.follow}
      </ToggleButton>
    </Tooltip>
  )
}
