/*
 * Lets the alarm window read what it shows and report its buttons. An action reaches the shell
 * only if it is on the fixed list; otherwise the refusal comes first.
 */
import type { AlarmAction, ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { refuse } from '../checks'

const actions: readonly AlarmAction[] = ['snooze', 'dismiss', 'watch', 'openInTallyfin']

/** The alarm window: what it shows, and its buttons. */
export function alarmApi({ shell }: Pick<ApiContext, 'shell'>): ApiHandlers['alarm'] {
  return {
    current: () => shell.alarmView(),
    act: (action) =>
      shell.alarmAct(isAlarmAction(action) ? action : refuse('an alarm action it does not offer')),
  }
}

/**
 * Strict comparison lets a value of any type be asked about: 'stop' or nothing at all gives false.
 */
export function isAlarmAction(value: unknown): value is AlarmAction {
  return actions.some((action) => action === value)
}
