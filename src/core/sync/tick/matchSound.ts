import type { Event } from '../../model/Event'
import { ReminderRuleResolver } from '../../reminders/ReminderRuleResolver'
import type { AppSettings } from '../../settings/AppSettings'
import type { SyncDeps } from '../SyncEngineOptions'

/** How each match's notifications sound. Nothing stands for the system's own sound, which the away summary has. */
export function matchSound(
  { follows, reminders, snapshot }: Pick<SyncDeps, 'follows' | 'reminders' | 'snapshot'>,
  settings: AppSettings,
): (match: Event | undefined) => string | undefined {
  const policy = reminders.policy(settings)
  return (match) =>
    match && ReminderRuleResolver.sound(match, follows.active, policy, settings, snapshot.state.playerStatus)
}
