/*
 * Compares a live answer with the stored copies, hands on the alerts, notes and moments that
 * follow from it, and then makes the answer the stored state. Without an answer the steps return
 * at once. takeAnswer has to come last: the steps before it still need the earlier copies and the
 * earlier next.unread, which it replaces. Results travel through the tick, where the planning and
 * closing steps pick up detected, newsworthyDetails, sightings and matches.
 */
import { AlertComposer } from '../../alerts/AlertComposer'
import { AlertContext } from '../../alerts/AlertContext'
import { AlertEngine } from '../../alerts/AlertEngine'
import { ComposedAlert } from '../../alerts/ComposedAlert'
import { firstById } from '../../base/firstById'
import type { AlertCandidate } from '../../happenings/AlertCandidate'
import { ReminderAccuracy } from '../../metrics/ReminderAccuracy'
import { DeliveredLog } from '../../model/DeliveredLog'
import type { Event } from '../../model/Event'
import { LateIncident } from '../../moments/football/LateIncident'
import { MomentDetector } from '../../moments/MomentDetector'
import { MomentLedger } from '../../moments/MomentLedger'
import { ReminderCopy } from '../../reminders/ReminderCopy'
import { CatchUp } from '../../shield/CatchUp'
import { SnapshotState } from '../../snapshot/SnapshotState'
import type { LiveAnswer } from '../live/LiveRead'
import { matchSound } from './matchSound'
import { detailsAMomentWithoutReason, diffable, eligibility } from './momentRules'
import type { Tick, TickStep } from './Tick'

// What a tick does with a live answer, before the answer's copies take the place of the stored ones.

export const sendAlerts: TickStep = (tick, parts) => {
  const { answer, settings } = tick
  if (!answer) return
  const { notifier, state } = parts
  const { registry } = state
  const sound = matchSound(parts, settings)
  for (const candidate of newsOf(answer, tick)) {
    notifier.deliver(
      AlertComposer.compose(candidate, registry, settings.timeSensitive, sound(candidate.event)),
    )
  }
}

function newsOf({ current }: LiveAnswer, { previous, next, context }: Tick): AlertCandidate[] {
  const { delivered } = next
  // What comes late of an absence is still told as its news.
  const isMissed = ({ id }: Event) => AlertContext.isAway(context) || next.unread.has(id)
  // At this point next.unread is still the set left by an earlier answer, since takeAnswer
  // replaces it later in the tick. While away, isMissed holds for every match, so others ends up
  // empty. Otherwise, with a and b in current and b in unread, a is evaluated with the context as
  // it is and b with lastTickAt 0.
  const missed = current.filter(isMissed)
  const backAt = AlertContext.isAway(context) ? undefined : (next.backAt ?? 0)
  const others = current.filter((match) => !isMissed(match))
  return [
    ...AlertEngine.evaluate(previous, others, context, delivered),
    ...AlertEngine.evaluate(previous, missed, { ...context, lastTickAt: 0, backAt }, delivered),
  ]
}

/** A note that quiet hours or a mute hold back is never sent later. */
export const sendCatchUpNotes: TickStep = ({ answer, next, context, settings }, parts) => {
  if (!answer) return
  const { notifier, state } = parts
  const { catchUp, watched } = settings.shield
  // A match with an entry in watched gets no note: with a and b in catchUp and an entry for b in
  // watched, waiting holds just a.
  const waiting = new Set([...catchUp].filter((id) => !Object.hasOwn(watched, id)))
  for (const match of CatchUp.replayNotes(answer.current, waiting, next.delivered)) {
    const identifier = CatchUp.noteIdentifier(match.id)
    // Put on record before the check for quiet hours and mutes, so a skipped note counts as
    // delivered just like a sent one.
    DeliveredLog.insert(next.delivered, identifier)
    if (context.isQuietHours || AlertContext.isMuted(context, match)) continue
    notifier.deliver(
      ComposedAlert.make({
        ...ReminderCopy.replayNote(match, state.registry),
        identifier,
        eventId: match.id,
        timeSensitive: false,
        category: 'CATCHUP',
        subtitle: state.registry.renderer(match.sport).typeName(match.title),
        sound: matchSound(parts, settings)(match),
      }),
    )
  }
}

export const detectMoments: TickStep = (tick, { follows, state }) => {
  const { answer, context, next, now, settings } = tick
  if (!answer || AlertContext.isFirstTick(context)) return
  const ledger = next.moments
  const previous = diffable(tick.previous, tick.lastLiveIds)
  const { current } = answer
  const { registry } = state
  const found = MomentDetector.detect(previous, current, follows.active, registry, ledger, now, context.goals)
  // The loop below works on this same ledger, through acceptedId for one, so the aliases have to
  // be in it first.
  for (const alias of found.aliases) MomentLedger.addAlias(ledger, alias)

  const before = firstById(tick.previous)
  const after = firstById(current)
  const isAway = AlertContext.isAway(context)
  for (const moment of found.moments) {
    const match = after.get(moment.eventId)
    if (!match) continue
    // Asked before the ledger takes the moment in.
    const { playerStatus } = next
    const isNewsworthy = detailsAMomentWithoutReason(moment, ledger, before, follows.active, playerStatus)
    // Acceptance comes before the two skips below, so a moment dropped there as late or unread is
    // in the ledger all the same.
    if (!MomentLedger.accept(ledger, moment)) continue
    if (isAway && isNewsworthy) tick.newsworthyDetails.add(moment.id)
    if (!isAway && !isNewsworthy && LateIncident.isLate(moment, match)) continue
    if (!isAway && next.unread.has(match.id)) continue
    const reasons = eligibility(moment, match, follows, playerStatus, settings)
    // Pushed even with an empty set of reasons; presentMoments leaves such moments out of its
    // count after an absence.
    tick.detected.push({ moment, reasons })
  }
  for (const { eventId, trail } of MomentDetector.trails(previous, current, ledger, now)) {
    MomentLedger.setTrail(ledger, trail, eventId)
  }
}

/** From here on the answer's copies are the stored ones. */
export const takeAnswer: TickStep = (tick, { matches }) => {
  const { answer, context, next, now } = tick
  if (!answer) return
  const { answered, returned, unread } = answer
  if (AlertContext.isAway(context)) next.backAt = now
  delete next.heldUpSince
  // Has to run before applyLive writes the answer into next, because the observations need the
  // baseline as it was until now.
  tick.sightings = ReminderAccuracy.footballObservations(next.baseline, returned, now, next.lastLiveTickAt)
  SnapshotState.applyLive(next, returned, now, matches.followedIds)
  next.answered = answered
  next.unread = new Set(unread)
  // Rebuilt from the updated baseline so that the planning steps, which read tick.matches, work on
  // the new copies.
  tick.matches = Object.values(next.baseline)
}
