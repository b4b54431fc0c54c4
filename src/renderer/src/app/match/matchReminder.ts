/*
 * Works out a match's reminder state from settings, follows and player status, and shapes it for
 * the reminder menu and the bell. A choice in the menu goes out over the bridge and comes back
 * with a later snapshot.
 */
import type { Event } from '../../../../core/model/Event'
import { MatchReminderState } from '../../../../core/ui/alerts/MatchReminderState'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import type { ReminderControlState } from '../../components/menus/ReminderButtons'
import type { ReminderMenuProps } from '../../components/menus/ReminderMenuItems'
import { api, send } from '../bridge'
import { appStateOf, effectiveOf, followsOf } from '../snapshot/rebuild'

/** How a match stands with its reminders, and the menu that changes it. */
export function reminderOf(snapshot: AppSnapshot, match: Event, now: number) {
  const { playerStatus } = appStateOf(snapshot.state)
  const follows = followsOf(snapshot.follows).active
  const state = MatchReminderState.make(match, effectiveOf(snapshot.settings), follows, playerStatus, now)
  const menu: ReminderMenuProps = {
    rule: state.rule,
    inherited: state.inherited,
    fromFollows: state.fromFollows,
    allowsInherit: true,
    isMuted: state.bell === 'muted',
    sounds: true,
    // Choosing to inherit gives no rule, and null tells the main process to drop the match's own
    // one.
    onSet: (rule) => send(api.reminders.setMatchReminder(match.id, rule ?? null)),
  }
  return { state, menu }
}

/**
 * A muted bell says "Muted" in place of the summary, which would otherwise describe reminders that
 * stay silent.
 */
export function reminderControlState({ bell, summary }: MatchReminderState): ReminderControlState {
  return { bell, summary: bell === 'muted' ? 'Muted' : summary }
}
