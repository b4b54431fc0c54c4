import { BrowserWindow, screen } from 'electron'
import type {
  AlarmPanelActions,
  AlarmPanelModel,
  AlarmPanelPresenting,
} from '../../core/alarm/AlarmPanelModel'
import type { AlarmView } from '../../shared/AlarmView'
import { Channel } from '../../shared/channels'
import type { AlarmAction } from '../../shared/RemoteApi'
import type { SystemInfo } from '../../shared/SystemInfo'
import { alarmViewOf } from './alarmViewOf'
import { discardWindow, loadView, securePreferences, sendToPage } from './pages'
import { placeWindow } from './placeWindow'
import { Renewal } from './Renewal'
import { centredIn, type Rectangle, workAreaOfFirst } from './rectangles'

export const alarmWindowSize = { width: 360, height: 200 }

interface Options {
  /** The main window, whose display the alarm comes to. */
  anchor: () => Pick<BrowserWindow, 'getBounds'> | undefined
  system: () => Pick<SystemInfo, 'theme'>
  icon: string
  log: (line: string) => void
}

/** The window of a ringing alarm, over everything else until the person answers it. */
export class AlarmWindow implements AlarmPanelPresenting {
  private current: BrowserWindow | undefined
  private ringing: { view: AlarmView; actions: AlarmPanelActions } | undefined
  private isLoaded = false
  private isQuitting = false
  private readonly renewal = new Renewal(() => {
    if (this.ringing && !this.window) this.bringForward()
  })

  constructor(private readonly options: Options) {}

  get isShowing(): boolean {
    return this.ringing !== undefined
  }

  currentView(): AlarmView | undefined {
    return this.ringing?.view
  }

  show(model: AlarmPanelModel, actions: AlarmPanelActions): void {
    if (this.isQuitting) return
    const view = alarmViewOf(model)
    this.ringing = { view, actions }
    if (this.isLoaded) sendToPage(this.window, Channel.alarmShow, view)
    this.bringForward()
  }

  /** The alarm has ended. */
  hide(): void {
    const { window } = this
    this.ringing = undefined
    this.forget()
    discardWindow(window)
  }

  /** A button of the page was pressed. What it does ends the alarm too. */
  perform(action: AlarmAction): void {
    const { actions } = this.ringing ?? {}
    if (action === 'snooze') actions?.onSnooze()
    else if (action === 'dismiss') actions?.onDismiss()
    else if (action === 'watch') actions?.onWatch()
    else actions?.onOpenInTallyfin()
  }

  /** The program quits. */
  destroy(): void {
    this.isQuitting = true
    this.renewal.cancel()
    this.window?.destroy()
  }

  private get window(): BrowserWindow | undefined {
    return this.current?.isDestroyed() ? undefined : this.current
  }

  private forget(): void {
    this.current = undefined
    this.isLoaded = false
  }

  private bringForward(): void {
    const window = this.window ?? this.create()
    if (!window.isVisible()) {
      placeWindow(window, this.place())
      window.setAlwaysOnTop(true, 'screen-saver')
      window.show()
    }
    window.moveTop()
    window.focus()
  }

  private create(): BrowserWindow {
    const { system, icon, log } = this.options
    const window = new BrowserWindow({
      ...this.place(),
      show: false,
      frame: false,
      resizable: false,
      movable: true,
      minimizable: false,
      maximizable: false,
      fullscreenable: false,
      skipTaskbar: true,
      alwaysOnTop: true,
      icon,
      title: 'Tallyfin alarm',
      // It is shown before its page has painted.
      backgroundColor: system().theme === 'dark' ? '#272727' : '#f9f9f9',
      webPreferences: securePreferences(),
    })
    this.current = window
    this.isLoaded = false
    window.webContents.on('did-finish-load', () => {
      if (this.current === window) this.isLoaded = true
    })
    window.on('page-title-updated', (event) => event.preventDefault())
    window.on('close', (event) => {
      if (this.isQuitting || !this.ringing) return
      // An alarm that went on ringing without a window could not be ended.
      event.preventDefault()
      this.perform('dismiss')
    })
    window.on('closed', () => {
      if (this.current !== window) return
      this.forget()
      // Its page was lost, and the alarm rings on.
      if (!this.isQuitting) this.renewal.ask()
    })
    loadView(window, 'alarm').catch((error) => {
      // Closing a window ends its load.
      if (!window.isDestroyed()) log(`The alarm's page could not be loaded: ${error}`)
    })
    return window
  }

  /** The middle of the display that the person looks at. */
  private place(): Rectangle {
    const pointer = { ...screen.getCursorScreenPoint(), width: 1, height: 1 }
    const targets = [this.options.anchor()?.getBounds(), pointer]
    const area = workAreaOfFirst(targets, screen.getAllDisplays()) ?? screen.getPrimaryDisplay().workArea
    return centredIn(area, alarmWindowSize)
  }
}
