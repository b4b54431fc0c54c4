import { EventEmitter } from 'node:events'
import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { IpcMainInvokeEvent, LoadFileOptions, LoadURLOptions, Rectangle, WebPreferences } from 'electron'
import { app } from './app'
import type { Session as Line } from './browser/Chromium'
import { Drawing } from './browser/Drawing'
import { Loading } from './browser/Loading'
import { bindingName, PageFrames } from './browser/PageFrames'
import type { OpenedPage } from './browser/PageOpener'
import { ipcMain } from './ipcMain'
import { markDestroyed } from './markDestroyed'
import { NativeImage } from './nativeImage'
import { nativeTheme } from './nativeTheme'
import { openContents } from './openObjects'
import bridgeScript from './page/bridge.ts?script'
import type { BridgeOptions, DragPhase, FromPage } from './pageMessages'
import { platform } from './platform'
import { preventableEvent } from './preventable'
import { type Session, session } from './session'
import { fromText } from './structuredText'
import cloneScript from './structuredText.ts?script'
import { systemPreferences } from './systemPreferences'
import type { WebFrameMain } from './WebFrameMain'

type OpenHandler = Parameters<Electron.WebContents['setWindowOpenHandler']>[0]

let lastId = 0

/** A page, whatever it is shown in. */
export class WebContents extends EventEmitter {
  /** @internal */
  readonly page: Promise<OpenedPage>
  /** @internal */
  readonly drawing: Drawing
  /** @internal What the page is shown in moves the window and gives the focus. */
  onDrag: (phase: DragPhase, x: number, y: number) => void = () => {}
  onFocusAsked: () => void = () => {}
  readonly #id: number
  readonly #session: Session
  readonly #frames: PageFrames
  readonly #loading: Loading
  #openHandler: OpenHandler = () => ({ action: 'deny' })
  #title = ''
  #isFocused = false
  #isMuted = false
  #isDestroyed = false

  constructor(private readonly preferences: WebPreferences = {}) {
    super()
    lastId += 1
    this.#id = lastId
    const { partition = '', offscreen } = preferences
    this.#session =
      (preferences.session as unknown as Session | undefined) ?? session.fromPartition(partition)
    const script = this.#documentScript()
    this.#frames = new PageFrames({
      prepare: (line) => void prepare(line, script),
      message: (frame, message) => this.#isDestroyed || this.#take(frame, message),
      navigated: (frame) => frame === this.#frames.main && this.#loading.navigated(),
    })
    this.page = this.#open(script)
    this.page.catch(() => {})
    this.#loading = new Loading(this.page, this.#frames.main, this)
    const density = (typeof offscreen === 'object' && offscreen.deviceScaleFactor) || 1
    this.drawing = new Drawing(this.page, density)
    this.followTheme()
    openContents.add(this)
    app.emit('web-contents-created', {}, this)
  }

  get id(): number {
    return this.#id
  }

  get session(): Session {
    return this.#session
  }

  get mainFrame(): WebFrameMain {
    return this.#frames.main
  }

  isDestroyed(): boolean {
    return this.#isDestroyed
  }

  getURL(): string {
    return this.#loading.url
  }

  getTitle(): string {
    return this.#title
  }

  isLoading(): boolean {
    return this.#loading.isLoading
  }

  isLoadingMainFrame(): boolean {
    return this.#loading.isLoading
  }

  isCrashed(): boolean {
    return this.#loading.isCrashed
  }

  loadFile(path: string, options: LoadFileOptions = {}): Promise<void> {
    const url = pathToFileURL(resolve(app.getAppPath(), path))
    if (options.query) url.search = new URLSearchParams(options.query).toString()
    if (options.search) url.search = options.search
    if (options.hash) url.hash = options.hash
    return this.loadURL(url.href)
  }

  loadURL(url: string, { httpReferrer }: LoadURLOptions = {}): Promise<void> {
    return this.#loading.go(url, typeof httpReferrer === 'string' ? httpReferrer : httpReferrer?.url)
  }

  reload(): void {
    void this.#loading.reload()
  }

  stop(): void {
    this.#tell('Page.stopLoading')
  }

  send(channel: string, ...values: unknown[]): void {
    this.#frames.post(this.#frames.main, 'message', channel, values)
  }

  async executeJavaScript(code: string, userGesture = false): Promise<unknown> {
    const { session: line } = await this.page
    if (this.#loading.isLoading) {
      await new Promise((resolve) => this.once('did-stop-loading', resolve).once('destroyed', resolve))
    }
    // A crashed page would never answer.
    if (this.#loading.isCrashed) throw new Error('The page has crashed.')
    const { result, exceptionDetails } = await line.send<{
      result: { objectId?: string; value?: unknown; unserializableValue?: string }
      exceptionDetails?: { text: string; exception?: { description?: string; value?: unknown } }
    }>('Runtime.evaluate', { expression: code, awaitPromise: true, userGesture })
    if (exceptionDetails) {
      const { exception, text } = exceptionDetails
      throw new Error(exception?.description ?? String(exception?.value ?? text))
    }
    const { objectId, value, unserializableValue: odd } = result
    if (odd !== undefined) return odd.endsWith('n') ? BigInt(odd.slice(0, -1)) : Number(odd)
    if (!objectId) return value
    const copied = await line.send<{ result: { value?: string } }>('Runtime.callFunctionOn', {
      objectId,
      functionDeclaration: `function () { return ${cloneScript}.toText(this) }`,
      returnByValue: true,
    })
    if (copied.result.value === undefined) throw new Error('An object could not be cloned.')
    return fromText(copied.result.value)
  }

  async capturePage(area?: Rectangle): Promise<NativeImage> {
    return new NativeImage(await this.drawing.capture(area))
  }

  setWindowOpenHandler(handler: OpenHandler): void {
    this.#openHandler = handler
  }

  setZoomFactor(factor: number): void {
    this.drawing.zoom = factor
  }

  getZoomFactor(): number {
    return this.drawing.zoom
  }

  setZoomLevel(level: number): void {
    this.drawing.zoom = 1.2 ** level
  }

  getZoomLevel(): number {
    return Math.log(this.drawing.zoom) / Math.log(1.2)
  }

  /** Pages here are never magnified by a gesture. */
  async setVisualZoomLevelLimits(_least: number, _most: number): Promise<void> {}

  /** The browser offers no switch for one page's sound, so this is only remembered. */
  setAudioMuted(muted: boolean): void {
    this.#isMuted = muted
  }

  isAudioMuted(): boolean {
    return this.#isMuted
  }

  setWebRTCIPHandlingPolicy(_policy: string): void {}

  focus(): void {
    this.onFocusAsked()
  }

  isFocused(): boolean {
    return this.#isFocused
  }

  forcefullyCrashRenderer(): void {
    this.#tell('Page.crash')
  }

  close(): void {
    this.destroy()
  }

  /** @internal */
  frameOf(id: string): WebFrameMain | undefined {
    return this.#frames.frame(id)
  }

  /** @internal Asks the listeners whether a frame may go to another address. */
  mayNavigate(frame: WebFrameMain | undefined, url: string, isRedirect: boolean): boolean {
    const isMainFrame = frame === this.mainFrame
    const event = preventableEvent({ url, isMainFrame, isSameDocument: false, frame })
    if (isRedirect) this.emit('will-redirect', event, url, false, isMainFrame)
    else if (!isMainFrame || !this.#loading.isExpected(url)) {
      this.emit('will-frame-navigate', event)
      if (isMainFrame && !event.defaultPrevented) this.emit('will-navigate', event, url)
    }
    return !event.defaultPrevented
  }

  /** @internal */
  followTheme(): void {
    this.drawing.follow({
      isDark: nativeTheme.shouldUseDarkColors,
      hasHighContrast: nativeTheme.shouldUseHighContrastColors,
      hasReducedMotion: systemPreferences.getAnimationSettings().prefersReducedMotion,
    })
  }

  /** @internal */
  focusMoved(isHere: boolean): void {
    if (isHere === this.#isFocused) return
    this.#isFocused = isHere
    this.emit(isHere ? 'focus' : 'blur')
  }

  /** @internal */
  destroy(): void {
    if (this.#isDestroyed) return
    this.#isDestroyed = true
    openContents.delete(this)
    this.#loading.abort()
    void this.page.then(({ targetId }) => platform().browser.root.tell('Target.closeTarget', { targetId }))
    markDestroyed(this)
    this.emit('destroyed')
    this.removeAllListeners()
  }

  async #open(script: string): Promise<OpenedPage> {
    const store = await this.#session.open()
    const page = await platform().pages.open(store)
    const { session: line, targetId } = page
    this.#frames.start(line, targetId)
    this.#loading.follow(line)
    line.on<{ frameId: string; name: string }>('Page.lifecycleEvent', ({ frameId, name }) => {
      if (name === 'firstPaint' && frameId === targetId) this.emit('-painted')
    })
    line.on<{ url: string; windowName: string }>('Page.windowOpen', ({ url, windowName }) => {
      const referrer = { url: this.#loading.url, policy: 'default' as const }
      this.#openHandler({ url, frameName: windowName, features: '', disposition: 'new-window', referrer })
    })
    line.on<{ type: string }>('Page.javascriptDialogOpening', ({ type }) => {
      line.tell('Page.handleJavaScriptDialog', { accept: type === 'beforeunload' })
    })
    await prepare(line, script)
    return page
  }

  #documentScript(): string {
    const { preload, nodeIntegrationInSubFrames: inFrames = false } = this.preferences
    const options: BridgeOptions = { binding: bindingName, inFrames }
    const script = preload
      ? `function (require, module, exports, process) {${readFileSync(preload, 'utf8')}\n}`
      : undefined
    return `${bridgeScript}.start(${JSON.stringify(options)}, ${script})`
  }

  #tell(method: string): void {
    void this.page.then(({ session: line }) => line.tell(method))
  }

  #take(frame: WebFrameMain | null, message: FromPage): void {
    switch (message[0]) {
      case 'drag':
        this.onDrag(message[1], message[2], message[3])
        break
      case 'title':
        this.#title = message[1]
        this.emit('page-title-updated', {}, message[1], true)
        break
      case 'key':
        this.emit('before-input-event', preventableEvent(), message[1])
        break
      case 'zoom':
        this.emit('zoom-changed', {}, message[1])
        break
      case 'send':
        ipcMain.emit(message[1], this.#eventOf(frame), ...message[2])
        break
      case 'invoke':
        void this.#answer(frame, message[1], message[2], message[3])
    }
  }

  async #answer(frame: WebFrameMain | null, call: number, channel: string, values: unknown[]): Promise<void> {
    const reply = (answered: boolean, value: unknown) =>
      frame && this.#frames.post(frame, 'reply', call, answered, value)
    try {
      reply(true, await ipcMain.answer(channel, this.#eventOf(frame), values))
    } catch (error) {
      reply(false, `Error invoking remote method '${channel}': ${error}`)
    }
  }

  #eventOf(frame: WebFrameMain | null) {
    const facts = { type: 'frame', sender: this, senderFrame: frame, processId: 0, frameId: 0, ports: [] }
    return preventableEvent(facts) as unknown as IpcMainInvokeEvent
  }
}

nativeTheme.on('updated', () => {
  for (const contents of openContents) contents.followTheme()
})

/** What must hold before the page's first document. */
async function prepare(line: Line, script: string): Promise<void> {
  await Promise.all([
    line.send('Page.enable'),
    line.send('Page.setLifecycleEventsEnabled', { enabled: true }),
    line.send('Runtime.enable'),
    // Otherwise the browser reads the page's whole script again for each error the page makes.
    line.send('Runtime.setMaxCallStackSizeToCapture', { size: 0 }),
    line.send('Inspector.enable'),
    line.send('Runtime.addBinding', { name: bindingName }),
    line.send('Page.addScriptToEvaluateOnNewDocument', { source: script }),
    line.send('Target.setAutoAttach', {
      autoAttach: true,
      waitForDebuggerOnStart: true,
      flatten: true,
      filter: [{ type: 'iframe' }],
    }),
  ])
}

export const webContents = {
  getAllWebContents: (): WebContents[] => [...openContents],
  fromId: (id: number): WebContents | undefined => [...openContents].find((contents) => contents.id === id),
  getFocusedWebContents: (): WebContents | null =>
    [...openContents].find((contents) => contents.isFocused()) ?? null,
}
