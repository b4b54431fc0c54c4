/*
 * Holds the listeners and the unanswered calls of one preload script, shared by the two objects it
 * gives back. `ipcRenderer` sends through `say`; `take` must be handed what the main process
 * sends, and either runs the listeners of a channel or settles the promise of the call with that
 * number.
 */
import type { FromPage, ToPage } from '../pageMessages'

type Listener = (event: { sender: unknown; senderId: number }, ...values: unknown[]) => void

/** What a preload script speaks to the main process with, and what hears the answers. */
export function ipcRendererOver(say: (...message: FromPage) => void) {
  const listeners = new Map<string, Listener[]>()
  const calls = new Map<number, { resolve: (value: unknown) => void; reject: (error: Error) => void }>()
  let lastCall = 0

  const ipcRenderer = {
    on(channel: string, listener: Listener) {
      // A new array each time, so a loop in `take` that is under way still runs the listeners it
      // began with.
      listeners.set(channel, [...(listeners.get(channel) ?? []), listener])
      return ipcRenderer
    },
    once(channel: string, listener: Listener) {
      const once: Listener = (...args) => {
        // Removed first, so that a message arriving while the listener runs doesn't call it again.
        ipcRenderer.removeListener(channel, once)
        listener(...args)
      }
      return ipcRenderer.on(channel, once)
    },
    removeListener(channel: string, listener: Listener) {
      const heard = listeners.get(channel) ?? []
      // Of a listener added twice, only the later one goes.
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
        // If this throws, the promise is rejected and no entry stays behind in `calls`.
        say('invoke', lastCall, channel, values)
        calls.set(lastCall, { resolve, reject })
      })
    },
  }

  function take(message: ToPage): void {
    if (message[0] === 'message') {
      const [, channel, values] = message
      for (const listener of listeners.get(channel) ?? []) {
        listener({ sender: ipcRenderer, senderId: 0 }, ...values)
      }
      return
    }
    const [, call, answered, value] = message
    const waiting = calls.get(call)
    // Each call is settled once; a reply with an unknown number does nothing.
    calls.delete(call)
    if (answered) waiting?.resolve(value)
    else waiting?.reject(new Error(value as string))
  }
  return { ipcRenderer, take }
}
