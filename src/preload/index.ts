/*
 * Gives a page its only object for talking to the main process. Requests go out through `ask`,
 * which waits for one answer, and pushed messages come in through `listen`, which gives back the
 * function that ends the subscription.
 */
import { contextBridge, ipcRenderer } from 'electron'
import type { Bridge, Subscribe } from '../shared/Bridge'
import { type Answer, Channel } from '../shared/channels'
import { viewOf } from './viewOf'

const bridge: Bridge = {
  view: viewOf(location.search),
  system: () => ask(Channel.systemGet),
  onSystem: listen(Channel.systemChanged),
  snapshot: (details) => ask(Channel.snapshotGet, details),
  onSnapshot: listen(Channel.snapshotChanged),
  call: (path, args) => ask(Channel.call, path, args),
  onNavigate: listen(Channel.navigate),
  onBarScene: listen(Channel.barScene),
  onBarCovered: listen(Channel.barCovered),
  onBarChrome: listen(Channel.barChrome),
  onBarAnnounce: listen(Channel.barAnnounce),
  onAlarm: listen(Channel.alarmShow),
}

contextBridge.exposeInMainWorld('tallyfin', bridge)

async function ask<Result>(channel: Channel, ...values: unknown[]): Promise<Result> {
  const answer: Answer = await ipcRenderer.invoke(channel, ...values)
  // A failure travels as data and becomes an exception again here.
  if (!answer.ok) throw new Error(answer.message)
  return answer.value as Result
}

/**
 * Has to be a hoisted declaration, since `bridge` calls it while the module is still loading.
 */
function listen<Message>(channel: Channel): Subscribe<Message> {
  return (listener) => {
    // The transport's own event stays here.
    const handler = (_event: unknown, message: Message) => listener(message)
    ipcRenderer.on(channel, handler)
    return () => {
      ipcRenderer.removeListener(channel, handler)
    }
  }
}
