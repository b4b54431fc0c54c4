import { AlertComposer } from '../alerts/AlertComposer'
import type { ComposedAlert } from '../alerts/ComposedAlert'
import { compareTuples } from '../base/compareTuples'
import { lookUp } from '../base/lookUp'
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

/** The notifications that ring beside the panel, for the nearest alarms. */
export class AlarmBackups {
  /** By match, when the backup fires that this run scheduled. */
  private scheduled?: Map<string, number>

  constructor(private readonly notifier: Pick<Notifier, 'schedule' | 'removePending' | 'removeDelivered'>) {}

  sync({ armed, fireDates, storedIds, now, alertOf }: Pass): void {
    this.scheduled ??= new Map(storedIds.map((id) => [id, Number.POSITIVE_INFINITY]))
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
      (id) => !wanted.has(id) && (isOver(id) || scheduled.get(id)! > now),
    )
    for (const id of gone) scheduled.delete(id)
    if (gone.length > 0) notifier.removePending(gone.sort().map(AlertComposer.alarmIdentifier))

    for (const [id, fireDate] of wanted) {
      const known = scheduled.get(id)
      if (known !== undefined && Math.abs(known - fireDate) <= retimeThreshold * SECOND) continue
      notifier.schedule(alertOf(id), fireDate)
      scheduled.set(id, fireDate)
    }
  }

  /** The alarms were answered or turned off. */
  remove(eventIds: readonly string[]): void {
    const identifiers = eventIds.map(AlertComposer.alarmIdentifier)
    this.notifier.removePending(identifiers)
    this.notifier.removeDelivered(identifiers)
    for (const id of eventIds) this.scheduled?.delete(id)
  }
}
