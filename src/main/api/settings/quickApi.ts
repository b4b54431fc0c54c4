/*
 * Checks what a page sends for the quick switches and passes it to quickActions, or asks the sync
 * engine to refresh.
 */
import type { ApiHandlers, PauseLength } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { flag, refuse } from '../checks'
import { quickActions } from './quickActions'

const pauses: readonly PauseLength[] = ['hour', 'tomorrow', 'off']

/** The quick switches, and a sync at once. */
export function quickApi({ env }: Pick<ApiContext, 'env'>): ApiHandlers['quick'] {
  const actions = quickActions(env)
  return {
    // Comparing with the offered lengths turns an unknown value into a PauseLength; 'day' matches
    // none and is refused.
    pauseAlerts: (length) =>
      actions.pauseAlerts(
        pauses.find((offered) => offered === length) ?? refuse('a pause it does not offer'),
      ),
    setScoresHidden: (isHidden) => actions.setScoresHidden(flag(isHidden)),
    setScoreBarEnabled: (isOn) => actions.setScoreBarEnabled(flag(isOn)),
    refreshNow: () => env.syncEngine.refreshNow(),
  }
}
