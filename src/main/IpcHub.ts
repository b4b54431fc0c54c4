import { BrowserWindow, type IpcMainInvokeEvent, ipcMain, type WebContents } from 'electron'
import { describe } from '../core/sync/failures'
import type { AppSnapshot, SnapshotChange } from '../shared/AppSnapshot'
import { type Answer, Channel } from '../shared/channels'
import type { SystemInfo } from '../shared/SystemInfo'
import { type DetailsNeeded, sent } from '../shared/sentSnapshot'
import { type ApiAreas, invokeApi } from './api/dispatch'
import { loggable } from './log'
import { isAppPage } from './security/pageRules'
import { sendToPage, windowOf } from './windows/pages'

interface Options {
  api: ApiAreas
  /** The application page's address, without a query. */
  appPage: () => string
  system: () => SystemInfo
  snapshot: (details: DetailsNeeded) => AppSnapshot
  /** Pages that count as the program's own although no window holds them as its own page. */
  ownViews?: () => readonly WebContents[]
  /** In place of the test whether a window holds the page. */
  isOwnWindow?: (page: WebContents) => boolean
  log?: (message: string) => void
}

/** The main process's end of the channels: answers the pages' requests and tells every page what has changed. */
export class IpcHub {
  private isRegistered = false
  /** Pages that listen, loaded or not: a page subscribes before it asks. */
  private readonly listening = new WeakSet<WebContents>()

  constructor(private readonly options: Options) {}

  register(): void {
    if (this.isRegistered) return
    this.isRegistered = true
    this.answer(Channel.systemGet, () => this.options.system())
    this.answer(Channel.snapshotGet, (details) => sent(this.options.snapshot(details as DetailsNeeded)))
    this.answer(Channel.call, (path, args) => invokeApi(this.options.api, path, args))
  }

  dispose(): void {
    if (!this.isRegistered) return
    this.isRegistered = false
    for (const channel of [Channel.systemGet, Channel.snapshotGet, Channel.call]) {
      ipcMain.removeHandler(channel)
    }
  }

  broadcastSystem(system: SystemInfo): void {
    this.broadcast(Channel.systemChanged, system)
  }

  broadcastSnapshot(change: SnapshotChange): void {
    this.broadcast(Channel.snapshotChanged, sent(change))
  }

  private answer(channel: Channel, run: (...args: unknown[]) => unknown): void {
    ipcMain.handle(channel, async (event, ...args): Promise<Answer> => {
      try {
        this.check(event)
        return { ok: true, value: await run(...args) }
      } catch (error) {
        return { ok: false, message: describe(error) }
      }
    })
  }

  /** Only the top frame of a page of our own that shows the application page is answered. */
  private check({ senderFrame, sender }: IpcMainInvokeEvent): void {
    if (senderFrame && !senderFrame.parent && this.isOwn(sender) && this.isAppPage(senderFrame.url)) {
      this.listening.add(sender)
      return
    }
    this.options.log?.(
      `Refused an IPC request from ${senderFrame ? loggable(senderFrame.url) : 'a closed frame'}`,
    )
    throw new Error('Refused.')
  }

  private broadcast(channel: Channel, payload: unknown): void {
    const failed = () => this.options.log?.(`Sending ${channel} failed`)
    for (const window of BrowserWindow.getAllWindows()) {
      if (window.isDestroyed() || !this.hears(window.webContents) || !this.isOwn(window.webContents)) continue
      if (!sendToPage(window, channel, payload)) failed()
    }
    for (const page of this.ownViews()) {
      if (!this.hears(page)) continue
      try {
        page.send(channel, payload)
      } catch {
        failed()
      }
    }
  }

  /** A page that has not asked yet will be answered with what is newest then. */
  private hears(page: WebContents): boolean {
    if (page.isDestroyed()) return false
    return (!page.isLoading() || this.listening.has(page)) && this.isAppPage(page.getURL())
  }

  private isOwn(page: WebContents): boolean {
    if (this.ownViews().includes(page)) return true
    const { isOwnWindow = (page) => windowOf(page) !== undefined } = this.options
    return isOwnWindow(page)
  }

  private isAppPage(address: string): boolean {
    return isAppPage(address, this.options.appPage())
  }

  private ownViews(): readonly WebContents[] {
    return this.options.ownViews?.() ?? []
  }
}
