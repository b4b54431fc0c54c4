import type { WindowCatcher } from '../desktop/WindowCatcher'
import type { Chromium, Session } from './Chromium'

export interface OpenedPage {
  session: Session
  /** Names the page and its main frame. */
  targetId: string
  /** The X11 window it is drawn in. */
  window: number
  /** The height of what the browser draws above the page. */
  inset: number
}

interface Target {
  targetId: string
  openerId?: string
  browserContextId?: string
}

interface Attached {
  sessionId: string
  targetInfo: Target
}

/** Opens pages without any browser controls, one after the other. */
export class PageOpener {
  /** For each store of data a page that opens the others, and that nobody sees. */
  private readonly openers = new Map<string, Promise<OpenedPage>>()
  private last: Promise<unknown>
  private attached: (page: Attached) => void = () => {}
  /** Opened while the app makes itself ready, because most starts show a window at once. */
  private first: Promise<OpenedPage> | undefined

  constructor(
    private readonly browser: Chromium,
    private readonly windows: WindowCatcher,
  ) {
    browser.root.on<Attached>('Target.attachedToTarget', (page) => this.attached(page))
    const opener = this.next(() => true)
    this.openers.set('', opener)
    this.last = opener
    browser.root.tell('Target.setAutoAttach', {
      autoAttach: true,
      waitForDebuggerOnStart: true,
      flatten: true,
      filter: [{ type: 'page' }],
    })
    this.first = this.open('')
  }

  /** Settles when pages can be opened. */
  async ready(): Promise<void> {
    await this.openers.get('')
  }

  /** Pages of different stores of data share nothing; the one named '' is kept on disk. */
  open(store: string): Promise<OpenedPage> {
    const { first } = this
    if (first && store === '') {
      this.first = undefined
      return first
    }
    const opened = this.last.then(async () => {
      const { session, targetId } = await this.openerOf(store)
      const page = this.next(({ openerId }) => openerId === targetId)
      session.tell('Runtime.evaluate', {
        expression: `open('about:blank', '', 'popup,noopener,width=500,height=400')`,
        userGesture: true,
      })
      const opened = await page
      return store ? { ...opened, inset: await controlsAbove(opened.session) } : opened
    })
    this.last = opened.catch(() => {})
    return opened
  }

  /** The store has gone, with every page in it. */
  forget(store: string): void {
    this.openers.delete(store)
  }

  private openerOf(store: string): Promise<OpenedPage> {
    let opener = this.openers.get(store)
    if (!opener) {
      opener = this.next((target) => target.browserContextId === store)
      this.openers.set(store, opener)
      const target = { url: 'about:blank', browserContextId: store, newWindow: true }
      this.browser.root.tell('Target.createTarget', target)
    }
    return opener
  }

  private async next(isIt: (target: Target) => boolean): Promise<OpenedPage> {
    const window = this.windows.next()
    const { sessionId, targetInfo } = await new Promise<Attached>((resolve) => {
      this.attached = (page) => {
        if (!isIt(page.targetInfo)) return this.refuse(page)
        this.attached = (other) => this.refuse(other)
        resolve(page)
      }
    })
    const session = this.browser.session(sessionId)
    // A page that is kept waiting keeps the browser from opening it at all.
    session.tell('Runtime.runIfWaitingForDebugger')
    return { session, targetId: targetInfo.targetId, window: await window, inset: 0 }
  }

  /** A window that a page itself opens is closed before anyone sees it. */
  private refuse({ sessionId, targetInfo }: Attached): void {
    this.browser.session(sessionId).tell('Runtime.runIfWaitingForDebugger')
    this.browser.root.tell('Target.closeTarget', { targetId: targetInfo.targetId })
  }
}

/** Outside the first store the browser puts a line with the address above each page. */
async function controlsAbove(session: Session): Promise<number> {
  const { result } = await session.send<{ result: { value: number } }>('Runtime.evaluate', {
    expression: 'outerHeight - innerHeight',
  })
  return result.value
}
