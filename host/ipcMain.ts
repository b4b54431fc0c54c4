/*
 * Carries messages from pages to the app's code. One that is sent goes to the emitter's listeners
 * and gets no answer, while a call goes to the one handler of its channel and is answered under
 * its call number with success or failure. Both get an event made afresh for the message.
 */
import { EventEmitter } from 'node:events'
import type * as Electron from 'electron'
import type { IpcFromPage, ToPage } from './pageMessages'
import { preventableEvent } from './preventable'
import type { WebFrameMain } from './WebFrameMain'
import type { WebContents } from './webContents'

type Handler = Parameters<typeof Electron.ipcMain.handle>[1]

class IpcMain extends EventEmitter {
  private readonly handlers = new Map<string, Handler>()

  handle(channel: string, handler: Handler): void {
    if (this.handlers.has(channel)) {
      throw new Error(`Attempted to register a second handler for '${channel}'`)
    }
    this.handlers.set(channel, handler)
  }

  handleOnce(channel: string, handler: Handler): void {
    // The handler is removed before it runs, so a second call finds none even while the first is
    // pending or after it failed.
    this.handle(channel, (event, ...values) => {
      this.removeHandler(channel)
      return handler(event, ...values)
    })
  }

  removeHandler(channel: string): void {
    this.handlers.delete(channel)
  }

  /** @internal What a page says, and how it is answered. */
  take(
    sender: WebContents,
    senderFrame: WebFrameMain | null,
    message: IpcFromPage,
    reply: (...message: ToPage) => void,
  ): void {
    const facts = { type: 'frame', sender, senderFrame, processId: 0, frameId: 0, ports: [] }
    const event = preventableEvent(facts) as unknown as Electron.IpcMainInvokeEvent
    if (message[0] === 'send') {
      const [, channel, values] = message
      this.emit(channel, event, ...values)
      return
    }
    const [, call, channel, values] = message
    // As `answer` is async, a missing handler and one that throws at once both become rejections,
    // and the page gets a failed reply instead of waiting on.
    this.answer(channel, event, values)
      .then((value) => reply('reply', call, true, value))
      .catch((error) => reply('reply', call, false, `Error invoking remote method '${channel}': ${error}`))
  }

  private async answer(
    channel: string,
    event: Electron.IpcMainInvokeEvent,
    values: unknown[],
  ): Promise<unknown> {
    const handler = this.handlers.get(channel)
    if (!handler) throw new Error(`No handler registered for '${channel}'`)
    return handler(event, ...values)
  }
}

export const ipcMain = new IpcMain()
