import { byStart } from '../base/byStart'
import { lookUp } from '../base/lookUp'
import { sameValue } from '../base/values'
import type { FollowedEvent } from '../follows/FollowedEvent'
import { FollowsState } from '../follows/FollowsState'
import { type Event, Phase } from '../model/Event'
import { ArmedAlarm } from '../settings/ArmedAlarm'
import { LiveQuery } from '../snapshot/LiveQuery'
import { PlayDays } from '../snapshot/PlayDays'
import { SnapshotState } from '../snapshot/SnapshotState'
import { SECOND } from '../time/iso'
import { Cadence } from './Cadence'
import type { SyncDeps } from './SyncEngineOptions'

/** Followed matches that one reference refresh reads by themselves. */
const maxFollowedMatchLookups = 20

/** The stored copies of matches, and which of them the person follows. */
export class KnownMatches {
  /** By a copy that may come again, as every answer does that hasn't changed, the stored one that says the same. */
  private readonly equals = new WeakMap<Event, Event>()

  constructor(private readonly deps: SyncDeps) {}

  get all(): Event[] {
    return Object.values(this.deps.snapshot.state.baseline)
  }

  copy(id: string): Event | undefined {
    return lookUp(this.deps.snapshot.state.baseline, id)
  }

  // --- what is followed ---

  /** Those that a follow covers, in their order. */
  followed(events: readonly Event[]): Event[] {
    return events.filter(FollowsState.reader(this.deps.follows.active))
  }

  /** Those that a follow covers or that have an alarm, in their order. */
  followedOrArmed(events: readonly Event[]): Event[] {
    const { settings, follows } = this.deps
    const { armedAlarms } = settings.settings
    const isFollowed = FollowsState.reader(follows.active)
    return events.filter((match) => Object.hasOwn(armedAlarms, match.id) || isFollowed(match))
  }

  /** The matches followed one by one, and those of the followed moments. */
  get followedIds(): Set<string> {
    const { state, active } = this.deps.follows
    return new Set([...state.events.map(({ id }) => id), ...FollowsState.momentEventIds(active)])
  }

  /** Those of the stream window and of match night, followed or not. */
  get openIds(): string[] {
    const { settings, streamWindow } = this.deps
    return [streamWindow?.openEventId, settings.settings.matchNight?.eventId].filter((id) => id !== undefined)
  }

  /** Those that may be in play: the live question names them. */
  followedQueryIds(now: number): Set<string> {
    const { state, active } = this.deps.follows
    const matches = state.events.map((event) => this.copy(event.id) ?? event)
    const ofMoments = [...FollowsState.momentEventIds(active)].flatMap((id) => this.copy(id) ?? [])
    const mayPlay = (match: Event | FollowedEvent) =>
      ('status' in match && Phase.isInPlay(match.status.phase)) || LiveQuery.isWindowOpen(match, now)
    return new Set([...matches, ...ofMoments].filter(mayPlay).map(({ id }) => id))
  }

  /** Those that no list carries and that are read by themselves, the ones with an alarm first. */
  followedMatchesToRead(isListed: (id: string) => boolean, now: number): string[] {
    const isAhead = (id: string) => {
      const phase = this.copy(id)?.status.phase
      return !(phase && (Phase.isInPlay(phase) || phase === 'finished')) && !isListed(id)
    }
    const armed = (this.deps.alarms?.armedEventIds ?? []).filter(isAhead)
    const followed = this.deps.follows.state.events
      .filter(({ id }) => isAhead(id) && !armed.includes(id))
      .map((event) => {
        const copy = this.copy(event.id)
        const isPostponed = copy ? copy.status.phase === 'postponed' : event.isPostponed
        const lastStart = PlayDays.lastStart(copy ?? event)
        return { id: event.id, startTime: copy?.startTime ?? event.startTime, isPostponed, lastStart }
      })
      .filter(
        ({ isPostponed, lastStart }) => isPostponed || now - lastStart < SnapshotState.retention * SECOND,
      )
      .sort(byStart)
      .map(({ id }) => id)
    return [...armed, ...followed].slice(0, maxFollowedMatchLookups)
  }

  /** Those that are read every minute: the reminded ones, and those to come whose start is near. */
  watchedEventIds(now: number): string[] {
    const near = Object.entries(this.deps.snapshot.state.changeWatch).flatMap(([id, { start }]) => {
      const copy = this.copy(id)
      return copy && Cadence.isStartWatched(copy, start, now) ? [id] : []
    })
    return [...new Set([...this.remindedEventIds(now), ...near])].slice(0, LiveQuery.maxEventIds)
  }

  /** The matches of the reminders and alarms of the next hour, after those whose reminder nobody was shown. */
  remindedEventIds(now: number): string[] {
    const { snapshot, alarms, reminders } = this.deps
    const { scheduledReminders } = snapshot.state
    const missed = reminders.due.missedEventIds(snapshot.state, now)
    const soon = Cadence.watchIds(scheduledReminders, alarms?.pendingFireDates ?? {}, now)
    return [...new Set([...missed, ...soon])]
  }

  /** The stored copy in place of each one that says nothing new, so that nobody compares, draws or sends it again. */
  sharing(copies: readonly Event[]): Event[] {
    return copies.map((copy) => {
      const stored = this.copy(copy.id)
      if (!stored || (this.equals.get(copy) !== stored && !sameValue(stored, copy))) return copy
      this.equals.set(copy, stored)
      return stored
    })
  }

  // --- what changes the copies ---

  /** Takes copies that lists and match pages gave. The words of pending reminders may change with them. */
  merge(copies: readonly Event[]): void {
    if (copies.length === 0) return
    this.deps.snapshot.updateInTick((state) => this.mergeInto(state, copies))
    this.refreshFollowedMatches()
    this.deps.reminders.resendOnNextSync()
  }

  /** Whether `merge` would change any copy. */
  mergeChangesBaseline(copies: readonly Event[]): boolean {
    const { state } = this.deps.snapshot
    const probe = {
      ...state,
      baseline: { ...state.baseline },
      referenceOnly: new Set(state.referenceOnly),
      unread: new Set(state.unread),
    }
    this.mergeInto(probe, copies)
    return copies.some(({ id }) => !sameValue(lookUp(probe.baseline, id), this.copy(id)))
  }

  /** The merge itself, for a state that is about to be saved. */
  mergeInto(state: SnapshotState, copies: readonly Event[]): void {
    SnapshotState.mergeReference(
      state,
      copies.filter((copy) => !this.isBeginning(copy)),
      this.deps.now(),
    )
  }

  /** The last live answer would have had it: it has begun since, however late, and the next one tells of it. */
  private isBeginning(copy: Event): boolean {
    const stored = this.copy(copy.id)
    const { answered } = this.deps.snapshot.state
    const isPlayNews = stored !== undefined && Phase.isStart(stored.status.phase, copy.status.phase)
    return isPlayNews && answered !== undefined && LiveQuery.covers(answered.query, copy)
  }

  /** Lets go of what is played while nobody awaits it: whoever follows it later would hear all of it as news. */
  forgetUnawaited(now: number): void {
    const { settings, snapshot } = this.deps
    const { pinnedEventIds, shield, armedAlarms } = settings.settings
    const begun = this.all.filter(({ status, startTime }) => startTime <= now && status.phase !== 'finished')
    const followed = this.followed(begun).map(({ id }) => id)
    const awaited = new Set([...followed, ...pinnedEventIds, ...this.openIds, ...shield.events])
    const mayRing = ({ id, status }: Event) => {
      const alarm = lookUp(armedAlarms, id)
      if (!alarm || alarm.dismissedAt !== undefined) return false
      // Until the match is seen in play, it may have been put off, and ring again.
      return !ArmedAlarm.isDone(alarm) || !Phase.isInPlay(status.phase)
    }
    const gone = begun.filter((match) => !awaited.has(match.id) && !mayRing(match))
    if (gone.length === 0) return
    snapshot.updateInTick(({ baseline }) => {
      for (const { id } of gone) delete baseline[id]
    })
  }

  /** Called after every change of the copies: a follow keeps the names and start that it saw last. */
  refreshFollowedMatches(): void {
    const { follows } = this.deps
    follows.updateFollowedEvents(follows.state.events.flatMap(({ id }) => this.copy(id) ?? []))
  }
}
