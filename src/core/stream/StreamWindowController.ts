import { adding } from '../base/instants'
import { sameValue, withoutUndefined } from '../base/values'
import type { Schedule } from '../desktop/timers'
import type { SettingsStore } from '../settings/SettingsStore'
import type { StreamWindowSize } from '../settings/StreamWindowSize'
import { StreamTarget } from './StreamTarget'
import type { StreamWindowShell } from './StreamWindowShell'
import type { StreamWindowState } from './StreamWindowState'

/** Seconds for which the window stays open once its match is over. */
const closeDelay = 600

/** Plays one match's stream at a time, and closes the window after the match. */
export class StreamWindowController {
  /** Told every change of the state. */
  onChange?: (state: StreamWindowState) => void
  /** Told when another match opens, and when the open one closes, whatever closed it. */
  onMatchChange?: () => void

  /** Streams play in the program's own window. */
  readonly playsStreams: boolean = true

  private current: StreamWindowState
  private cancelClose = () => {}

  constructor(
    private readonly settings: Pick<SettingsStore, 'settings'>,
    /** The service's base URL: the player loads its embed pages and nothing else. */
    private readonly base: string,
    private readonly shell: StreamWindowShell,
    private readonly schedule: Schedule,
  ) {
    const { streamWindowSize, streamWindowPinned } = settings.settings
    this.current = { muted: false, pinned: streamWindowPinned, size: streamWindowSize }
  }

  get state(): StreamWindowState {
    return this.current
  }

  get openEventId(): string | undefined {
    return this.current.eventId
  }

  open(eventId: string, target: StreamTarget): void {
    const isSameMatch = this.openEventId === eventId
    if (isSameMatch && StreamTarget.equals(this.current.target, target) && this.shell.isVisible) {
      this.shell.bringToFront()
      return
    }
    this.cancelClose()
    // The old player goes first, so that two never play at once.
    this.shell.tearDown()
    this.change({ eventId, target, muted: false, closeAt: undefined })
    this.shell.show(target.label, this.pageOf(target))
    if (!isSameMatch) this.onMatchChange?.()
  }

  /** The window has no hold on the player's sound: the page loads again with the player's own mute. */
  setMuted(muted: boolean): void {
    const { target } = this.current
    if (!target || this.current.muted === muted) return
    this.change({ muted })
    this.shell.load(this.pageOf(target, muted))
  }

  setPinned(pinned: boolean): void {
    if (this.current.pinned === pinned) return
    this.change({ pinned })
    this.shell.setPinned(pinned)
    this.settings.settings = { ...this.settings.settings, streamWindowPinned: pinned }
  }

  /** The size already chosen counts too: the window may have been dragged to another. */
  setSize(size: StreamWindowSize): void {
    this.change({ size })
    this.settings.settings = { ...this.settings.settings, streamWindowSize: size }
    this.shell.setSize(size)
  }

  /** The open match was seen finished or cancelled. Only the first word of it counts. */
  matchEnded(at: number): void {
    if (this.openEventId === undefined || this.current.closeAt !== undefined) return
    this.change({ closeAt: adding(at, closeDelay) })
    this.cancelClose = this.schedule(closeDelay, () => this.close())
  }

  closeIfDue(now: number): void {
    const { closeAt } = this.current
    if (closeAt !== undefined && now >= closeAt) this.close()
  }

  close(): void {
    if (this.shell.isVisible) this.shell.closeWindow()
    else this.windowWillClose()
  }

  /** The window reports that it closes. */
  windowWillClose(): void {
    const wasOpen = this.openEventId !== undefined
    this.cancelClose()
    this.shell.tearDown()
    this.change({ eventId: undefined, target: undefined, muted: false, closeAt: undefined })
    if (wasOpen) this.onMatchChange?.()
  }

  /** A link inside the player must not turn the window into a browser. */
  allowsMainFrame(url: string): boolean {
    const { target } = this.current
    if (url === 'about:blank') return true
    return target !== undefined && [false, true].some((muted) => url === this.pageOf(target, muted))
  }

  private pageOf(target: StreamTarget, muted = false): string {
    return StreamTarget.embedURL(target, this.base, muted)
  }

  private change(edit: Partial<StreamWindowState>): void {
    const next = withoutUndefined({ ...this.current, ...edit })
    if (sameValue(next, this.current)) return
    this.current = next
    this.onChange?.(next)
  }
}
