/*
 * Gives an app one object per page and turns its calls into browser commands, and the browser's
 * news into events. The page opens in the background, so a new object can be used at once: what
 * needs the browser waits for the `page` promise, while plain questions are answered from state
 * kept here. Loading, zoom, frames and drawing have helpers of their own, which this class
 * connects. The set of open contents is shared with the theme listener and the lookups at the end,
 * and a page leaves it when it is destroyed.
 */
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import type {
  CloseOpts,
  LoadFileOptions,
  LoadURLOptions,
  Rectangle,
  RenderProcessGoneDetails,
  WebPreferences,
} from 'electron'
import { ApiEmitter } from './ApiEmitter'
import { app } from './app'
import type { ConsoleMessage } from './browser/consoleMessages'
import { DocumentScripts } from './browser/DocumentScripts'
import { Drawing } from './browser/Drawing'
import { evaluate } from './browser/evaluate'
import { FullScreenWish } from './browser/FullScreenWish'
import { followDialogs } from './browser/followDialogs'
import { followMedia } from './browser/followMedia'
import { HangWatch } from './browser/HangWatch'
import { Loading } from './browser/Loading'
import { PageFrames } from './browser/PageFrames'
import type { OpenedPage } from './browser/PageOpener'
import { ipcMain } from './ipcMain'
import { markDestroyed } from './markDestroyed'
import { warnOfMissing } from './missing'
import { NativeImage } from './nativeImage'
import { nativeTheme } from './nativeTheme'
import { openContents } from './openObjects'
import { warnOfPagePreferences } from './options'
import type { DragPhase, FromPage } from './pageMessages'
import { platform } from './platform'
import { preventable, preventableEvent } from './preventable'
import { type Session, session } from './session'
import { systemPreferences } from './systemPreferences'
import type { WebFrameMain } from './WebFrameMain'
import { Zoom, type ZoomMode } from './Zoom'

type OpenHandler = Parameters<Electron.WebContents['setWindowOpenHandler']>[0]

/**
 * Counted up and not reused, so an id held by the app can't come to mean another page.
 */
let lastId = 0

/** A page, whatever it is shown in. */
export class WebContents extends ApiEmitter {
  /** @internal */
  readonly page: Promise<OpenedPage>
  /** @internal */
  readonly drawing: Drawing
  /** @internal */
  readonly zoom: Zoom
  /** @internal Whether its window lets the person click in it. */
  takesMouse = true
  /** @internal What the page is shown in moves the window, fills the screen and gives the focus. */
  onDrag: (phase: DragPhase, x: number, y: number) => void = () => {}
  onFullScreen: (isFull: boolean) => void = () => {}
  onFocusAsked: () => void = () => {}
  readonly #id: number
  readonly #session: Session
  readonly #scripts: DocumentScripts
  readonly #frames: PageFrames
  readonly #loading: Loading
  /**
   * Made before the constructor's body runs, so the session is looked up when a wish comes and not
   * now.
   */
  readonly #fullScreen = new FullScreenWish({
    mayHave: () => this.#session.mayUse('fullscreen', this),
    refuse: () => this.#isDestroyed || this.leaveFullScreen(),
    changed: (isFull) => {
      this.onFullScreen(isFull)
      this.emit(isFull ? 'enter-html-full-screen' : 'leave-html-full-screen')
    },
  })
  #openHandler: OpenHandler = () => ({ action: 'allow' })
  #hangWatch: HangWatch | undefined
  #title = ''
  #isFocused = false
  #isMuted = false
  #isDestroyed = false

  constructor(private readonly preferences: WebPreferences = {}) {
    super('WebContents')
    warnOfPagePreferences(preferences)
    lastId += 1
    this.#id = lastId
    const { partition = '', offscreen, zoomFactor } = preferences
    // A session given outright wins over a partition named beside it.
    this.#session =
      (preferences.session as unknown as Session | undefined) ?? session.fromPartition(partition)
    this.#scripts = new DocumentScripts(preferences)
    this.#frames = new PageFrames({
      prepare: (line) => void this.#scripts.prepare(line).catch(() => {}),
      // Messages still under way when the page is destroyed are dropped.
      message: (frame, message) => this.#isDestroyed || this.#take(frame, message),
      console: (frame, message) => this.#isDestroyed || this.#tellOfConsole(frame, message),
      navigated: (frame) => {
        // Child frames navigate too, but the page's address, loading state and zoom follow the
        // main frame alone.
        if (this.#isDestroyed || frame !== this.mainFrame) return
        void this.#loading.navigated()
        this.zoom.moved(frame.url)
      },
      navigatedInPage: (frame) => this.#loading.navigatedInPage(frame),
    })
    // Runs at once as far as its first wait, so the session, scripts and frames must exist by now.
    // `#loading` is made from this promise and can therefore only come next, still before `#open`
    // goes on and uses it.
    this.page = this.#open()
    // Keeps a failed opening from counting as an unhandled rejection. Whoever awaits `page` still
    // gets the error.
    this.page.catch(() => {})
    this.#loading = new Loading(this.page, this.#frames.main, this)
    // `true` means drawing off the screen with default options, an object brings its own, and
    // `false` becomes `undefined`.
    this.drawing = new Drawing(this.page, offscreen === true ? {} : offscreen || undefined)
    this.zoom = new Zoom(this.drawing, this.#session, zoomFactor)
    this.followTheme()
    if (offscreen) this.#tellOfPaints()
    // A page is only asked whether it answers where somebody wants to know.
    this.on('newListener', (name) => name === 'unresponsive' && this.#watchForHangs())
    openContents.add(this)
    // Told last, so that listeners get a page with its parts in place that the lookups can find.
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

  /** A page that isn't slowed down when hidden counts as seen. */
  get backgroundThrottling(): boolean {
    return this.preferences.backgroundThrottling ?? true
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
    // A relative path starts at the app's folder, and an absolute one stays as it is. Characters
    // such as "#" in a file name are escaped here, so they don't start a fragment.
    const url = pathToFileURL(resolve(app.getAppPath(), path))
    if (options.query) url.search = new URLSearchParams(options.query).toString()
    // Replaces what `query` has set, if both are given.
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
      // Also ends when the page is destroyed, since the caller would otherwise wait for a load
      // that can't finish.
      await new Promise((resolve) => this.once('did-stop-loading', resolve).once('destroyed', resolve))
    }
    // A crashed page would never answer.
    if (this.#loading.isCrashed) throw new Error('The page has crashed.')
    return evaluate(line, code, userGesture)
  }

  async capturePage(area?: Rectangle): Promise<NativeImage> {
    return new NativeImage(await this.drawing.capture(area))
  }

  setWindowOpenHandler(handler: OpenHandler): void {
    this.#openHandler = handler
  }

  setZoomFactor(factor: number): void {
    this.zoom.factor = factor
  }

  getZoomFactor(): number {
    return this.zoom.factor
  }

  setZoomLevel(level: number): void {
    // Each level is a step of 20 percent: level 0 is a factor of 1, and level 2 is 1.44.
    this.zoom.factor = 1.2 ** level
  }

  getZoomLevel(): number {
    return Math.log(this.zoom.factor) / Math.log(1.2)
  }

  setZoomMode(mode: ZoomMode): void {
    this.zoom.setMode(mode)
  }

  /** Pages here are never magnified by a gesture. */
  async setVisualZoomLevelLimits(_least: number, _most: number): Promise<void> {}

  setAudioMuted(muted: boolean): void {
    if (muted) warnOfMissing('way to mute one page')
    this.#isMuted = muted
  }

  isAudioMuted(): boolean {
    return this.#isMuted
  }

  setWebRTCIPHandlingPolicy(policy: string): void {
    if (policy !== 'default') warnOfMissing(`WebRTC policy "${policy}"`)
  }

  focus(): void {
    this.onFocusAsked()
  }

  isFocused(): boolean {
    return this.#isFocused
  }

  forcefullyCrashRenderer(): void {
    this.#tell('Page.crash')
  }

  /** Asked to wait, the page may refuse to go. */
  close({ waitForBeforeUnload = false }: Partial<CloseOpts> = {}): void {
    // `Page.close` runs the page's `beforeunload` handlers, which a crashed page can't do, so that
    // one is destroyed directly.
    if (waitForBeforeUnload && !this.#loading.isCrashed) this.#tell('Page.close')
    else this.destroy()
  }

  /** @internal */
  frameOf(id: string): WebFrameMain | undefined {
    return this.#frames.frame(id)
  }

  /** @internal Asks the listeners whether a frame may go to another address. */
  mayNavigate(frame: WebFrameMain | undefined, url: string, isRedirect: boolean): boolean {
    const isMainFrame = frame === this.mainFrame
    // One event goes to both navigation listeners below, so a refusal by either counts. An address
    // that the app itself is loading is not asked about, unless it is a redirect.
    const event = preventableEvent({ url, isMainFrame, isSameDocument: false, frame })
    if (isRedirect) this.emit('will-redirect', event, url, false, isMainFrame)
    else if (!isMainFrame || !this.#loading.isExpected(url)) {
      this.emit('will-frame-navigate', event)
      // Skipped once the more general event has been refused.
      if (isMainFrame && !event.defaultPrevented) this.emit('will-navigate', event, url)
    }
    return !event.defaultPrevented
  }

  /** @internal */
  followTheme(): void {
    this.drawing.follow({
      isDark: nativeTheme.shouldUseDarkColors,
      isForced: nativeTheme.inForcedColorsMode,
      hasReducedMotion: systemPreferences.getAnimationSettings().prefersReducedMotion,
    })
  }

  /** @internal */
  focusMoved(isHere: boolean): void {
    // Being told the same twice emits nothing, so `focus` and `blur` alternate.
    if (isHere === this.#isFocused) return
    this.#isFocused = isHere
    this.emit(isHere ? 'focus' : 'blur')
  }

  /** @internal The page's process is gone. */
  crashed(details: RenderProcessGoneDetails): void {
    // Noted before anything is emitted, so that listeners already find the page crashed. The calls
    // still waiting are then rejected, as no process is left to answer them.
    this.#loading.crashed()
    void this.page.then(({ session: line }) => line.rejectCalls('The page has crashed.'))
    this.emit('render-process-gone', {}, details)
    app.emit('render-process-gone', {}, this, details)
  }

  /** @internal The screen is no longer the page's. */
  leaveFullScreen(): void {
    // Does nothing if no element fills the screen.
    this.#tell('Runtime.evaluate', { expression: 'document.fullscreenElement && document.exitFullscreen()' })
  }

  /** @internal */
  destroy(): void {
    if (this.#isDestroyed) return
    // Set before the steps below, so that news they cause is ignored and a second call returns
    // early.
    this.#isDestroyed = true
    openContents.delete(this)
    this.#hangWatch?.stop()
    this.#loading.abort()
    // If the page is still being opened, its target is closed once that is done.
    void this.page.then(({ targetId }) => platform().browser.root.tell('Target.closeTarget', { targetId }))
    markDestroyed(this)
    // Comes before the listeners are removed, because `executeJavaScript` may be waiting for it.
    this.emit('destroyed')
    this.removeAllListeners()
  }

  /**
   * Calls that go through `page` wait until this ends, so they reach the page after its scripts
   * have been prepared. The listeners are attached before that wait, so that nothing told during
   * it is missed.
   */
  async #open(): Promise<OpenedPage> {
    const store = await this.#session.open()
    const page = await platform().pages.open(store)
    const { session: line, targetId } = page
    this.#frames.start(line, targetId)
    this.#loading.follow(line)
    line.on<{ frameId: string; name: string }>('Page.lifecycleEvent', ({ frameId, name }) => {
      // The main frame has the same id as its target, so the first paint of a child frame is
      // passed over.
      if (name === 'firstPaint' && frameId === targetId) this.emit('-painted')
    })
    line.on<{ url: string; windowName: string; windowFeatures: string[] }>('Page.windowOpen', (asked) => {
      // Joins the parts with commas again, as in "width=400,height=300".
      this.#openWindow(asked.url, asked.windowName, asked.windowFeatures.join())
    })
    followDialogs(line, this)
    followMedia(line, (isPlaying) => this.emit(isPlaying ? 'media-started-playing' : 'media-paused'))
    // One that closes meanwhile was open all the same. Who calls it then is told that it has closed.
    await this.#scripts.prepare(line).catch(() => {})
    return page
  }

  #openWindow(url: string, frameName: string, features: string): void {
    const referrer = { url: this.#loading.url, policy: 'default' as const }
    // A call that names features such as a width counts as asking for a window, and one without
    // them as asking for a tab.
    const disposition = features ? 'new-window' : 'foreground-tab'
    const details = { url, frameName, features, disposition, referrer } as const
    const answer = this.#openHandler(details)
    // Making the window is left to whoever listens to `-window`. A denied one ends here without an
    // event.
    if (answer.action === 'allow') this.emit('-window', details, answer)
  }

  #tellOfPaints(): void {
    this.drawing.watchPaints((png) => {
      if (this.#isDestroyed) return
      const image = new NativeImage(png)
      // The whole picture is given as the changed part.
      this.emit('paint', {}, { x: 0, y: 0, ...image.getSize() }, image)
    })
  }

  #watchForHangs(): void {
    // One watch serves however many listeners are added.
    this.#hangWatch ??= new HangWatch({
      // Even this trivial expression needs the page's main thread, so a hanging page leaves it
      // unanswered.
      ask: async () => (await this.page).session.send('Runtime.evaluate', { expression: '0' }),
      // Silence doesn't count while the window takes no clicks, before the page has an address, or
      // while it loads.
      isAwaited: () => this.takesMouse && this.#loading.url !== '' && !this.#loading.isLoading,
      tell: (answers) => this.emit(answers ? 'responsive' : 'unresponsive'),
    })
  }

  #tell(method: string, params = {}): void {
    // A command given while the page is still being opened goes out once it is open. No answer is
    // passed on.
    void this.page.then(({ session: line }) => line.tell(method, params))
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
        // The listeners can refuse the key, but it can't be held back here, so a refusal leads to
        // a warning.
        if (!preventable(this, 'before-input-event', message[1])) {
          warnOfMissing('way to keep a key from the page (before-input-event)')
        }
        break
      case 'zoom':
        this.emit('zoom-changed', {}, message[1])
        break
      case 'fullScreen':
        this.#fullScreen.ask(message[1])
        break
      case 'close':
        // A page that closes itself still gets to run its `beforeunload` handlers.
        this.close({ waitForBeforeUnload: true })
        break
      case 'preloadError':
        this.emit('preload-error', {}, this.preferences.preload, message[1])
        break
      case 'send':
      case 'invoke':
        // Replies go to the frame that asked, which need not be the main one, and are dropped if
        // there is none.
        ipcMain.take(this, frame, message, (...reply) => frame && this.#frames.post(frame, ...reply))
    }
  }

  #tellOfConsole(frame: WebFrameMain, message: ConsoleMessage): void {
    const { message: text, level, lineNumber, sourceId } = message
    // The place in this list is the level as a number, so "warning" is 2. Listeners get it after
    // an event that carries the same details by name.
    const number = ['debug', 'info', 'warning', 'error'].indexOf(level)
    this.emit('console-message', { ...message, frame }, number, text, lineNumber, sourceId)
  }
}

// One listener serves all open pages, and destroyed ones have already left the set.
nativeTheme.on('updated', () => {
  for (const contents of openContents) contents.followTheme()
})

export const webContents = {
  // Returns a copy, so destroying pages while walking through it doesn't disturb the walk.
  getAllWebContents: (): WebContents[] => [...openContents],
  fromId: (id: number): WebContents | undefined => [...openContents].find((contents) => contents.id === id),
  getFocusedWebContents: (): WebContents | null =>
    [...openContents].find((contents) => contents.isFocused()) ?? null,
}
