import type { App } from 'electron'
import type { LoginItemService, LoginStatus } from '../../../core/desktop/LoginItemService'

export type AutostartOutcome =
  { kind: 'applied' } | { kind: 'unavailable' } | { kind: 'failed'; message: string }

/** As Windows keeps it for the program. "switchedOff" is the person's doing, in Windows' own settings. */
type State = 'enabled' | 'switchedOff' | 'off'

/** The start starts in the tray. */
export const hiddenArgument = '--hidden'

/** The start at sign-in of an installed program on Windows. */
export class Autostart implements LoginItemService {
  private readonly isAvailable: boolean

  constructor(
    private readonly app: Pick<App, 'isPackaged' | 'getLoginItemSettings' | 'setLoginItemSettings'>,
    platform: string,
    private readonly openSettings: () => void = () => {},
  ) {
    this.isAvailable = app.isPackaged && platform === 'win32'
  }

  status(): LoginStatus {
    if (!this.isAvailable) return 'notFound'
    const statuses = { enabled: 'enabled', switchedOff: 'requiresApproval', off: 'notRegistered' } as const
    return statuses[this.readState()]
  }

  register(): void {
    this.write(true)
  }

  unregister(): void {
    this.write(false)
  }

  openLoginItemsSettings(): void {
    this.openSettings()
  }

  isEnabled(): boolean {
    return this.status() === 'enabled'
  }

  setEnabled(on: boolean): AutostartOutcome {
    if (!this.isAvailable) return { kind: 'unavailable' }
    try {
      this.write(on)
      return { kind: 'applied' }
    } catch (error) {
      return { kind: 'failed', message: error instanceof Error ? error.message : String(error) }
    }
  }

  private readState(): State {
    try {
      const { openAtLogin } = this.app.getLoginItemSettings({ args: [hiddenArgument] })
      if (!openAtLogin) return 'off'
      // The runtime looks for a path without quotes only up to its first space, also for the program's own.
      const path = `"${process.execPath}"`
      const { executableWillLaunchAtLogin } = this.app.getLoginItemSettings({ path })
      return executableWillLaunchAtLogin ? 'enabled' : 'switchedOff'
    } catch {
      return 'off'
    }
  }

  /** Takes back, too, what the person switched off in Windows. */
  private write(on: boolean): void {
    if (!this.isAvailable) throw new Error('Start with Windows is not available in a development run.')
    this.app.setLoginItemSettings({ openAtLogin: on, enabled: on, args: [hiddenArgument] })
  }
}
