/**
 * Drives the built app as a person would, on a display and with a data folder of its own.
 *
 *   const app = await App.start()                      // options: args, env, data, size
 *   const main = await app.page('app')                 // waits for the window that draws this view
 *   await main.click('button', 'Settings')             // a real click on the first match with this text
 *   await main.type('arsenal')                         // real keys, into whatever has the focus
 *   await main.press('Control+k')
 *   await main.until(() => document.querySelector('h1')?.textContent === 'Settings')
 *   await main.closeByMouse()                          // the system's own close button
 *   const width = await main.evaluate(() => innerWidth)    // values may be passed after the function
 *   const { bounds, states } = await main.window()     // as the X server has them
 *   await app.main(({ app }) => app.emit('open-url', ...)) // runs in the main process, given `electron`
 *   await app.main(({ records }) => records.notifications.at(-1)?.emit('click'))  // also trays, menus, calls
 *   await main.picture('settings')                     // out/pictures/settings.png; app.picture: the screen
 *   await app.stop()                                   // quits in order; everything it started is gone
 *
 * Build first (`npm run build`), or run the tests by `npm run e2e [name]`, which does.
 */
import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import type * as Electron from 'electron'
import type { XTestExtension } from 'x11'
import type { records } from '../host/records'
import { startDisplay } from '../scripts/display.mjs'
import { Screen, type ScreenWindow } from '../scripts/Screen.mjs'
import { Keyboard } from './Keyboard'

/** The runtime's API, and what it keeps of notifications, menus and the tray, which nobody sees here. */
type Runtime = typeof Electron & { records: typeof records }

export interface AppOptions {
  args?: string[]
  env?: Record<string, string>
  /** A data folder to start with, kept afterwards. By default a new one that goes with the app. */
  data?: string
  size?: { width: number; height: number }
}

const root = resolve(import.meta.dirname, '..')
const patience = 15_000

export class App {
  /** What the app wrote to its standard output and error. */
  output = ''
  readonly ended: Promise<number | null>
  private lastCall = 0

  private constructor(
    readonly data: string,
    readonly display: Awaited<ReturnType<typeof startDisplay>>,
    readonly screen: Screen,
    readonly test: XTestExtension,
    readonly keyboard: Keyboard,
    readonly process: ChildProcess,
    private readonly ownsData: boolean,
  ) {
    this.ended = once(process, 'exit').then(([code]) => code as number | null)
    for (const stream of [process.stdout, process.stderr]) {
      stream?.setEncoding('utf8').on('data', (text: string) => {
        this.output += text
      })
    }
  }

  static async start(options: AppOptions = {}): Promise<App> {
    const data = options.data ?? mkdtempSync(join(tmpdir(), 'tallyfin-'))
    const display = await startDisplay(options.size)
    const screen = await Screen.connect(display.address)
    const test = await new Promise<XTestExtension>((resolve, reject) => {
      screen.X.require('xtest', (error, found) => (error ? reject(error) : resolve(found)))
    })
    const keyboard = await Keyboard.of(screen, test)
    const child = launch(data, display.address, options)
    return new App(data, display, screen, test, keyboard, child, options.data === undefined)
  }

  /** Starts the app once more with the same data folder; ends when that start has handed over. */
  async startAgain(...args: string[]): Promise<number | null> {
    const [code] = await once(launch(this.data, this.display.address, { args }), 'exit')
    return code as number | null
  }

  /** Runs a function in the main process. It sees nothing but what it is given. */
  main<Values extends unknown[], Result>(
    run: (electron: Runtime, ...values: Values) => Result | Promise<Result>,
    ...values: Values
  ): Promise<Result> {
    this.lastCall += 1
    const id = this.lastCall
    return new Promise((resolve, reject) => {
      const late = setTimeout(() => reject(new Error(`No answer to ${run}\n${this.output}`)), patience)
      const take = (reply: { id: number; value?: Result; error?: string }) => {
        if (reply.id !== id) return
        clearTimeout(late)
        this.process.off('message', take)
        if (reply.error === undefined) resolve(reply.value as Result)
        else reject(new Error(reply.error))
      }
      this.process.on('message', take)
      this.process.send({ id, code: String(run), values }, (error) => error && reject(error))
      void this.ended.then(() => reject(new Error(`The app has ended.\n${this.output}`)))
    })
  }

  /** The page that draws a view, once it has loaded. */
  async page(view: string): Promise<Page> {
    const id = await this.until(`a window with the view "${view}"`, () =>
      this.main(({ webContents }, view) => {
        const found = webContents
          .getAllWebContents()
          .find(
            (page) =>
              !page.isLoading() && new URL(page.getURL() || 'about:blank').searchParams.get('view') === view,
          )
        return found?.id
      }, view),
    )
    return new Page(this, id)
  }

  /** Asks again and again until there is an answer. */
  async until<T>(what: string, ask: () => Promise<T | undefined | null | false>): Promise<T> {
    const end = Date.now() + patience
    for (;;) {
      const found = await ask()
      if (found || found === 0) return found
      if (Date.now() > end) throw new Error(`Waited in vain for ${what}.\n${this.output}`)
      await new Promise((resolve) => setTimeout(resolve, 20))
    }
  }

  /** Saves a picture of the whole screen and gives its path. */
  async picture(name: string): Promise<string> {
    return save(name, await this.screen.picture())
  }

  async stop(): Promise<void> {
    if (this.process.exitCode === null && this.process.signalCode === null) {
      this.process.kill('SIGTERM')
      const late = setTimeout(() => this.process.kill('SIGKILL'), patience)
      await this.ended
      clearTimeout(late)
    }
    this.screen.close()
    await this.display.stop()
    if (this.ownsData) rmSync(this.data, { recursive: true, force: true })
  }
}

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
      ({ webContents }, id, code) => webContents.fromId(id)!.executeJavaScript(code) as Promise<Result>,
      this.id,
      code,
    )
  }

  until<Values extends unknown[], Result>(
    run: (...values: Values) => Result | undefined | null | false,
    ...values: Values
  ): Promise<Result> {
    return this.app.until(String(run), () => this.evaluate(run, ...values))
  }

  /** Clicks the first element that matches, has this text, and lies open under the pointer. */
  async click(selector: string, text = ''): Promise<void> {
    await this.point(selector, text)
    this.pressButton()
  }

  /** Clicks the close button, which the system draws over the page. */
  async closeByMouse(): Promise<void> {
    const { x, y, width } = (await this.window()).bounds
    this.app.test.FakeInput(this.app.test.MotionNotify, 0, 0, 0, x + width - 23, y + 24)
    this.pressButton()
  }

  private pressButton(): void {
    const { ButtonPress, ButtonRelease, FakeInput } = this.app.test
    FakeInput(ButtonPress, 1, 0, 0, 0, 0)
    FakeInput(ButtonRelease, 1, 0, 0, 0, 0)
  }

  /** Moves the pointer over an element. */
  async point(selector: string, text = ''): Promise<void> {
    // A page is laid out before its window is on the screen.
    await this.window()
    const { x, y } = await this.until(
      (selector, text) => {
        for (const element of document.querySelectorAll(selector)) {
          if (!element.textContent?.includes(text)) continue
          const { left, top, width, height } = element.getBoundingClientRect()
          const [x, y] = [left + width / 2, top + height / 2]
          if (!element.contains(document.elementFromPoint(x, y))) continue
          return { x: Math.round(screenX + x), y: Math.round(screenY + y) }
        }
        return undefined
      },
      selector,
      text,
    )
    this.app.test.FakeInput(this.app.test.MotionNotify, 0, 0, 0, x, y)
  }

  async type(text: string): Promise<void> {
    this.app.keyboard.type(text)
  }

  async press(keys: string): Promise<void> {
    this.app.keyboard.press(keys)
  }

  /** The page's window as the X server has it; fails while it is hidden. */
  async window(): Promise<ScreenWindow> {
    const source = await this.app.main(({ BaseWindow, webContents }, id) => {
      const page = webContents.fromId(id)
      const shows = (place: object) => 'webContents' in place && place.webContents === page
      const window = BaseWindow.getAllWindows().find(
        (window) => shows(window) || window.contentView.children.some(shows),
      )
      return window!.getMediaSourceId()
    }, this.id)
    const id = Number(source.split(':')[1])
    return this.app.until('the window on the screen', async () =>
      (await this.app.screen.windows()).find((window) => window.id === id),
    )
  }

  /** Saves a picture of the page's window and gives its path. */
  async picture(name: string): Promise<string> {
    return save(name, await this.app.screen.picture(await this.window()))
  }
}

function launch(data: string, display: string, { args = [], env = {} }: AppOptions): ChildProcess {
  return spawn(process.execPath, [root, `--user-data-dir=${data}`, ...args], {
    env: { ...process.env, DISPLAY: display, ...env },
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
    serialization: 'advanced',
  })
}

function save(name: string, png: Buffer): string {
  const path = join(root, 'out/pictures', `${name}.png`)
  mkdirSync(join(root, 'out/pictures'), { recursive: true })
  writeFileSync(path, png)
  return path
}
