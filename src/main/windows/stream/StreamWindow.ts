import { BaseWindow, screen, type WebContents } from 'electron'
import { StreamWindowSize } from '../../../core/settings/StreamWindowSize'
import type { StreamWindowShell } from '../../../core/stream/StreamWindowShell'
import type { StreamWindowState } from '../../../core/stream/StreamWindowState'
import { Renewal } from '../Renewal'
import { clampInto, contains } from '../rectangles'
import type { WindowStateStore } from '../WindowStateStore'
import { StreamPlace } from './StreamPlace'
import { StreamPlayer } from './StreamPlayer'
import { StreamStrip } from './StreamStrip'
import { streamStripBounds, streamWindowBounds } from './streamBounds'

/** The desktop tells nobody that the pointer has come over a page. */
const pointerPollMs = 150

interface Options {
  state: Pick<WindowStateStore, 'streamWindow' | 'setStreamWindow'>
  /** What the person has chosen. */
  current: () => Pick<StreamWindowState, 'pinned' | 'size'>
  /** Whether the player itself may go to an address. */
  allowsMainFrame: (address: string) => boolean
  onCreated: (window: BaseWindow) => void
  /** The window has closed, whoever closed it. */
  onClosed: () => void
  serverBaseURL: () => string
  log: (message: string) => void
  platform?: NodeJS.Platform
}

/** The window that plays a stream. It exists while it is open, and never takes the focus by itself. */
export class StreamWindow implements StreamWindowShell {
  private current: BaseWindow | undefined
  private player: StreamPlayer | undefined
  private strip: StreamStrip | undefined
  private place: StreamPlace | undefined
  private isHovered = false
  private pointerTimer: NodeJS.Timeout | undefined
  private readonly playerRenewal = new Renewal(() => this.loadAgain())
  private readonly stripRenewal = new Renewal(() => {
    if (this.window) this.putStrip(this.window)
  })

  constructor(private readonly options: Options) {}

  get isVisible(): boolean {
    return this.window?.isVisible() === true
  }

  /** The page of the controls: the program's own, though no window counts it as its page. */
  get stripContents(): WebContents | undefined {
    const contents = this.strip?.contents
    return contents?.isDestroyed() ? undefined : contents
  }

  show(label: string, address: string): void {
    const window = this.window ?? this.create()
    window.setTitle(label)
    this.place?.restoreSize()
    this.play(window, address)
    if (!window.isVisible()) {
      window.showInactive()
      this.place?.report('after it was shown')
    }
    window.moveTop()
    this.pointerTimer ??= setInterval(() => this.followPointer(), pointerPollMs)
  }

  bringToFront(): void {
    const { window, player } = this
    if (!window) return
    // Whoever asks for the stream waits for no renewal.
    if (player?.isLost) this.loadAgain()
    if (!window.isVisible()) window.showInactive()
    window.moveTop()
  }

  load(address: string): void {
    // Brings a lost page back by itself.
    this.playerRenewal.cancel()
    this.player?.load(address)
  }

  setPinned(isPinned: boolean): void {
    const { window } = this
    if (isPinned) window?.setAlwaysOnTop(true, 'floating')
    else window?.setAlwaysOnTop(false)
  }

  setSize(size: StreamWindowSize): void {
    const { window } = this
    if (!window || window.isFullScreen()) return
    const { x, y } = window.getBounds()
    const { workArea } = screen.getDisplayMatching(window.getBounds())
    const bounds = clampInto({ x, y, ...StreamWindowSize.contentSize(size) }, workArea)
    this.place?.put(bounds, `after ${StreamWindowSize.label(size)}`)
    this.options.state.setStreamWindow(bounds)
  }

  closeWindow(): void {
    this.window?.close()
  }

  tearDown(): void {
    const { player, window } = this
    this.playerRenewal.cancel()
    this.player = undefined
    this.isHovered = false
    this.applyStrip()
    if (!player) return
    window?.contentView.removeChildView(player.view)
    player.end()
  }

  /** The program quits: nobody is told. */
  destroy(): void {
    const { window } = this
    this.place?.putDown()
    this.leave()
    window?.destroy()
  }

  private get window(): BaseWindow | undefined {
    return this.current?.isDestroyed() ? undefined : this.current
  }

  private create(): BaseWindow {
    const { state, current, platform = process.platform } = this.options
    const { pinned, size } = current()
    const { width: minWidth, height: minHeight } = StreamWindowSize.minimumContentSize
    const place = streamWindowBounds(
      state.streamWindow,
      size,
      screen.getPrimaryDisplay().workArea,
      screen.getAllDisplays().map(({ workArea }) => workArea),
    )
    const window = new BaseWindow({
      ...place,
      minWidth,
      minHeight,
      show: false,
      frame: false,
      resizable: true,
      minimizable: false,
      maximizable: false,
      fullscreenable: true,
      skipTaskbar: true,
      backgroundColor: '#000000',
      // Linux counts the shadow of any other frameless window into the proportions that this one keeps.
      transparent: platform === 'linux',
      title: 'Tallyfin stream',
    })
    window.contentView.setBackgroundColor('#000000')
    this.current = window
    this.place = new StreamPlace(window, place, this.options)
    this.setPinned(pinned)

    this.putStrip(window)
    this.listenTo(window)
    this.options.onCreated(window)
    return window
  }

  private listenTo(window: BaseWindow): void {
    window.on('resize', () => this.layOut(window))
    window.on('focus', () => {
      if (!this.player?.contents.isFocused()) this.focusStrip()
    })
    window.on('closed', () => {
      if (this.current !== window) return
      this.current = undefined
      this.options.onClosed()
      this.leave()
    })
  }

  /** Forgets the window with all that was in it. */
  private leave(): void {
    clearInterval(this.pointerTimer)
    this.pointerTimer = undefined
    this.stripRenewal.cancel()
    this.tearDown()
    this.strip?.end()
    this.strip = undefined
    this.current = undefined
    this.place = undefined
  }

  // --- the views ---

  /** In a page of its own, under the strip. The one before ends with its sound. */
  private play(window: BaseWindow, address: string): void {
    const { allowsMainFrame, serverBaseURL, log } = this.options
    this.tearDown()
    const onFullScreenChange = () => this.applyStrip()
    const onLost = () => {
      if (this.player === player) this.playerRenewal.ask()
    }
    const player = new StreamPlayer({ allowsMainFrame, serverBaseURL, onFullScreenChange, onLost, log })
    this.player = player
    onNextPane(player.contents, () => this.focusStrip())
    // A page may close itself, and nothing would be left but its frame.
    player.contents.on('destroyed', () => {
      if (this.player === player) this.closeWindow()
    })
    window.contentView.addChildView(player.view, 0)
    this.layOut(window)
    player.load(address)
  }

  /** In the page that is there: the runtime keeps every page's session in memory until the program ends. */
  private loadAgain(): void {
    if (this.player) this.load(this.player.address)
  }

  /** A new strip, in place of the one before. */
  private putStrip(window: BaseWindow): void {
    const { strip: before } = this
    if (before) {
      window.contentView.removeChildView(before.view)
      before.end()
    }
    const strip = new StreamStrip({ onFocusChange: () => this.applyStrip(), log: this.options.log })
    this.strip = strip
    onNextPane(strip.contents, () => this.player?.contents.focus())
    strip.contents.on('render-process-gone', () => {
      if (this.strip === strip) this.stripRenewal.ask()
    })
    window.contentView.addChildView(strip.view)
    this.layOut(window)
  }

  private layOut(window: BaseWindow): void {
    const [width = 0, height = 0] = window.getContentSize()
    this.player?.view.setBounds({ x: 0, y: 0, width, height })
    this.strip?.view.setBounds(streamStripBounds({ width }))
  }

  /** A hidden strip takes no click that is meant for the player. */
  private applyStrip(): void {
    const { strip, player, isHovered } = this
    strip?.view.setVisible(!player?.isFullScreen && (isHovered || strip.hasFocus))
  }

  private focusStrip(): void {
    const { strip, player } = this
    if (!strip || strip.contents.isDestroyed() || player?.isFullScreen) return
    // Only what is seen can take the focus.
    strip.hasFocus = true
    this.applyStrip()
    strip.contents.focus()
  }

  private followPointer(): void {
    const { window } = this
    if (!window?.isVisible()) return
    const isHovered = contains(window.getBounds(), screen.getCursorScreenPoint())
    if (isHovered === this.isHovered) return
    this.isHovered = isHovered
    this.applyStrip()
  }
}

/** F6 goes to the next pane, as elsewhere on the desktop. The page doesn't hear of it. */
function onNextPane(page: WebContents, go: () => void): void {
  page.on('before-input-event', (event, { type, key }) => {
    if (type !== 'keyDown' || key !== 'F6') return
    event.preventDefault()
    go()
  })
}
