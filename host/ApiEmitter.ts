import { EventEmitter } from 'node:events'
import { warnOfMissing } from './missing'

/** The events that each class sends here. Whoever listens for another is told that it never comes. */
const sent = {
  App: [
    'before-quit',
    'browser-window-created',
    'child-process-gone',
    'quit',
    'ready',
    'render-process-gone',
    'second-instance',
    'web-contents-created',
    'will-finish-launching',
    'will-quit',
    'window-all-closed',
  ],
  AutoUpdater: [
    'checking-for-update',
    'error',
    'update-available',
    'update-downloaded',
    'update-not-available',
  ],
  BaseWindow: [
    'always-on-top-changed',
    'blur',
    'close',
    'closed',
    'enter-full-screen',
    'focus',
    'hide',
    'leave-full-screen',
    'maximize',
    'minimize',
    'move',
    'resize',
    'restore',
    'show',
    'unmaximize',
  ],
  /** Beside those of a `BaseWindow`. */
  BrowserWindow: [
    'enter-html-full-screen',
    'leave-html-full-screen',
    'page-title-updated',
    'ready-to-show',
    'responsive',
    'unresponsive',
  ],
  Menu: ['menu-will-close', 'menu-will-show'],
  NativeTheme: ['updated'],
  Notification: ['action', 'click', 'close', 'show'],
  PowerMonitor: ['resume', 'suspend'],
  Screen: ['display-added', 'display-metrics-changed', 'display-removed'],
  Session: ['will-download'],
  SystemPreferences: [],
  Tray: ['click'],
  View: ['bounds-changed'],
  WebContents: [
    'before-input-event',
    'blur',
    'console-message',
    'destroyed',
    'did-create-window',
    'did-fail-load',
    'did-finish-load',
    'did-navigate',
    'did-navigate-in-page',
    'did-start-loading',
    'did-stop-loading',
    'dom-ready',
    'enter-html-full-screen',
    'focus',
    'leave-html-full-screen',
    'media-paused',
    'media-started-playing',
    'page-title-updated',
    'paint',
    'preload-error',
    'render-process-gone',
    'responsive',
    'unresponsive',
    'will-frame-navigate',
    'will-navigate',
    'will-prevent-unload',
    'will-redirect',
    'zoom-changed',
  ],
} satisfies Record<string, string[]>

export type ApiName = keyof typeof sent

/** Those that the runtime itself sends on other systems only, or of which there is nothing to tell here. */
const neverDue: Partial<Record<ApiName, string[]>> = {
  App: ['activate', 'continue-activity', 'did-become-active', 'did-resign-active', 'open-file', 'open-url'],
  BaseWindow: ['moved', 'query-session-end', 'resized', 'session-end', 'will-move', 'will-resize'],
  Notification: ['failed', 'reply'],
  PowerMonitor: ['lock-screen', 'on-ac', 'on-battery', 'unlock-screen'],
  SystemPreferences: ['accent-color-changed', 'color-changed'],
  Tray: ['balloon-click', 'balloon-closed', 'balloon-show', 'double-click', 'middle-click', 'right-click'],
  // A page here can't embed another.
  WebContents: ['will-attach-webview'],
}

/** Those of every emitter. */
const ofNode = new Set(['error', 'newListener', 'removeListener'])

type Listener = Parameters<EventEmitter['on']>[1]

/** What sends events to the app. `super('Tray')` names its row of the table above. */
export class ApiEmitter extends EventEmitter {
  readonly #known: Set<string>
  readonly #name: ApiName

  constructor(name: ApiName) {
    super()
    this.#name = name
    const names: ApiName[] = name === 'BrowserWindow' ? ['BaseWindow', name] : [name]
    this.#known = new Set(names.flatMap((one) => [...sent[one], ...(neverDue[one] ?? [])]))
  }

  override on(event: string | symbol, listener: Listener): this {
    this.#judge(event)
    return super.on(event, listener)
  }

  override addListener(event: string | symbol, listener: Listener): this {
    return this.on(event, listener)
  }

  #judge(event: string | symbol): void {
    // Our own classes tell each other of what begins with a hyphen.
    if (typeof event !== 'string' || event.startsWith('-') || ofNode.has(event) || this.#known.has(event))
      return
    warnOfMissing(`event "${event}" of ${this.#name}`)
  }
}
