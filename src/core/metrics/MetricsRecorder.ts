import { Emitter } from '../base/Emitter'
import { sameValue, withoutUndefined } from '../base/values'
import type { Sleeper } from '../desktop/timers'
import type { FollowsState } from '../follows/FollowsState'
import { EntityID } from '../model/EntityID'
import type { Event } from '../model/Event'
import type { Sport } from '../model/Sport'
import type { FiredReminder } from '../reminders/FiredReminder'
import type { JSONFileStore } from '../store/JSONFileStore'
import { SECOND, utcDay } from '../time/iso'
import { tolerance } from '../time/tolerance'
import type { AppFacts } from './AppFacts'
import type { FeatureUse } from './FeatureUse'
import { MetricEvent } from './MetricEvent'
import { type MetricsBatch, MetricsState } from './MetricsState'
import { type FootballSighting, ReminderAccuracy } from './ReminderAccuracy'

/** "rejected" is for good: the service will never take this batch. */
export type SendOutcome = 'accepted' | 'rejected' | 'retryLater'

export interface MetricsClient {
  /** Never rejects. */
  send(batch: MetricsBatch): Promise<SendOutcome>
}

interface Options {
  file: Pick<JSONFileStore<MetricsState>, 'load' | 'saveLogged'>
  client: MetricsClient
  /** Whether the person shares usage data. */
  isSharing: () => boolean
  /** Whether the person has been shown what usage data is and where to switch it off. */
  noticeSeen: () => boolean
  now: () => number
  appFacts: () => AppFacts
  newInstallId: () => string
}

// In seconds.
const sendInterval = 900
const maxQueueAge = 604_800
const weekViewedInterval = 3600
const minimumSleep = 60

const maxBatch = 100
const maxQueue = 500
const maxAwaiting = 200

/**
 * Keeps anonymous usage events and sends them in a calm pace. While the person doesn't share usage data,
 * nothing is kept or sent, and what was waiting is deleted.
 */
export class MetricsRecorder {
  private current: MetricsState
  private readonly changes = new Emitter()
  private isSending = false
  private loop: AbortController | undefined

  constructor(private readonly options: Options) {
    const now = options.now()
    const loaded = options.file.load(now)
    const state = loaded ?? MetricsState.make(options.newInstallId())
    const isNoticeNew = !state.noticeArmed && options.noticeSeen()
    this.current = isNoticeNew ? armed(state, now) : { ...state, lastSentAt: state.lastSentAt ?? now }
    if (!loaded || !sameValue(this.current, loaded)) options.file.saveLogged(this.current)
  }

  /** To be read only. */
  get state(): MetricsState {
    return this.current
  }

  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  // --- once per installation ---

  recordFirstLaunch(): void {
    this.recordOnce('firstLaunchRecorded', MetricEvent.firstLaunch(this.options.now()))
  }

  /** Waits for the first follow. */
  recordFollowsSelected(follows: FollowsState): void {
    this.recordOnce('followsSelectedRecorded', MetricEvent.followsSelected(follows, this.options.now()))
  }

  recordNotificationsGranted(): void {
    this.recordOnce('notificationsGrantedRecorded', MetricEvent.notificationsGranted(this.options.now()))
  }

  // --- once per UTC day ---

  recordAppActive(): void {
    this.recordDaily('lastActiveDay', MetricEvent.appActive)
  }

  recordAppOpened(): void {
    this.recordDaily('lastOpenedDay', MetricEvent.appOpened)
  }

  // --- as they happen ---

  recordWeekViewed(): void {
    if (!this.mayRecord()) return
    const now = this.options.now()
    const last = this.current.lastWeekViewedAt
    const isSoon = last !== undefined && now - last < weekViewedInterval * SECOND
    // A later instant is left by a clock that ran ahead; without this it would hold every event back.
    if (isSoon && last <= now) return
    const events = isSoon ? [] : [MetricEvent.weekViewed(now)]
    this.commit({ ...this.with(events), lastWeekViewedAt: now })
  }

  recordShareCreated(sport: Sport): void {
    this.record(MetricEvent.shareCreated(sport, this.options.now()))
  }

  recordFeature(use: FeatureUse): void {
    this.record(MetricEvent.feature(use, this.options.now()))
  }

  /** Of a notification's identifier, whatever kind it is. */
  recordOpened(identifier: string): void {
    this.record(MetricEvent.reminderOpened(identifier, this.options.now()))
  }

  recordFired(fired: readonly FiredReminder[]): void {
    if (!this.mayRecord()) return
    const events = fired.flatMap((reminder) => MetricEvent.reminderDelivered(reminder) ?? [])
    const awaited = fired.flatMap(({ startTime, ...reminder }) => {
      const sport = EntityID.sport(reminder.eventId)
      return sport && startTime !== undefined ? [{ ...reminder, sport, startTime }] : []
    })
    const awaitingStart = [...this.current.awaitingStart, ...awaited].slice(-maxAwaiting)
    this.commit({ ...this.with(events), awaitingStart })
  }

  /** Tells how exact the reminders were whose matches have begun. */
  resolveStarts(
    sightings: Readonly<Record<string, FootballSighting>>,
    known: Readonly<Record<string, Event>>,
  ): void {
    if (!this.mayRecord() || this.current.awaitingStart.length === 0) return
    const now = this.options.now()
    const { measured, remaining } = ReminderAccuracy.resolve(
      this.current.awaitingStart,
      sightings,
      known,
      now,
    )
    const events = measured.map(({ reminder, delta }) => MetricEvent.reminderAccuracy(reminder, delta, now))
    this.commit({ ...this.with(events), awaitingStart: remaining })
  }

  // --- the person's choices ---

  sharingChanged(): void {
    if (!this.mayRecord() || this.current.noticeArmed || !this.options.noticeSeen()) return
    this.commit(armed(this.current, this.options.now()))
  }

  /** A new anonymous id. What is recorded once stays recorded; today counts again. */
  reset(): void {
    const next = {
      ...this.current,
      installId: this.options.newInstallId(),
      queue: [],
      awaitingStart: [],
      lastSentAt: this.options.now(),
      lastActiveDay: undefined,
      lastOpenedDay: undefined,
    }
    this.commit(withoutUndefined(next))
  }

  // --- sending ---

  start(sleeper: Sleeper): void {
    this.stop()
    this.loop = new AbortController()
    void this.run(sleeper, this.loop.signal)
  }

  stop(): void {
    this.loop?.abort()
    this.loop = undefined
  }

  /** Sends the oldest events, unless something was sent within the last 15 minutes. */
  async flushIfDue(): Promise<void> {
    if (!this.mayRecord()) return
    const now = this.options.now()
    const lastSentAt = Math.min(this.current.lastSentAt ?? now, now)
    const queue = this.current.queue.filter(({ at }) => now - at <= maxQueueAge * SECOND)
    this.commit({ ...this.current, queue, lastSentAt })
    if (!this.options.noticeSeen()) return
    if (!this.current.noticeArmed) return this.commit(armed(this.current, now))
    if (queue.length === 0 || this.isSending || now - lastSentAt < sendInterval * SECOND) return

    const batch = { installId: this.current.installId, events: queue.slice(0, maxBatch) }
    this.commit({ ...this.current, lastSentAt: now })
    this.isSending = true
    try {
      if ((await this.options.client.send(batch)) !== 'retryLater') this.drop(batch)
    } finally {
      this.isSending = false
    }
  }

  /** Seconds until the next try is due. */
  static sleepInterval(lastSentAt: number | undefined, now: number): number {
    if (lastSentAt === undefined) return minimumSleep
    return Math.min(Math.max(sendInterval - (now - lastSentAt) / SECOND, minimumSleep), sendInterval)
  }

  private async run(sleeper: Sleeper, signal: AbortSignal): Promise<void> {
    while (!signal.aborted) {
      this.recordAppActive()
      await this.flushIfDue()
      const seconds = MetricsRecorder.sleepInterval(this.current.lastSentAt, this.options.now())
      try {
        await sleeper.sleep(seconds, tolerance(seconds), signal)
      } catch {
        return
      }
    }
  }

  /** The queue may have been emptied or cut while the answer was on its way. */
  private drop({ installId, events }: MetricsBatch): void {
    const { queue } = this.current
    if (this.current.installId !== installId || !sameValue(queue.slice(0, events.length), events)) return
    this.commit({ ...this.current, queue: queue.slice(events.length) })
  }

  // --- how every change is made ---

  /** Whether the person shares usage data; if not, whatever was kept goes. */
  private mayRecord(): boolean {
    if (this.options.isSharing()) return true
    this.commit({ ...this.current, queue: [], awaitingStart: [] })
    return false
  }

  private record(event: MetricEvent | undefined): void {
    if (this.mayRecord() && event) this.commit(this.with([event]))
  }

  private recordOnce(
    flag: 'firstLaunchRecorded' | 'followsSelectedRecorded' | 'notificationsGrantedRecorded',
    event: MetricEvent | undefined,
  ): void {
    if (this.mayRecord() && event && !this.current[flag]) this.commit({ ...this.with([event]), [flag]: true })
  }

  private recordDaily(
    day: 'lastActiveDay' | 'lastOpenedDay',
    make: (facts: AppFacts, at: number) => MetricEvent,
  ): void {
    if (!this.mayRecord()) return
    const now = this.options.now()
    const today = utcDay(now)
    if (this.current[day] === today) return
    this.commit({ ...this.with([make(this.options.appFacts(), now)]), [day]: today })
  }

  /** The state with these events added; the oldest go when there are too many. */
  private with(events: readonly MetricEvent[]): MetricsState {
    return { ...this.current, queue: [...this.current.queue, ...events].slice(-maxQueue) }
  }

  private commit(next: MetricsState): void {
    if (sameValue(next, this.current)) return
    this.current = next
    this.options.file.saveLogged(next)
    this.changes.emit()
  }
}

/** The first send waits a full interval after the person could have switched usage data off. */
function armed(state: MetricsState, now: number): MetricsState {
  return { ...state, noticeArmed: true, lastSentAt: now }
}
