import { lookUp } from '../base/lookUp'
import { DeliveredLog } from '../model/DeliveredLog'
import { ReminderKey } from './ReminderKey'
import type { SnapshotState } from './SnapshotState'

/** Whether a scheduler asked for this notification and has yet to learn what became of it. */
export function isScheduled(state: SnapshotState, identifier: string): boolean {
  const { scheduledReminders, scheduledRewards, scheduledDigests } = state
  return [scheduledReminders, scheduledRewards, scheduledDigests].some((each) =>
    Object.hasOwn(each, identifier),
  )
}

/**
 * Files a scheduled notification as told while it is shown, since the program may end before its next tick. That
 * tick takes it off the schedulers' lists. Changes the state in place.
 */
export function fileShown(state: SnapshotState, identifier: string): void {
  if (!isScheduled(state, identifier)) return
  DeliveredLog.insert(state.delivered, identifier)
  for (const key of lookUp(state.scheduledReminders, identifier)?.members ?? []) {
    DeliveredLog.insert(state.delivered, ReminderKey.identifier(key))
  }
}
