import type { CoreObjects } from './CoreObjects'

type Planners = Pick<CoreObjects, 'notifier' | 'snapshotStore' | 'reminders' | 'syncEngine' | 'now'>

/**
 * The notifier holds what it is to show in memory only, so after a restart it lacks what the snapshot lists as pending.
 * The planners trust the snapshot, and have to be told to send everything again.
 */
export async function restorePending(planners: Planners): Promise<void> {
  const { notifier, snapshotStore, reminders, syncEngine, now } = planners
  const held = new Set(await notifier.pendingIdentifiers().catch(() => []))
  const at = now()
  const isAnyLost = (requests: Readonly<Record<string, { readonly fireDate: number }>>) =>
    Object.entries(requests).some(([identifier, { fireDate }]) => fireDate > at && !held.has(identifier))
  const { scheduledReminders, scheduledRewards } = snapshotStore.state
  if (isAnyLost(scheduledReminders)) reminders.resendOnNextSync()
  if (isAnyLost(scheduledRewards)) syncEngine.resendRewardsOnNextSync()
}
