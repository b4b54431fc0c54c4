/*
 * Pins and unpins matches by id in the settings. The edit is made on a copy, and the copy is then
 * assigned to the store whole.
 */
import { AppSettings } from '../../../core/settings/AppSettings'
import { keepCopy } from '../../../core/snapshot/keepCopy'
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { id } from '../checks'
import { knownEvent } from '../loaded'

/** The matches that the person keeps in view. */
export function pinsApi({ env }: Pick<ApiContext, 'env'>): ApiHandlers['pins'] {
  const change = (edit: (settings: AppSettings) => void) => {
    // The copy is shallow: an edit that changed a nested list in place would reach the current
    // settings as well.
    const settings = { ...env.settingsStore.settings }
    edit(settings)
    env.settingsStore.settings = settings
  }
  return {
    pin(value) {
      const eventId = id(value)
      const match = knownEvent(env.state, eventId)
      // An id that is not held is pinned all the same, just without a kept copy.
      if (match) keepCopy(env.snapshotStore, match)
      change((settings) => AppSettings.pin(settings, eventId, AppSettings.maxPins))
    },
    unpin(value) {
      const eventId = id(value)
      change((settings) => AppSettings.unpin(settings, eventId))
    },
  }
}
