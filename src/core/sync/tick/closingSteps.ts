import { AlertContext } from '../../alerts/AlertContext'
import { lookUp } from '../../base/lookUp'
import type { TickStep } from './Tick'

// How a tick ends: what it made is saved, shown and played.

export const saveSnapshot: TickStep = ({ next, now }, { snapshot, matches }) => {
  snapshot.replace(next, now)
  matches.refreshFollowedMatches()
}

export const showState: TickStep = ({ next }, { state }) => state.applySnapshot(next)

/** The window's own timer closes it on time; this makes sure of it. */
export const streamWindowTick: TickStep = ({ next, now }, { streamWindow }) => {
  const open = streamWindow?.openEventId
  const phase = open === undefined ? undefined : lookUp(next.baseline, open)?.status.phase
  if (phase === 'finished' || phase === 'cancelled') streamWindow?.matchEnded(now)
  streamWindow?.closeIfDue(now)
}

/** After an absence the scenes don't play one after the other: one line counts them. */
export const presentMoments: TickStep = (tick, { coordinator, now }) => {
  const { context, detected, scheduled, newsworthyDetails } = tick
  if (!coordinator) return
  if (!AlertContext.isAway(context)) {
    const accepted = [...detected, ...scheduled]
    if (accepted.length > 0) coordinator.accept(accepted, now())
    return
  }
  const missed = detected.filter(
    ({ moment, reasons }) => reasons.size > 0 && (!moment.isDetailUpdate || newsworthyDetails.has(moment.id)),
  )
  if (missed.length > 0) coordinator.acceptCatchUp(missed.length, now())
  if (scheduled.length > 0) coordinator.accept(scheduled, now())
}
