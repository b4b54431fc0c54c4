import { isPast } from '../base/instants'
import { lookUp } from '../base/lookUp'
import { copyOf, sameValue, withoutUndefined } from '../base/values'
import { AlertCandidate } from '../happenings/AlertCandidate'
import { GoalTrail } from '../happenings/GoalTrail'
import {
  type Codec,
  codecApi,
  lenient,
  lenientDefault,
  optional,
  stringCodec,
  struct,
  type TypeOf,
  withDefault,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { writtenOnce } from '../json/writtenOnce'
import { DeliveredLog } from '../model/DeliveredLog'
import { EntityID } from '../model/EntityID'
import { Event, Phase } from '../model/Event'
import { sides } from '../model/Incident'
import { PlayerStatus } from '../model/PlayerStatus'
import { MomentLedger } from '../moments/MomentLedger'
import { defaultOf, dictCodec, rawObjectCodec, setCodec } from '../store/valueCodecs'
import { SECOND } from '../time/iso'
import { ChangeWatchEntry } from './ChangeWatchEntry'
import { HealthDismissals } from './HealthDismissals'
import { AnsweredQuery } from './LiveQuery'
import { PlanningGap } from './PlanningGap'
import { PlayDays } from './PlayDays'
import { ScheduledReminder } from './ScheduledReminder'
import { ScheduledReward } from './ScheduledReward'
import { ShortcutKey } from './ShortcutKey'

const matchCopy = writtenOnce(Event.codec)

const snapshot = codecApi(
  struct({
    lastLiveTickAt: optional(isoCodec),
    answered: lenient(AnsweredQuery.codec),
    /** When the last absence ended. */
    backAt: lenient(isoCodec),
    /** Since when a match that can't be read has held up the news of an absence. */
    heldUpSince: lenient(isoCodec),
    /** The last known copy of every match seen: what the next answer is compared with. */
    baseline: map(matchCopy),
    /** Copies that came without incidents, so nothing is compared with them. */
    referenceOnly: withDefault(setCodec(stringCodec), () => new Set()),
    /** The matches of an absence of which nothing has come since. */
    unread: lenientDefault(setCodec(stringCodec), () => new Set()),
    /** When a live answer first had the match as finished. */
    endsSeen: lenientMap(isoCodec),
    /** Requests of an earlier version; the reminders clear them away. */
    scheduledSoon: map(isoCodec),
    scheduledReminders: lenientMap(ScheduledReminder.codec),
    scheduledRewards: lenientMap(ScheduledReward.codec),
    changeWatch: lenientMap(ChangeWatchEntry.codec),
    delivered: withDefault(DeliveredLog.codec, DeliveredLog.make),
    /** By match, then by player. */
    playerStatus: map(dictCodec(PlayerStatus.codec)),
    /** Of the football matches in the baseline. */
    goals: lenientMap(GoalTrail.codec),
    moments: lenientDefault(MomentLedger.codec, MomentLedger.make),
    lastPlannedAt: optional(isoCodec),
    planningGap: lenient(PlanningGap.codec),
    healthDismissals: lenientDefault(HealthDismissals.codec, () => defaultOf(HealthDismissals)),
    /** Belongs to a feature that this platform lacks; it is carried through unread. */
    widgetTable: lenient(rawObjectCodec),
    widgetTableAt: lenient(isoCodec),
    /** Trimmed copies of finished matches, kept for the catch-up list after the baseline lets them go. */
    catchUpCopies: lenientMap(matchCopy),
    shortcutRuns: lenientDefault(setCodec(stringCodec), () => new Set()),
    /** When a window was last opened. */
    lastLookedAt: lenient(isoCodec),
    lastOvernightAt: lenient(isoCodec),
    scheduledDigests: lenientMap(isoCodec),
  }),
)

/** What synchronisation remembers between ticks and across restarts. Maps without another word are by match id. */
export type SnapshotState = TypeOf<typeof snapshot>

const retention = 345_600
const staleCopyAge = 600
const changeWatchRetention = 5_184_000
/** Seconds after the end for which live answers bring corrections, and a list may be older than the last of them. */
const settlingTime = 1500

/** Functions that change the state change it in place. */
export const SnapshotState = {
  ...snapshot,
  /**
   * How long after the start of its last day of play a match stays in the baseline: over a weekend without the
   * computer. In seconds, as the others.
   */
  retention,
  /** A copy from before the match is stale once the service was asked this long after the start. */
  staleCopyAge,
  /** How long the schedule of a postponed, cancelled or followed match is remembered without a copy. */
  changeWatchRetention,

  make: (): SnapshotState => defaultOf(snapshot),

  /** Whether the match's start was dealt with: told, or kept back while nobody was there. */
  isStartTold: ({ delivered }: Pick<SnapshotState, 'delivered'>, eventId: string): boolean =>
    AlertCandidate.startIdentifiers(eventId).some((start) => DeliveredLog.contains(delivered, start)),

  /** A copy to work on. It shares the copies of matches, which are replaced and never changed. */
  copy({ baseline, catchUpCopies, ...others }: SnapshotState): SnapshotState {
    return { ...copyOf(others), baseline: { ...baseline }, catchUpCopies: { ...catchUpCopies } }
  },

  /** The copies that fresh ones are compared with. */
  alertBaseline: (state: SnapshotState): Event[] =>
    Object.values(state.baseline).filter(({ id }) => !state.referenceOnly.has(id)),

  applyLive(
    state: SnapshotState,
    copies: readonly Event[],
    at: number,
    followedEventIds: ReadonlySet<string> = new Set(),
  ): void {
    for (const copy of copies) {
      const { id, status } = copy
      const ends = status.phase === 'finished' && lookUp(state.baseline, id)?.status.phase !== 'finished'
      if (ends) state.endsSeen[id] = at
      followGoals(state, copy)
      state.baseline[id] = copy
      state.referenceOnly.delete(id)
    }
    state.lastLiveTickAt = at
    SnapshotState.prune(state, at, followedEventIds)
  },

  /** Takes in copies from lists and match pages. They never replace one that alerts may still need. */
  mergeReference(state: SnapshotState, copies: readonly Event[], now = state.lastLiveTickAt ?? 0): void {
    const isLongDue = ({ startTime }: Event) =>
      state.lastLiveTickAt !== undefined && state.lastLiveTickAt - startTime >= staleCopyAge * SECOND
    for (const copy of copies) {
      const stored = lookUp(state.baseline, copy.id)
      if (stored && !isPreMatch(stored)) {
        const endSeen = lookUp(state.endsSeen, copy.id) ?? Number.NEGATIVE_INFINITY
        if (isPast(endSeen, settlingTime, now)) state.baseline[copy.id] = corrected(stored, copy)
        continue
      }
      // In play although nobody asked about it when it began: there is nothing left to compare its start with.
      const isMissedStart = Phase.isInPlay(copy.status.phase) && isLongDue(copy)
      if (!stored || isPreMatch(copy) || isMissedStart) {
        state.baseline[copy.id] = copy
        if (!isPreMatch(copy)) state.referenceOnly.add(copy.id)
      } else {
        // It was brought forward or is back on, and has begun: from its true start on, its news is looked for.
        state.baseline[copy.id] = { ...stored, status: { phase: 'scheduled' }, startTime: copy.startTime }
        // It ended before anybody knew that it was on.
        if (isLongDue(copy) && !isLongDue(stored)) state.unread.add(copy.id)
      }
    }
  },

  prune(state: SnapshotState, now: number, followedEventIds: ReadonlySet<string> = new Set()): void {
    const { baseline, changeWatch } = state
    const isKnown = (id: string) => Object.hasOwn(baseline, id)
    removeKeys(baseline, (id) => now - PlayDays.lastStart(baseline[id]!) >= retention * SECOND)
    for (const map of [state.playerStatus, state.goals]) removeKeys<unknown>(map, (id) => !isKnown(id))
    removeKeys(state.endsSeen, (id) => !isKnown(id))
    for (const ids of [state.referenceOnly, state.unread]) removeElements(ids, (id) => !isKnown(id))
    removeElements(state.shortcutRuns, (key) => !isKnown(ShortcutKey.eventId(key) ?? ''))
    removeKeys(changeWatch, (id) => {
      if (isKnown(id)) return false
      // A postponed match can wait for weeks until it is dated again.
      const { phase, start } = changeWatch[id]!
      const mayReturn = Phase.isCalledOff(phase) || followedEventIds.has(id)
      return !mayReturn || now - start >= changeWatchRetention * SECOND
    })
  },

  /**
   * Forgets every football match: after a change of data source the old ids name other matches.
   * Gives back the pending reminder requests that went with them, in order, for the notifier to drop.
   */
  dropFootball(state: SnapshotState): string[] {
    const { isFootball } = EntityID
    const { baseline, endsSeen, catchUpCopies, changeWatch, playerStatus, goals } = state
    for (const map of [baseline, endsSeen, catchUpCopies, changeWatch, playerStatus, goals]) {
      removeKeys<unknown>(map, isFootball)
    }
    for (const ids of [state.referenceOnly, state.unread]) removeElements(ids, isFootball)
    removeElements(state.shortcutRuns, (key) => isFootball(ShortcutKey.eventId(key) ?? ''))
    MomentLedger.dropFootball(state.moments)
    DeliveredLog.removeAll(state.delivered, (id) => id.startsWith('fb:') || id.includes(':fb:'))
    return removeKeys(state.scheduledReminders, (id) =>
      state.scheduledReminders[id]!.members.some(({ eventId }) => isFootball(eventId)),
    ).sort()
  },
}

/** The stored copy with the result of a later one: it may have been changed hours after the match. */
function corrected(stored: Event, copy: Event): Event {
  const { status, score, segments, winnerSide, results } = copy
  const haveEnded = [stored, copy].every(({ status }) => status.phase === 'finished')
  const lacksScore = sides.some((side) => stored.score[side] !== undefined && score[side] === undefined)
  // The first classification of a race is still to be told.
  const isClassified = (match: Event) => Boolean(match.results?.length)
  if (!haveEnded || lacksScore || isClassified(stored) !== isClassified(copy)) return stored
  const merged = withoutUndefined({ ...stored, status, score, segments, winnerSide, results })
  return sameValue(merged, stored) ? stored : merged
}

function followGoals({ baseline, goals, referenceOnly }: SnapshotState, copy: Event): void {
  const stored = lookUp(baseline, copy.id)
  if (copy.sport !== 'football' || !stored || stored === copy) return
  const known = referenceOnly.has(copy.id) ? undefined : lookUp(goals, copy.id)
  goals[copy.id] = GoalTrail.follow(known, stored, copy).trail
}

function map<T>(value: Codec<T>) {
  return withDefault(dictCodec(value), (): Record<string, T> => ({}))
}

function lenientMap<T>(value: Codec<T>) {
  return lenientDefault(dictCodec(value), (): Record<string, T> => ({}))
}

function isPreMatch({ status }: Event): boolean {
  return Phase.isPreMatch(status.phase)
}

/** Gives back the removed keys. */
function removeKeys<T>(map: Record<string, T>, goes: (key: string) => boolean): string[] {
  const removed = Object.keys(map).filter(goes)
  for (const key of removed) delete map[key]
  return removed
}

function removeElements(set: Set<string>, goes: (element: string) => boolean): void {
  for (const element of set) if (goes(element)) set.delete(element)
}
