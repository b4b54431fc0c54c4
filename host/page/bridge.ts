// Runs in every document before the page's own code: the page's side of the message channel.
import type { BridgeOptions, FromPage, ToPage } from '../pageMessages'
import { fromText, toText } from '../structuredText'
import { stopBrowserHabits } from './browserHabits'
import { copyAcross } from './copyAcross'
import { watchDragRegions } from './dragRegions'
import { watchTitle } from './watchTitle'

type Listener = (event: { sender: unknown; senderId: number }, ...values: unknown[]) => void
type Preload = (require: (name: string) => unknown, module: object, exports: object, process: object) => void

export function start(options: BridgeOptions, preload: Preload | undefined): void {
  const globals = globalThis as unknown as Record<string, (text: string) => void>
  const post = globals[options.binding]
  delete globals[options.binding]
  const isMain = window.parent === window
  if (!post || (!isMain && !options.inFrames)) return
  const say = (...message: FromPage) => post(toText(message))
  if (isMain) {
    watchDragRegions(say)
    stopBrowserHabits(say)
    watchTitle((title) => say('title', title))
  }
  if (!preload) return

  const listeners = new Map<string, Listener[]>()
  const calls = new Map<number, { resolve: (value: unknown) => void; reject: (error: Error) => void }>()
  let lastCall = 0

  const ipcRenderer = {
    on(channel: string, listener: Listener) {
      listeners.set(channel, [...(listeners.get(channel) ?? []), listener])
      return ipcRenderer
    },
    once(channel: string, listener: Listener) {
      const once: Listener = (...args) => {
        ipcRenderer.removeListener(channel, once)
        listener(...args)
      }
      return ipcRenderer.on(channel, once)
    },
    removeListener(channel: string, listener: Listener) {
      const heard = listeners.get(channel) ?? []
      const at = heard.lastIndexOf(listener)
      if (at >= 0) listeners.set(channel, heard.toSpliced(at, 1))
      return ipcRenderer
    },
    off: (channel: string, listener: Listener) => ipcRenderer.removeListener(channel, listener),
    removeAllListeners(channel: string) {
      listeners.delete(channel)
      return ipcRenderer
    },
    send: (channel: string, ...values: unknown[]) => say('send', channel, values),
    invoke(channel: string, ...values: unknown[]) {
      return new Promise((resolve, reject) => {
        lastCall += 1
        say('invoke', lastCall, channel, values)
        calls.set(lastCall, { resolve, reject })
      })
    },
  }

  const contextBridge = {
    exposeInMainWorld(name: string, api: unknown) {
      Object.defineProperty(window, name, { value: copyAcross(api), enumerable: true })
    },
  }

  // The main process takes this function once and calls it from then on; the page never sees it.
  globals[options.binding] = (text) => {
    const message = fromText(text) as ToPage
    if (message[0] === 'message') {
      const [, channel, values] = message
      for (const listener of listeners.get(channel) ?? []) {
        listener({ sender: ipcRenderer, senderId: 0 }, ...values)
      }
      return
    }
    const [, call, answered, value] = message
    const waiting = calls.get(call)
    calls.delete(call)
    if (answered) waiting?.resolve(value)
    else waiting?.reject(new Error(value as string))
  }
  say('hello')

  const module = { exports: {} }
  const require = (name: string) => {
    if (name === 'electron') return { contextBridge, ipcRenderer }
    throw new Error(`A sandboxed preload script has no module "${name}".`)
  }
  preload(require, module, module.exports, { platform: 'linux', type: 'renderer', env: {}, argv: [] })
}
