import { compareTuples } from '../base/compareTuples'
import type { MomentKey } from '../moments/MomentKey'
import { MomentPriority } from '../moments/MomentPriority'
import type { SceneMode } from './MomentPolicy'
import { type AcceptedMoment, PresentationEntry } from './PresentationEntry'

export interface QueueConfig {
  /** Seconds of waiting scenes above which the next one is cut short. */
  compactThreshold: number
  /** How many may wait, and for how many seconds if all were cut short. */
  maxPending: number
  maxProjectedCompact: number
  /** The person's choice whether a crowd cuts scenes short at all. */
  compactUnderLoad: boolean
  compactEstimate: number
}

/** The scenes that were let go because far too many waited. */
export interface OverloadSummary {
  readonly count: number
  readonly eventIds: readonly string[]
  readonly since: number
}

export interface EnqueueResult {
  /** What joined the queue and still waits. */
  readonly added: readonly PresentationEntry[]
  /** The ids of waiting entries that a new moment made wrong. */
  readonly cancelled: readonly string[]
  /** A correction of the scene that plays now. It doesn't wait. */
  readonly interrupt?: PresentationEntry
}

/** Seconds of an entry's scene. */
export type EntryDuration = (entry: PresentationEntry, mode: SceneMode) => number
export type IsEnabled = (key: MomentKey) => boolean

/** The scenes that wait for the score bar, and which of them comes next. */
export class PresentationQueue {
  /** How many matches the rotation remembers. */
  static readonly servedCapacity = 256

  readonly config: QueueConfig
  /** In order of arrival. */
  private items: PresentationEntry[] = []
  private letGo?: OverloadSummary
  /** When each match was last served, the longest ago first. */
  private readonly served = new Map<string, number>()
  private dequeueCount = 0

  constructor(config: Partial<QueueConfig> = {}) {
    this.config = {
      compactThreshold: 6,
      maxPending: 200,
      maxProjectedCompact: 30,
      compactUnderLoad: true,
      compactEstimate: 0.8,
      ...config,
    }
  }

  get pending(): readonly PresentationEntry[] {
    return this.items
  }

  get overload(): OverloadSummary | undefined {
    return this.letGo
  }

  clearOverload(): void {
    this.letGo = undefined
  }

  // --- arrivals ---

  /** Moments without a reason never join, but what they correct is wrong all the same. */
  enqueue(
    accepted: readonly AcceptedMoment[],
    activeMomentIds: readonly string[],
    isEnabled: IsEnabled,
    now: number,
  ): EnqueueResult {
    const joined: PresentationEntry[] = []
    const cancelled: string[] = []
    let interrupt: PresentationEntry | undefined

    const takeBack = (entry: PresentationEntry): boolean => {
      const { isCorrection, supersedesMomentIds } = entry
      if (isCorrection && !interrupt && share(supersedesMomentIds, activeMomentIds)) {
        interrupt = entry
        return false
      }
      cancelled.push(...this.cancelMoments(supersedesMomentIds))
      return true
    }

    const entries = accepted.map(({ moment, reasons }) => PresentationEntry.make(moment, reasons))
    const wanted = entries.filter(({ reasons }) => reasons.size > 0)
    for (const entry of PresentationQueue.fold(wanted, isEnabled)) {
      if (!takeBack(entry)) continue
      this.items.push(entry)
      joined.push(entry)
    }
    for (const entry of entries) {
      if (entry.reasons.size === 0 && (entry.isCorrection || entry.isDetailUpdate)) takeBack(entry)
    }
    this.applyOverloadBounds(now)
    return { added: joined.filter((entry) => this.items.includes(entry)), cancelled, interrupt }
  }

  /** A series that ended with a map is one scene, told at the map's place. */
  static fold(entries: readonly PresentationEntry[], isEnabled: IsEnabled): PresentationEntry[] {
    const folded = [...entries]
    for (const series of entries) {
      if (series.key.kind !== 'series_result') continue
      const mapAt = folded.findLastIndex(
        ({ key, eventId }) => key.kind === 'map_result' && eventId === series.eventId,
      )
      const map = folded[mapAt]
      if (!map) continue
      const seriesAt = folded.indexOf(series)
      if (isEnabled(series.key)) folded[mapAt] = PresentationQueue.folded(map, series)
      folded.splice(seriesAt, 1)
    }
    return folded
  }

  static folded(map: PresentationEntry, series: PresentationEntry): PresentationEntry {
    const both = (name: 'momentIds' | 'involvedPlayerIds' | 'supersedesMomentIds') => [
      ...new Set([...map[name], ...series[name]]),
    ]
    const detailText = series.context.detailText ?? map.context.detailText
    return {
      ...series,
      momentIds: both('momentIds'),
      involvedPlayerIds: both('involvedPlayerIds'),
      supersedesMomentIds: both('supersedesMomentIds'),
      reasons: new Set([...series.reasons, ...map.reasons]),
      context: detailText === undefined ? series.context : { ...series.context, detailText },
    }
  }

  // --- what comes next ---

  /** Takes out the entry to play. Of each match only the earliest can be next: a match is told in order. */
  next(
    onlyEventId: string | undefined,
    duration: EntryDuration,
  ): { entry: PresentationEntry; mode: SceneMode } | undefined {
    const allowed = this.items.filter((entry) => PresentationQueue.allows(entry, onlyEventId))
    const earliest = new Map<string, PresentationEntry>()
    for (const entry of allowed) if (!earliest.has(entry.eventId)) earliest.set(entry.eventId, entry)
    const [first, ...others] = earliest.values()
    if (!first) return undefined
    const entry = others.reduce((best, other) => (this.ranksBefore(other, best) ? other : best), first)

    const isCrowded = PresentationQueue.projectedWait(allowed, duration) > this.config.compactThreshold
    const mode = this.config.compactUnderLoad && isCrowded ? 'compact' : usualMode(entry)
    this.items = this.items.filter((other) => other !== entry)
    this.recordDequeue(entry.eventId)
    return { entry, mode }
  }

  /** While the pointer holds a match on the bar, only that match's scenes may play. */
  static allows({ eventId }: PresentationEntry, onlyEventId: string | undefined): boolean {
    return onlyEventId === undefined || eventId === onlyEventId
  }

  /** Seconds that the entries would take if none were cut short for the crowd. */
  static projectedWait(entries: readonly PresentationEntry[], duration: EntryDuration): number {
    return entries.reduce((sum, entry) => sum + duration(entry, usualMode(entry)), 0)
  }

  /** Corrections, then what matters more, then the match that has waited longest for its turn. */
  private ranksBefore(a: PresentationEntry, b: PresentationEntry): boolean {
    const order = ({ isCorrection, priority, eventId, createdAt }: PresentationEntry) => [
      isCorrection ? 0 : 1,
      -MomentPriority.rank(priority),
      this.served.get(eventId) ?? 0,
      createdAt,
    ]
    return compareTuples(order(a), order(b)) < 0
  }

  private recordDequeue(eventId: string): void {
    this.dequeueCount += 1
    this.served.delete(eventId)
    this.served.set(eventId, this.dequeueCount)
    const [longestAgo] = this.served.keys()
    if (this.served.size > PresentationQueue.servedCapacity) this.served.delete(longestAgo!)
  }

  // --- changes while they wait ---

  /** Puts each entry's changed copy in its place. */
  update(change: (entry: PresentationEntry) => PresentationEntry): void {
    this.items = this.items.map(change)
  }

  /** Removes what stands for any of the moments, and names it. */
  cancelMoments(momentIds: readonly string[]): string[] {
    const cancelled = this.items.filter((entry) => share(entry.momentIds, momentIds))
    if (cancelled.length > 0) this.items = this.items.filter((entry) => !cancelled.includes(entry))
    return cancelled.map(({ id }) => id)
  }

  private applyOverloadBounds(now: number): void {
    const { maxPending, compactEstimate, maxProjectedCompact } = this.config
    while (this.items.length > maxPending || this.items.length * compactEstimate > maxProjectedCompact) {
      const moved = this.oldestMovable('routine') ?? this.oldestMovable('important')
      if (!moved) return
      this.items = this.items.filter((entry) => entry !== moved)
      const { count, eventIds, since } = this.letGo ?? { count: 0, eventIds: [], since: now }
      this.letGo = { count: count + 1, eventIds: [...new Set([...eventIds, moved.eventId])], since }
    }
  }

  private oldestMovable(priority: MomentPriority): PresentationEntry | undefined {
    return this.items
      .filter((entry) => entry.priority === priority && !entry.isCorrection)
      .reduce<PresentationEntry | undefined>(
        (oldest, entry) => (oldest && oldest.createdAt <= entry.createdAt ? oldest : entry),
        undefined,
      )
  }
}

/** Without a crowd, only what adds a detail is short. */
function usualMode({ isDetailUpdate }: PresentationEntry): SceneMode {
  return isDetailUpdate ? 'compact' : 'full'
}

function share(a: readonly string[], b: readonly string[]): boolean {
  return a.some((id) => b.includes(id))
}
