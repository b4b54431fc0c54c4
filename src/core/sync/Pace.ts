import { secondsBetween } from '../base/instants'
import { FollowsState } from '../follows/FollowsState'
import { Event, Phase } from '../model/Event'
import { LiveQuery } from '../snapshot/LiveQuery'
import { Cadence } from './Cadence'
import { PlayerFollowFilter } from './PlayerFollowFilter'
import type { SyncParts } from './SyncParts'

/** When the next tick comes. */
export interface Pace {
  /** In seconds. */
  readonly interval: number
  /** Whether the computer has to stay awake until then. */
  readonly keepsAwake: boolean
}

interface Reason {
  readonly applies: boolean
  readonly seconds: number
  /** Only for what is certain to come. */
  readonly keepsAwake?: boolean
}

/** The soonest of the reasons that apply counts. Any of them may keep the computer awake. */
export function paceOf(parts: SyncParts, isSourceInDoubt: boolean): Pace {
  const reasons = reasonsOf(parts, isSourceInDoubt).filter(({ applies }) => applies)
  return {
    interval: Math.min(...reasons.map(({ seconds }) => seconds)),
    keepsAwake: reasons.some(({ keepsAwake }) => keepsAwake),
  }
}

/** Everything that says when the next tick comes. */
function reasonsOf(parts: SyncParts, isSourceInDoubt: boolean): Reason[] {
  const { matches, state, metrics, settings } = parts
  const { isLiveListOld: isListOld } = state
  const { liveInterval: soon, reminderWatchInterval: minute, idleInterval: idle } = Cadence
  // What an old list has in play may be over.
  const inPlay = isListOld ? minute : soon

  const now = parts.now()
  const { isAwaited, isKept } = awaiting(parts)
  const stored = matches.all.filter(isAwaited)
  const isPlaying = (match: Event) => Phase.isInPlay(match.status.phase) && !Event.restsOvernight(match)
  const mayGoOn = (match: Event) => LiveQuery.isWindowOpen(match, now) && isKept(match)
  const isNear = (match: Event) => Cadence.isNearKickoff(match, now)
  const isOverdue = (match: Event) => Cadence.isOverdue(match, now)
  const reminded = new Set(metrics?.state.awaitingStart.map(({ eventId }) => eventId))
  const isMeasured = (match: Event) => reminded.has(match.id) && Cadence.isNearAwaitedKickoff(match, now)
  const pauseEnds = Object.values(settings.settings.temporaryMutes).filter((end) => end > now)
  return [
    { applies: true, seconds: idle },
    // What is due soon after a pause of the alerts is planned only once that has ended.
    ...pauseEnds.map((end) => ({ applies: true, seconds: secondsBetween(end, now) })),
    { applies: true, seconds: Math.max(Cadence.untilKickoff(stored, now), soon) },
    { applies: state.isPopoverOpen, seconds: soon },
    // How exact its reminder was can only be told by seeing it begin.
    { applies: stored.some(isMeasured), seconds: soon, keepsAwake: true },
    { applies: stored.some(isNear), seconds: soon, keepsAwake: true },
    { applies: state.liveEvents.filter(isAwaited).some(isPlaying), seconds: inPlay, keepsAwake: !isListOld },
    // The last answer may have failed, or lacked a match that goes on all the same.
    { applies: stored.some((match) => isPlaying(match) && mayGoOn(match)), seconds: inPlay },
    { applies: stored.some((match) => Event.restsOvernight(match) && mayGoOn(match)), seconds: minute },
    { applies: stored.some(isOverdue), seconds: minute },
    { applies: matches.watchedEventIds(now).length > 0, seconds: minute },
    { applies: matches.remindedEventIds(now).length > 0, seconds: minute, keepsAwake: true },
    // Until it is certain whose football the service has, nothing of it is told.
    { applies: isSourceInDoubt, seconds: minute, keepsAwake: true },
  ]
}

/** The matches that somebody waits for: followed, pinned, match night's or the stream window's. */
function awaiting({ follows, settings, snapshot, matches }: SyncParts) {
  const chosen = [...settings.settings.pinnedEventIds, ...matches.openIds]
  const isFollowed = FollowsState.reader(follows.active)
  return {
    isAwaited: (match: Event) => chosen.includes(match.id) || isFollowed(match),
    /** Not where every player who brings it in is left out. */
    isKept: PlayerFollowFilter.keep(follows.active, snapshot.state.playerStatus, chosen),
  }
}
