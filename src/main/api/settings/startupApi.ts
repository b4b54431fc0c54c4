/*
 * Passes questions and wishes about starting at sign-in on to env. Its state is read anew at each
 * call, and the switch is checked by flag before it is set.
 */
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { flag } from '../checks'

/** The start at sign-in. */
export function startupApi({ env }: Pick<ApiContext, 'env'>): ApiHandlers['startup'] {
  return {
    state: () => env.loginItemState,
    setEnabled: (isOn) => env.setLaunchAtLogin(flag(isOn)),
    managedByWindows: () => env.loginItemsManagedByWindows,
    openSettings: () => env.openLoginItemsSettings(),
  }
}
