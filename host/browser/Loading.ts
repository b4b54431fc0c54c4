import type { EventEmitter } from 'node:events'
import type { WebFrameMain } from '../WebFrameMain'
import type { Session } from './Chromium'
import { evaluate } from './evaluate'
import { loadError } from './netErrors'
import type { OpenedPage } from './PageOpener'

interface Load {
  url: string
  settle: (error?: Error) => void
}

/** What the service answered, which the browser tells the page alone. */
const answerStatus = `performance.getEntriesByType('navigation')[0]?.responseStatus || -1`

/** Where a page is, where it is on its way to, and the events of its way. */
export class Loading {
  url = ''
  isLoading = false
  isCrashed = false
  /** An address that the app itself asked for: no listener is asked about it. */
  private expected: string | undefined
  private load: Load | undefined

  constructor(
    private readonly page: Promise<OpenedPage>,
    private readonly mainFrame: WebFrameMain,
    /** The page's own emitter. */
    private readonly events: EventEmitter,
  ) {}

  /** Settles when the page has loaded, or can't be, or is sent somewhere else before. */
  async go(url: string, referrer?: string): Promise<void> {
    const address = URL.canParse(url) ? new URL(url).href : url
    this.abort()
    const loaded = new Promise<void>((resolve, reject) => {
      const load: Load = {
        url: address,
        settle: (error) => {
          if (this.load === load) this.load = undefined
          if (error) reject(error)
          else resolve()
        },
      }
      this.load = load
    })
    loaded.catch(() => {})
    const { load } = this
    this.url = address
    this.started()
    const { session } = await this.page
    if (this.load === load) this.expected = address
    const { errorText, loaderId } = await session
      .send<{ errorText?: string; loaderId?: string }>('Page.navigate', { url: address, referrer })
      .catch((error: Error) => ({ errorText: error.message, loaderId: undefined }))
    if (errorText) this.failed(load, errorText, address)
    // Only the part after "#" changed: the same document stays, and nothing is loaded.
    else if (!loaderId) this.finished()
    if (!errorText && !loaderId) this.stopped()
    // A page's window begins with a blank one, to which the browser's own keys would lead back.
    void loaded.then(() => session.tell('Page.resetNavigationHistory')).catch(() => {})
    return loaded
  }

  async reload(): Promise<void> {
    this.started()
    this.expected = this.url
    const { session } = await this.page
    if (this.isCrashed) session.tell('Page.navigate', { url: this.url })
    else session.tell('Page.reload')
  }

  /** Whether the app has sent the page to this address. */
  isExpected(url: string): boolean {
    const isExpected = this.expected === url
    if (isExpected) this.expected = undefined
    return isExpected
  }

  abort(): void {
    this.load?.settle(loadError('ERR_ABORTED', this.load.url))
  }

  async navigated(): Promise<void> {
    this.isCrashed = false
    const { url } = this.mainFrame
    if (url.startsWith('chrome-error:')) return
    this.url = url
    const { session } = await this.page
    const status = await evaluate(session, answerStatus, false).catch(() => -1)
    this.events.emit('did-navigate', {}, url, status)
  }

  /** Another address, in the same document. */
  navigatedInPage(frame: WebFrameMain): void {
    const isMainFrame = frame === this.mainFrame
    if (isMainFrame) this.url = frame.url
    this.events.emit('did-navigate-in-page', {}, frame.url, isMainFrame, 0, 0)
  }

  follow(session: Session): void {
    session.on('Page.domContentEventFired', () => this.events.emit('dom-ready'))
    session.on('Page.loadEventFired', () => this.finished())
    session.on<{ frameId: string }>('Page.frameStartedLoading', ({ frameId }) => {
      if (frameId === this.mainFrame.frameToken) this.started()
    })
    session.on<{ frameId: string }>('Page.frameStoppedLoading', ({ frameId }) => {
      if (frameId === this.mainFrame.frameToken) this.stopped()
    })
  }

  /** The page's process is gone. */
  crashed(): void {
    this.isCrashed = true
    this.load?.settle(loadError('ERR_FAILED', this.load.url))
    this.stopped()
  }

  private started(): void {
    if (this.isLoading) return
    this.isLoading = true
    this.events.emit('did-start-loading')
  }

  private finished(): void {
    if (!this.isLoading) return
    this.events.emit('did-finish-load')
    this.load?.settle()
  }

  /** A load that another one has replaced stops too, while the page goes on loading. */
  private stopped(): void {
    if (!this.isLoading || this.load) return
    this.isLoading = false
    this.events.emit('did-stop-loading')
  }

  private failed(load: Load | undefined, text: string, url: string): void {
    const error = loadError(text, url)
    const isLast = this.load === load
    load?.settle(error)
    if (!isLast) return
    this.events.emit('did-fail-load', {}, error.errno, error.code, url, true)
    this.stopped()
  }
}
