import { ComposedAlert } from '../alerts/ComposedAlert'
import { compareTuples } from '../base/compareTuples'
import { sameValue, withoutUndefined } from '../base/values'
import type { Notifier } from '../desktop/Notifier'
import type { FollowsState } from '../follows/FollowsState'
import { FeatureUse } from '../metrics/FeatureUse'
import type { Event } from '../model/Event'
import { QuietHoursShift } from '../reminders/QuietHoursShift'
import { ReminderPlanner } from '../reminders/ReminderPlanner'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import type { AppSettings } from '../settings/AppSettings'
import { intlSystemTimeZone, settingsTimeZone } from '../settings/settingsTimeZone'
import { DeliveredLog } from '../snapshot/DeliveredLog'
import type { SnapshotState } from '../snapshot/SnapshotState'
import { DAY } from '../time/iso'
import { LocalDay } from '../time/LocalDay'
import { calendarOf } from '../time/ZoneCalendar'
import { type Catalogue, DigestComposer, type DigestText } from './DigestComposer'

type DigestKind = 'week' | 'overnight'

/** One day's digest. */
interface Occurrence {
  identifier: string
  /** The time that the person chose. */
  nominal: number
  /** The same, or the end of the quiet hours that it falls in. */
  fireDate: number
}

interface Content {
  title: string
  body: string
  sound?: string
}

/** Keeps the next weekly plan and the next overnight results pending, with words that are true when they fire. */
export class DigestScheduler {
  /** Hears of every digest that was shown. */
  recordFeature?: (use: FeatureUse) => void
  /** What this run of the program last sent, by identifier. */
  private readonly sent = new Map<string, Content>()
  private readonly missed = new Set<string>()

  constructor(private readonly deps: { readonly notifier: Notifier }) {}

  /** These requests came due and were never shown. Identifiers of others don't matter. */
  noteMissed(identifiers: readonly string[]): void {
    for (const identifier of identifiers) this.missed.add(identifier)
  }

  /** Changes the snapshot in place. `matches` are the followed ones whose sport is not muted. */
  sync(
    matches: readonly Event[],
    follows: FollowsState,
    settings: AppSettings,
    now: number,
    registry: RendererRegistry,
    catalogue: Catalogue,
    soundOf: (match: Event) => string | undefined,
    state: SnapshotState,
  ): void {
    const { notifier } = this.deps
    const { scheduledDigests } = state
    this.recordFired(state, now)
    const timeZone = settingsTimeZone(settings, intlSystemTimeZone)
    const textOf = (kind: DigestKind, { nominal, fireDate }: Occurrence): DigestText | undefined => {
      if (kind === 'week') {
        const { pinnedEventIds } = settings
        return DigestComposer.weekly(matches, follows, pinnedEventIds, catalogue, registry, nominal, timeZone)
      }
      const since = Math.max(state.lastOvernightAt ?? 0, state.lastLookedAt ?? 0) || fireDate - DAY
      return DigestComposer.overnight(matches, since, settings, follows, registry, fireDate)
    }
    const wanted = (['week', 'overnight'] as const).flatMap((kind) => {
      const next = nextOccurrence(kind, settings, now, state.delivered, timeZone)
      const text = next && textOf(kind, next)
      if (!text) return []
      const { title, body, firstEventId } = text
      const sound = soundOf(matches.find(({ id }) => id === firstEventId)!)
      return [{ kind, ...next, content: withoutUndefined({ title, body, sound }) }]
    })

    const pending = [state.scheduledReminders, state.scheduledRewards].flatMap(Object.keys).length
    const taken = wanted
      .sort((a, b) => compareTuples([a.fireDate, a.identifier], [b.fireDate, b.identifier]))
      .slice(0, Math.max(0, ReminderPlanner.maxPending - pending))

    const removed = Object.keys(scheduledDigests)
      .filter((identifier) => !taken.some((digest) => digest.identifier === identifier))
      .sort()
    if (removed.length > 0) notifier.removePending(removed)
    for (const identifier of removed) this.forget(state, identifier)

    for (const { kind, identifier, fireDate, content } of taken) {
      const isSent =
        scheduledDigests[identifier] === fireDate && sameValue(this.sent.get(identifier), content)
      if (isSent) continue
      notifier.schedule(
        ComposedAlert.make({
          ...content,
          identifier,
          timeSensitive: false,
          category: 'DIGEST',
          digest: kind,
        }),
        fireDate,
      )
      scheduledDigests[identifier] = fireDate
      this.sent.set(identifier, content)
    }
  }

  /** Results that a missed digest would have told stay news for the next one. */
  private recordFired(state: SnapshotState, now: number): void {
    for (const [identifier, fireDate] of Object.entries(state.scheduledDigests)) {
      const isMissed = this.missed.has(identifier)
      if (!isMissed && fireDate > now) continue
      this.forget(state, identifier)
      if (isMissed) continue
      DeliveredLog.insert(state.delivered, identifier)
      this.recordFeature?.(FeatureUse.digestSent)
      if (identifier.startsWith('digest:overnight:')) state.lastOvernightAt = fireDate
    }
    this.missed.clear()
  }

  private forget({ scheduledDigests }: SnapshotState, identifier: string): void {
    delete scheduledDigests[identifier]
    this.sent.delete(identifier)
  }
}

function nextOccurrence(
  kind: DigestKind,
  { digests, quietHours }: AppSettings,
  now: number,
  delivered: DeliveredLog,
  timeZone: string,
): Occurrence | undefined {
  if (!(kind === 'week' ? digests.weeklyEnabled : digests.overnightEnabled)) return undefined
  // From one period back: quiet hours may still hold a digest whose chosen time has passed.
  let nominal = LocalDay.addDays(now, kind === 'week' ? -7 : -1, timeZone)
  for (let tries = 0; tries < 3; tries++) {
    nominal =
      kind === 'week'
        ? DigestComposer.nextFireDate(digests.weeklyDay, digests.weeklyMinute, nominal, timeZone)
        : DigestComposer.nextDaily(digests.overnightMinute, nominal, timeZone)
    const fireDate = QuietHoursShift.end(quietHours, nominal, timeZone)
    const identifier = digestIdentifier(kind, nominal, timeZone)
    if (fireDate > now && !DeliveredLog.contains(delivered, identifier)) {
      return { identifier, nominal, fireDate }
    }
  }
  return undefined
}

/** "digest:week:2026-10-19" */
function digestIdentifier(kind: DigestKind, nominal: number, timeZone: string): string {
  const { year, month, day } = calendarOf(timeZone).parts(nominal)
  const padded = (value: number, length: number) => String(value).padStart(length, '0')
  return `digest:${kind}:${padded(year, 4)}-${padded(month, 2)}-${padded(day, 2)}`
}
