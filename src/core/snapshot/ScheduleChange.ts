import { isoWholeSeconds } from '../happenings/AlertCandidate'
import { DeliveredLog } from '../model/DeliveredLog'

/** A change of a match's schedule that the person hears of. `from` is always the start they were last told. */
export type ScheduleChange =
  | { kind: 'moved'; eventId: string; from: number; to: number }
  | { kind: 'postponed'; eventId: string; from: number }
  | { kind: 'cancelled'; eventId: string }
  | { kind: 'restored'; eventId: string; to: number }
  | { kind: 'sidesDecided'; eventId: string; start: number }

export const ScheduleChange = {
  /** Names the notification, and the change itself in the delivered log. */
  identifier(change: ScheduleChange): string {
    const { eventId } = change
    switch (change.kind) {
      case 'moved':
        return `moved:${eventId}:${isoWholeSeconds(change.to)}`
      case 'postponed':
        return `postponed:${eventId}:${isoWholeSeconds(change.from)}`
      case 'cancelled':
        return `cancelled:${eventId}`
      case 'restored':
        return `backon:${eventId}:${isoWholeSeconds(change.to)}`
      case 'sidesDecided':
        return `sides:${eventId}`
    }
  },

  /** Files the change as told. */
  file(change: ScheduleChange, delivered: DeliveredLog): void {
    if (change.kind !== 'sidesDecided') ScheduleChange.forget(change.eventId, delivered)
    DeliveredLog.insert(delivered, ScheduleChange.identifier(change))
  },

  /** What was told of the match's schedule no longer holds, and may come again. */
  forget(eventId: string, delivered: DeliveredLog): void {
    const earlier = ['moved', 'postponed', 'cancelled', 'backon'].map((name) => `${name}:${eventId}`)
    DeliveredLog.removeAll(delivered, (told) =>
      earlier.some((name) => told === name || told.startsWith(`${name}:`)),
    )
  },

  eventId: (change: ScheduleChange): string => change.eventId,
  isSidesDecided: (change: ScheduleChange): boolean => change.kind === 'sidesDecided',
}
