// Runs in every document before the page's own code, in a world apart: the page's side of the message channel.
import type { BridgeOptions, FromPage, ToPage } from '../pageMessages'
import { fromBase64, fromText, toText } from '../structuredText'
import { stopBrowserHabits } from './browserHabits'
import { watchDragRegions } from './dragRegions'
import { ipcRendererOver } from './ipcRenderer'
import { joinWorlds } from './joinWorlds'
import { watchTitle } from './watchTitle'

type Preload = (require: (name: string) => unknown, module: object, exports: object, process: object) => void

export function start(options: BridgeOptions, preload: Preload | undefined): void {
  const globals = globalThis as unknown as Record<string, (text: string, isPacked?: boolean) => void>
  const post = globals[options.binding]
  delete globals[options.binding]
  const isMain = window.parent === window
  if (!post || (!isMain && !options.inFrames)) return
  const say = (...message: FromPage) => post(toText(message))
  const offer = joinWorlds(options.secret, 'preload')
  if (isMain) {
    watchDragRegions(say)
    stopBrowserHabits(say)
    watchTitle((title) => say('title', title))
    document.addEventListener('fullscreenchange', () =>
      say('fullScreen', document.fullscreenElement !== null),
    )
    // The browser lets few pages close themselves.
    offer('close', () => say('close'))
  }
  if (!preload) return

  const { ipcRenderer, take } = ipcRendererOver(say)
  // The main process takes this function once and calls it from then on.
  let before = Promise.resolve()
  globals[options.binding] = (text, isPacked) => {
    const whole = isPacked ? unpacked(text) : text
    // One that takes longer to read keeps its place all the same.
    before = before.then(async () => take(fromText(await whole) as ToPage)).catch(reportError)
  }
  say('hello')

  const contextBridge = { exposeInMainWorld: (name: string, api: unknown) => void offer(name, api) }
  const module = { exports: {} }
  const require = (name: string) => {
    if (name === 'electron') return { contextBridge, ipcRenderer }
    throw new Error(`module not found: ${name}`)
  }
  try {
    preload(require, module, module.exports, { platform: 'linux', type: 'renderer', env: {}, argv: [] })
  } catch (error) {
    console.error(`Unable to load preload script: ${error}`)
    say('preloadError', error instanceof Error ? error : new Error(String(error)))
  }
}

function unpacked(text: string): Promise<string> {
  const bytes = new Blob([fromBase64(text)]).stream()
  return new Response(bytes.pipeThrough(new DecompressionStream('deflate-raw'))).text()
}
