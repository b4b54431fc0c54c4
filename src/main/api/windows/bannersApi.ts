/*
 * Answers the buttons of the lines over the main page, mostly by handing them to the services in
 * env.
 */
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { refuse } from '../checks'

/** The lines over the main window's page. */
export function bannersApi({ env }: Pick<ApiContext, 'env'>): ApiHandlers['banners'] {
  const { matchNight, health, state, settingsStore, coordinator } = env
  return {
    stopMatchNight: () => matchNight.stop(),
    moveMatchNight: () => matchNight.move(),
    keepMatchNight: () => matchNight.keep(),

    async fixHealth(fix) {
      // Gathered at the time of the call, so a fix that has gone since the page drew it is refused
      // before health.fix runs.
      const offered = health.issues.flatMap(({ fixes }) => fixes)
      await health.fix(offered.find((known) => known === fix) ?? refuse('a fix it does not offer now'))
    },

    dismissNotice() {
      const { notice } = state
      if (!notice) return
      // The message is kept rather than a mere flag, so a notice with other words can be told from
      // this one.
      settingsStore.settings = { ...settingsStore.settings, dismissedNotice: notice.message }
    },
    dismissSummary: () => coordinator.dismissSummary(),
  }
}
