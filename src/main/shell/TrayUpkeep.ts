import type { BaseWindow } from 'electron'
import type { AppEnvironment } from '../environment/AppEnvironment'
import type { Taskbar } from '../system/Taskbar'
import type { TallyfinTray } from '../tray/TallyfinTray'
import { type TraySource, trayStatus } from '../tray/trayStatus'

interface Parts {
  readonly environment: TraySource & Pick<AppEnvironment, 'onChange' | 'now'>
  readonly tray: Pick<TallyfinTray, 'setLive' | 'setTooltip' | 'refreshMenu'>
  readonly taskbar: Pick<Taskbar, 'setLive'>
  /** The window whose button on the taskbar has the badge. */
  readonly window: () => BaseWindow | undefined
}

/** Keeps the tray and the taskbar up to date. A burst of changes is one refresh. */
export class TrayUpkeep {
  /** In milliseconds after the first change. */
  static readonly delay = 100

  private readonly unsubscribe: () => void
  private waiting: NodeJS.Timeout | undefined
  private isStopped = false

  constructor(private readonly parts: Parts) {
    this.unsubscribe = parts.environment.onChange(() => {
      this.waiting ??= setTimeout(() => {
        this.waiting = undefined
        this.refresh()
      }, TrayUpkeep.delay)
    })
  }

  refresh(): void {
    if (this.isStopped) return
    const { environment, tray, taskbar, window } = this.parts
    const { live, tooltip, badgeDescription } = trayStatus(environment, environment.now())
    tray.setLive(live)
    tray.setTooltip(tooltip)
    tray.refreshMenu()
    taskbar.setLive(window(), live, badgeDescription)
  }

  stop(): void {
    this.isStopped = true
    this.unsubscribe()
    clearTimeout(this.waiting)
  }
}
