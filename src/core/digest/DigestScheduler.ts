import { ComposedAlert } from '../alerts/ComposedAlert'
import { compareTuples } from '../base/compareTuples'
import { sameValue, withoutUndefined } from '../base/values'
import type { Notifier } from '../desktop/Notifier'
import type { FollowsState } from '../follows/FollowsState'
import { FeatureUse } from '../metrics/FeatureUse'
import { DeliveredLog } from '../model/DeliveredLog'
import type { Event } from '../model/Event'
import { ReminderPlanner } from '../reminders/ReminderPlanner'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import type { AppSettings } from '../settings/AppSettings'
import { intlSystemTimeZone, settingsTimeZone } from '../settings/settingsTimeZone'
import { CatchUp } from '../shield/CatchUp'
import type { SnapshotState } from '../snapshot/SnapshotState'
import { DAY } from '../time/iso'
import { type Catalogue, DigestComposer, type DigestText } from './DigestComposer'
import { type DigestKind, DigestOccurrence } from './DigestOccurrence'

/** What a tick knows when it plans the digests. */
export interface DigestTick {
  /** The followed ones whose sport is not muted. */
  readonly matches: readonly Event[]
  readonly follows: FollowsState
  readonly settings: AppSettings
  readonly now: number
  readonly registry: RendererRegistry
  readonly catalogue: Catalogue
  readonly soundOf: (match: Event) => string | undefined
  /** When the service answered before this time; absent while it doesn't answer. */
  readonly lastAnswerAt?: number
}

interface Digest extends DigestOccurrence {
  kind: DigestKind
  content: Content
}

interface Content {
  title: string
  body: string
  sound?: string
}

const kinds: readonly DigestKind[] = ['week', 'overnight']

/** Keeps the next weekly plan and the next overnight results pending, with words that are true when they fire. */
export class DigestScheduler {
  /** Hears of every digest that was shown. */
  recordFeature?: (use: FeatureUse) => void
  /** What this run of the program last handed to the notifier, less what that missed, by identifier. */
  private readonly sent = new Map<string, Content>()

  constructor(private readonly deps: { readonly notifier: Notifier }) {}

  /** These requests came due and were never shown. Identifiers of others don't matter. */
  noteMissed(identifiers: readonly string[]): void {
    for (const identifier of identifiers) this.sent.delete(identifier)
  }

  /** Changes the snapshot in place. */
  sync(tick: DigestTick, state: SnapshotState): void {
    const { now } = tick
    this.fileShown(state, now)
    const wanted = kinds.flatMap((kind) => compose(kind, tick, state) ?? [])
    const late = wanted.filter(({ fireDate }) => fireDate <= now)
    for (const digest of late) {
      this.deps.notifier.deliver(alertOf(digest))
      this.recordFeature?.(FeatureUse.digestSent)
      this.file(state, digest.identifier, now)
    }
    this.schedule(
      wanted.filter((digest) => !late.includes(digest)),
      state,
    )
  }

  /** Those that came due. One that nobody was shown stays until it is given late, or its day is over. */
  private fileShown(state: SnapshotState, now: number): void {
    for (const [identifier, fireDate] of Object.entries(state.scheduledDigests)) {
      const isShown = this.sent.has(identifier) || DeliveredLog.contains(state.delivered, identifier)
      if (fireDate > now || !isShown) continue
      this.recordFeature?.(FeatureUse.digestSent)
      this.file(state, identifier, fireDate)
    }
  }

  private file(state: SnapshotState, identifier: string, shownAt: number): void {
    this.forget(state, identifier)
    DeliveredLog.insert(state.delivered, identifier)
    if (identifier.startsWith('digest:overnight:')) state.lastOvernightAt = shownAt
  }

  /** Digests take the places that reminders and rewards leave. */
  private schedule(wanted: readonly Digest[], state: SnapshotState): void {
    const { notifier } = this.deps
    const { scheduledDigests, scheduledReminders, scheduledRewards } = state
    const pending = [scheduledReminders, scheduledRewards].flatMap(Object.keys).length
    const taken = wanted
      .toSorted((a, b) => compareTuples([a.fireDate, a.identifier], [b.fireDate, b.identifier]))
      .slice(0, Math.max(0, ReminderPlanner.maxPending - pending))

    const removed = Object.keys(scheduledDigests)
      .filter((identifier) => !taken.some((digest) => digest.identifier === identifier))
      .sort()
    if (removed.length > 0) notifier.removePending(removed)
    for (const identifier of removed) this.forget(state, identifier)

    for (const digest of taken) {
      const { identifier, fireDate, content } = digest
      const isSent =
        scheduledDigests[identifier] === fireDate && sameValue(this.sent.get(identifier), content)
      if (isSent) continue
      this.sent.set(identifier, content)
      notifier.schedule(alertOf(digest), fireDate)
      scheduledDigests[identifier] = fireDate
    }
  }

  private forget({ scheduledDigests }: SnapshotState, identifier: string): void {
    delete scheduledDigests[identifier]
    this.sent.delete(identifier)
  }
}

/** The digest of the kind that is due next, if it has anything to tell. */
function compose(kind: DigestKind, tick: DigestTick, state: SnapshotState): Digest | undefined {
  const { matches, settings, now, soundOf, lastAnswerAt } = tick
  const timeZone = settingsTimeZone(settings, intlSystemTimeZone)
  const next = DigestOccurrence.next(kind, settings, now, timeZone, {
    wasShown: (identifier) => DeliveredLog.contains(state.delivered, identifier),
    // Without an answer since then, the results that it should have told were not even known.
    wasMissed: (identifier, fireDate, chance) =>
      lastAnswerAt !== undefined &&
      (lastAnswerAt < fireDate || (state.scheduledDigests[identifier] ?? Infinity) <= chance),
  })
  const text = next && textOf(kind, next, tick, state, timeZone)
  if (!text) return undefined
  const { title, body, firstEventId } = text
  const sound = soundOf(matches.find(({ id }) => id === firstEventId)!)
  return { kind, ...next, content: withoutUndefined({ title, body, sound }) }
}

function textOf(
  kind: DigestKind,
  { from, fireDate }: DigestOccurrence,
  { matches, follows, settings, registry, catalogue }: DigestTick,
  { lastOvernightAt = 0, lastLookedAt = 0, endsSeen, baseline, catchUpCopies }: SnapshotState,
  timeZone: string,
): DigestText | undefined {
  if (kind === 'week') {
    const known = CatchUp.events(baseline, catchUpCopies)
    return DigestComposer.weekly(matches, known, settings, follows, catalogue, registry, from, timeZone)
  }
  const since = Math.max(lastOvernightAt, lastLookedAt) || fireDate - DAY
  return DigestComposer.overnight(matches, since, settings, follows, registry, fireDate, endsSeen)
}

function alertOf({ kind, identifier, content }: Digest): ComposedAlert {
  return ComposedAlert.make({
    ...content,
    identifier,
    timeSensitive: false,
    category: 'DIGEST',
    digest: kind,
  })
}
