import { AlertComposer } from '../alerts/AlertComposer'
import type { ComposedAlert } from '../alerts/ComposedAlert'
import { compareTuples } from '../base/compareTuples'
import { lookUp } from '../base/lookUp'
import { sameValue } from '../base/values'
import type { Notifier } from '../desktop/Notifier'
import type { ArmedAlarm } from '../settings/ArmedAlarm'
import { SECOND } from '../time/iso'

/** With the sixty reminders that may be pending, the system's limit of 64 holds. */
const maxBackups = 4

/** Seconds by which an alarm may move without its backup. */
const retimeThreshold = 60

interface Pass {
  armed: Readonly<Record<string, ArmedAlarm>>
  /** When each alarm that is still to ring does so. */
  fireDates: Readonly<Record<string, number>>
  /** The alarms whose backups an earlier run of the program may have left. */
  storedIds: readonly string[]
  now: number
  alertOf: (eventId: string) => ComposedAlert
}

interface Backup {
  fireDate: number
  /** Unknown of those that an earlier run left. */
  alert?: ComposedAlert
}

/** The notifications that ring beside the panel, for the nearest alarms. */
export class AlarmBackups {
  /** By match, as this run last scheduled them. */
  private scheduled?: Map<string, Backup>

  constructor(private readonly notifier: Pick<Notifier, 'schedule' | 'removePending' | 'removeDelivered'>) {}

  syncBackups({ armed, fireDates, storedIds, now, alertOf }: Pass): void {
    this.scheduled ??= new Map(storedIds.map((id) => [id, { fireDate: Number.POSITIVE_INFINITY }]))
    const { notifier, scheduled } = this
    const wanted = new Map(
      Object.entries(fireDates)
        .filter(([id]) => armed[id]!.snoozedUntil === undefined)
        .sort(([idA, a], [idB, b]) => compareTuples([a, idA], [b, idB]))
        .slice(0, maxBackups),
    )
    // The system may still deliver one whose time has passed, as on a wake: it stays until the alarm is answered.
    const isOver = (id: string) => lookUp(armed, id)?.dismissedAt !== undefined || !Object.hasOwn(armed, id)
    const gone = [...scheduled.keys()].filter(
      (id) => !wanted.has(id) && (isOver(id) || scheduled.get(id)!.fireDate > now),
    )
    for (const id of gone) scheduled.delete(id)
    if (gone.length > 0) notifier.removePending(gone.sort().map(AlertComposer.alarmIdentifier))

    for (const [id, fireDate] of wanted) {
      const known = scheduled.get(id)
      const alert = alertOf(id)
      const isInTime = known && Math.abs(known.fireDate - fireDate) <= retimeThreshold * SECOND
      if (isInTime && sameValue(known.alert, alert)) continue
      notifier.schedule(alert, fireDate)
      scheduled.set(id, { fireDate, alert })
    }
  }

  /** The alarms were answered or turned off. */
  removeBackups(eventIds: readonly string[]): void {
    const identifiers = eventIds.map(AlertComposer.alarmIdentifier)
    this.notifier.removePending(identifiers)
    this.notifier.removeDelivered(identifiers)
    for (const id of eventIds) this.scheduled?.delete(id)
  }
}
