import type { ScreenWindow } from '../scripts/Screen.mjs'
import type { App } from './App'
import type { MouseButton } from './Mouse'

/** In pixels of the page. */
interface Spot {
  x: number
  y: number
  scale: number
}

/** One page of the app, in whatever window it is shown. */
export class Page {
  constructor(
    private readonly app: App,
    readonly id: number,
  ) {}

  /** Runs a function in the page. It sees nothing but what it is given. */
  evaluate<Values extends unknown[], Result>(
    run: (...values: Values) => Result | Promise<Result>,
    ...values: Values
  ): Promise<Result> {
    const code = `(${run})(...${JSON.stringify(values)})`
    return this.app.main(
      ({ webContents }, id, code) =>
        new Promise<Result>((resolve, reject) => {
          const page = webContents.fromId(id)
          const closed = () => reject(new Error('The page has closed.'))
          if (!page) return closed()
          // The real runtime gives no answer for a page that closes meanwhile.
          page.once('destroyed', closed)
          const answer = page.executeJavaScript(code).then(resolve, reject)
          void answer.finally(() => page.off('destroyed', closed))
        }),
      this.id,
      code,
    )
  }

  /** Asks the page again and again until there is an answer. `what` says what is awaited. */
  until<Values extends unknown[], Result>(
    what: string,
    run: (...values: Values) => Result | undefined | null | false,
    ...values: Values
  ): Promise<Result> {
    return this.waitFor(what, () => this.evaluate(run, ...values))
  }

  /** The text of the first element that matches, as a person reads it; `undefined` where there is none. */
  async text(selector = 'body'): Promise<string | undefined> {
    return (await this.texts(selector))[0]
  }

  /** The texts of all elements that match. */
  texts(selector: string): Promise<string[]> {
    return this.evaluate((selector) => {
      const elements = Array.from(document.querySelectorAll<HTMLElement>(selector))
      // biome-ignore lint/performance/useDomNodeTextContent: what is hidden isn't read
      return elements.map((element) => element.innerText)
    }, selector)
  }

  /**
   * Clicks the first element that matches, has this text or label, and lies open under the pointer.
   * Ends when the page has heard it.
   */
  async click(selector: string, text = '', button: MouseButton = 'left'): Promise<void> {
    await this.point(selector, text)
    await this.hears('pointerup', () => {
      this.app.mouse.click(button)
      return 1
    })
  }

  /** Moves the pointer over an element, and waits until the page has it there. */
  async point(selector: string, text = ''): Promise<void> {
    let moves = 0
    await this.waitFor(`the pointer to lie on ${selector} ${JSON.stringify(text)}`, async () => {
      const spot = await this.evaluate(spotOf, selector, text)
      if (!spot || (spot.isPointedAt && moves > 0)) return spot !== undefined
      const { x, y } = await this.onScreen(spot)
      // A pointer that rests would tell the page nothing.
      this.app.mouse.move(x + (moves % 2), y)
      moves += 1
      return false
    })
  }

  /** Where an element lies on the screen, for a pointer that the page may not hear: on a title bar, beside an open menu. */
  async place(selector: string): Promise<{ x: number; y: number }> {
    return this.onScreen(await this.until(`${selector} to lie open`, spotOf, selector, ''))
  }

  /** Clicks the close button, which the system draws over the page. */
  async closeByMouse(): Promise<void> {
    const { x, y, width } = (await this.window()).bounds
    this.app.mouse.move(x + width - 23, y + 24)
    this.app.mouse.click()
  }

  type(text: string): Promise<void> {
    return this.strike(() => this.app.keyboard.type(text))
  }

  /** For example "Enter", "a" or "Control+Shift+k". */
  press(keys: string): Promise<void> {
    return this.strike(() => this.app.keyboard.press(keys))
  }

  /**
   * Waits until the main window's page has drawn its first screen and given its heading the focus. It hears no key
   * before, so a test that begins by a key begins here.
   */
  async arrives(): Promise<void> {
    await this.until('the heading to have the focus', () => document.activeElement?.tagName === 'H1')
  }

  /** Goes from control to control by a key until one has this name. */
  async reach(name: string, key = 'Tab'): Promise<void> {
    const passed = []
    while (passed.length < 60) {
      const focused = await this.evaluate(focusedName)
      if (focused.includes(name)) return
      passed.push(focused)
      await this.press(key)
    }
    throw new Error(`The key ${key} doesn't lead to "${name}". It led to: ${passed.join(', ')}`)
  }

  /** The page's window as the X server has it; waits for one that isn't on the screen. */
  async window(): Promise<ScreenWindow> {
    return (await this.stand()).window
  }

  /** Saves a picture of the page's window and gives its path. */
  async picture(name: string): Promise<string> {
    return this.app.save(name, await this.app.screen.picture(await this.window()))
  }

  private async onScreen({ x, y, scale }: Spot): Promise<{ x: number; y: number }> {
    // While a window is new its page doesn't know where it stands. The X server does.
    const { window, view } = await this.stand()
    return { x: window.bounds.x + view.x * scale + x, y: window.bounds.y + view.y * scale + y }
  }

  /** The window that shows the page, and where in it the page begins. */
  private async stand(): Promise<{ window: ScreenWindow; view: { x: number; y: number } }> {
    const found = await this.app.main(({ BaseWindow, webContents }, id) => {
      const page = webContents.fromId(id)
      const placeIn = (view: Electron.View, x = 0, y = 0): { x: number; y: number } | undefined => {
        if ('webContents' in view && view.webContents === page) return { x, y }
        for (const child of view.children) {
          const { x: left, y: top } = child.getBounds()
          const place = placeIn(child, x + left, y + top)
          if (place) return place
        }
        return undefined
      }
      for (const window of BaseWindow.getAllWindows()) {
        // A window that was made for one page doesn't have it among its views.
        const isOwn = 'webContents' in window && window.webContents === page
        const view = isOwn ? { x: 0, y: 0 } : placeIn(window.contentView)
        if (view) return { view, source: window.getMediaSourceId() }
      }
      throw new Error('No window shows the page.')
    }, this.id)
    const id = Number(found.source.split(':')[1])
    const window = await this.app.until('the window to be on the screen', () => this.app.screen.window(id))
    return { window, view: found.view }
  }

  private async strike(keys: () => number): Promise<void> {
    await this.waitFor('the page to have the focus', () => this.isFocused())
    await this.hears('keyup', keys)
  }

  /** Waits until the page has heard all that was done, so that nothing that follows overtakes it. */
  private async hears(event: 'pointerup' | 'keyup', act: () => number): Promise<void> {
    const before = await this.evaluate(heard, event)
    const awaited = before.count + act()
    await this.waitFor(`the page to hear of ${event}`, async () => {
      // What was done may have closed the page, loaded another or given the focus away.
      const now = await this.evaluate(heard, event).catch(() => undefined)
      if (now?.document !== before.document || now.isDeaf || now.count >= awaited) return true
      if (event === 'keyup') return !(await this.isFocused())
      // An open menu may keep the pointer to itself.
      return this.app.main(({ records }) => records.menus.length > 0)
    })
  }

  private isFocused(): Promise<boolean> {
    return this.app.main(({ webContents }, id) => webContents.fromId(id)?.isFocused() ?? false, this.id)
  }

  /** When it was in vain, the page's text is told with it. */
  private waitFor<T>(what: string, ask: () => Promise<T | undefined | null | false>): Promise<T> {
    return this.app.until(what, ask, async () => `The page shows:\n${await this.text()}`)
  }
}

// These run in the page.

/** The middle of an element that can be clicked now, in pixels. */
function spotOf(selector: string, text: string) {
  const matches = Array.from(document.querySelectorAll(selector)).filter(
    (element) =>
      !element.matches(':disabled') &&
      [element.textContent, element.getAttribute('aria-label')].some((words) => words?.includes(text)),
  )
  const scale = devicePixelRatio
  for (const element of matches) {
    const { left, top, width, height } = element.getBoundingClientRect()
    const [x, y] = [left + width / 2, top + height / 2]
    if (!element.contains(document.elementFromPoint(x, y))) continue
    return { x: x * scale, y: y * scale, scale, isPointedAt: element.matches(':hover') }
  }
  matches[0]?.scrollIntoView({ block: 'nearest', behavior: 'instant' })
  return undefined
}

function focusedName(): string {
  const focused = document.activeElement as HTMLInputElement
  const label = focused.getAttribute('aria-label') ?? focused.labels?.[0]?.textContent
  // What has controls in it, as a whole page that was given the focus, isn't named by them.
  return label ?? (focused.querySelector('a, button, input') ? '' : focused.textContent)
}

/** How often the page has heard of this since it was first asked, and which document it has. */
function heard(event: string) {
  const counts = globalThis as { heardEvents?: Record<string, number> }
  counts.heardEvents ??= {}
  const { heardEvents } = counts
  if (!(event in heardEvents)) {
    heardEvents[event] = 0
    addEventListener(event, () => (heardEvents[event]! += 1), true)
  }
  // The browser's own list of choices and inner frames keep what they hear to themselves.
  const isDeaf = ['SELECT', 'IFRAME'].includes(document.activeElement?.tagName ?? '')
  return { count: heardEvents[event]!, document: performance.timeOrigin, isDeaf }
}
