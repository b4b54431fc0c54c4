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
  private readonly openers = new Map<string, OpenedPage>()
  /** The one that the browser itself has opened: above its pages there is nothing. */
  private readonly bare: Promise<OpenedPage>
  private last: Promise<unknown>
  private attached: (page: Attached) => void = () => {}
  /** Opened while the app makes itself ready, because most starts show a window at once. */
  private first: Promise<OpenedPage> | undefined

  constructor(
    private readonly browser: Chromium,
    private readonly windows: WindowCatcher,
  ) {
    const { root } = browser
    root.on<Attached>('Target.attachedToTarget', (page) => this.attached(page))
    root.on<Target>('Target.targetCrashed', ({ targetId }) => void this.revive(targetId))
    root.on<Target>('Target.targetDestroyed', ({ targetId }) => this.forgetOpener(targetId))
    this.bare = this.next(() => true)
    this.last = this.bare.then((opener) => this.openers.set('', opener))
    root.tell('Target.setAutoAttach', {
      autoAttach: true,
      waitForDebuggerOnStart: true,
      flatten: true,
      filter: [{ type: 'page' }],
    })
    this.first = this.open('')
  }

  /** Settles when pages can be opened. */
  async ready(): Promise<void> {
    await this.bare
  }

  /** Pages of different stores of data share nothing; the one named '' is kept on disk. */
  open(store: string): Promise<OpenedPage> {
    const { first } = this
    if (first && store === '') {
      this.first = undefined
      return first
    }
    const opened = this.last.then(() => this.openFrom(store))
    this.last = opened.catch(() => {})
    return opened
  }

  async clearCache(store: string): Promise<void> {
    await this.openers.get(store)?.session.send('Network.clearBrowserCache')
  }

  /** The store may go afterwards: under a page that is still being opened it would keep all later ones waiting. */
  async forget(store: string): Promise<void> {
    await this.last
    this.openers.delete(store)
  }

  private async openFrom(store: string): Promise<OpenedPage> {
    const opener = this.openers.get(store) ?? (await this.makeOpener(store))
    const page = this.next(({ openerId }) => openerId === opener.targetId)
    const lost = opener.session
      .send('Runtime.evaluate', {
        expression: `open('about:blank', '', 'popup,noopener,width=500,height=400')`,
        userGesture: true,
      })
      .then(
        () => new Promise<undefined>(() => {}),
        () => undefined,
      )
    const opened = await Promise.race([page, lost])
    if (!opened) return this.openFrom(store)
    return opener === (await this.bare) ? opened : { ...opened, inset: await controlsAbove(opened.session) }
  }

  private async makeOpener(store: string): Promise<OpenedPage> {
    const opener = this.next((target) => !target.openerId && (!store || target.browserContextId === store))
    const context = store ? { browserContextId: store } : {}
    this.browser.root.tell('Target.createTarget', { url: 'about:blank', newWindow: true, ...context })
    this.openers.set(store, await opener)
    return opener
  }

  /** Whoever waits for a page of a crashed opener then asks it again. */
  private async revive(targetId: string): Promise<void> {
    void this.first?.then((first) => {
      if (first.targetId === targetId) this.first = undefined
    })
    const opener = [...this.openers.values()].find((one) => one.targetId === targetId)
    if (!opener) return
    await opener.session.send('Page.navigate', { url: 'about:blank' }).catch(() => {})
    opener.session.rejectCalls('The page has crashed.')
  }

  private forgetOpener(targetId: string): void {
    for (const [store, opener] of this.openers) if (opener.targetId === targetId) this.openers.delete(store)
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
    const opened = { session, targetId: targetInfo.targetId, window: await window, inset: 0 }
    this.windows.takeFocusFrom(opened.window)
    return opened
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
