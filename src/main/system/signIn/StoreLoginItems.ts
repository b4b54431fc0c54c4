import type { LoginItemService, LoginStatus } from '../../../core/desktop/LoginItemService'
import { SystemSettingsURLs } from '../../../shared/SystemSettingsURLs'

/** The Store package's manifest starts the program; the person's choice in Windows can't be seen or changed here. */
export class StoreLoginItems implements LoginItemService {
  readonly managedByWindows = true

  constructor(private readonly openExternal: (link: string) => void) {}

  status(): LoginStatus {
    return 'enabled'
  }

  register(): void {}

  unregister(): void {}

  openLoginItemsSettings(): void {
    this.openExternal(SystemSettingsURLs.startupApps)
  }
}
