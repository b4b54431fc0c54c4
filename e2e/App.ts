/**
 * Drives the built app as a person would. Each app has a data folder, a display and a service of its own,
 * and goes with its test, which fails when a page made an error.
 *
 *   const app = await App.start()                     // options: args, env, data, size, service, firstRun
 *   const main = await app.page('app')                // waits for the window that draws this view
 *   await main.click('button', 'Settings')            // a real click on the first match with these words
 *   await main.type('arsenal')                        // real keys, into whatever has the focus
 *   await main.press('Control+k')
 *   await expect.poll(() => main.text('h1')).toBe('Settings')
 *   await main.until('the score', () => document.querySelector('.score')?.textContent)
 *   const width = await main.evaluate(() => innerWidth)    // values may be passed after the function
 *   const { bounds, states } = await main.window()    // as the X server has them
 *   await main.closeByMouse()                         // the system's own close button
 *   await main.picture('settings')                    // out/pictures/settings.png; app.picture: the screen
 *
 *   await app.shown()                                 // tray, open menu and notifications, as text
 *   await app.main(({ person }) => person.choose('Quit Tallyfin'))     // see host/person.ts
 *   await app.main(({ app }) => app.emit('open-url', ...))    // runs in the main process, given `electron`
 *   await app.main(() => tallyfinTest?.sceneFacts())    // see src/main/shell/testHooks.ts
 *   app.service.script({ score: 'home', after: 1 })   // see service/LocalService.ts
 *   app.log()                                         // the log's lines, without their times
 *
 * Build first (`npm run build`), or run the tests by `npm run e2e [name]`, which does. `TALLYFIN_RUNTIME=electron`
 * before it runs them on the real runtime: see `realRuntime.ts`.
 */
import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { setTimeout as pass } from 'node:timers/promises'
import { onTestFinished } from 'vitest'
import type { XTestExtension } from 'x11'
import { arrangeMonitors } from '../host/monitors'
import { startDisplay } from '../scripts/display.mjs'
import { ask, Screen } from '../scripts/Screen.mjs'
import { LocalService } from '../service/LocalService'
import { Keyboard } from './Keyboard'
import { MainProcess, type Runtime } from './MainProcess'
import { Mouse } from './Mouse'
import { Page } from './Page'
import { runtimeCommand } from './realRuntime'

export interface AppOptions {
  args?: string[]
  env?: Record<string, string>
  /** A data folder to start with, kept afterwards. By default a new one that goes with the app. */
  data?: string
  /** Of the display. */
  size?: { width: number; height: number }
  /** Parts of it that are monitors of their own, by their names; the first is the primary one. */
  monitors?: Parameters<typeof arrangeMonitors>[2]
  service?: Parameters<typeof LocalService.start>[0]
  /** Leads the person through the first run, which every other app has behind it. */
  firstRun?: boolean
}

/** What one app has to itself. */
interface Place {
  data: string
  ownsData: boolean
  display: Awaited<ReturnType<typeof startDisplay>>
  screen: Screen
  service: LocalService
  env: Record<string, string>
}

const root = resolve(import.meta.dirname, '..')
const patienceMs = 60_000

export class App {
  /** What the app wrote to its standard output and error. */
  output = ''
  readonly ended: Promise<number | null>
  private readonly mainProcess: MainProcess
  private isStopped = false

  private constructor(
    private readonly place: Place,
    private readonly process: ChildProcess,
    readonly mouse: Mouse,
    readonly keyboard: Keyboard,
  ) {
    this.mainProcess = new MainProcess(process)
    this.ended = once(process, 'exit').then(([code]) => code as number | null)
    for (const stream of [process.stdout, process.stderr]) {
      stream?.setEncoding('utf8').on('data', (text: string) => {
        this.output += text
      })
    }
  }

  static async start(options: AppOptions = {}): Promise<App> {
    const display = await startDisplay(options.size)
    const screen = await Screen.connect(display.address)
    if (options.monitors) await arrangeMonitors(screen.X, screen.root, options.monitors)
    const place = {
      data: options.data ?? mkdtempSync(join(tmpdir(), 'tallyfin-')),
      ownsData: options.data === undefined,
      display,
      screen,
      service: await LocalService.start(options.service),
      env: options.env ?? {},
    }
    if (!options.firstRun) endFirstRun(place.data)
    const test = await ask<XTestExtension>((reply) => screen.X.require('xtest', reply))
    const keyboard = await Keyboard.of(screen, test)
    const app = new App(place, launch(place, options.args), new Mouse(test), keyboard)
    onTestFinished(async ({ task }) => {
      if (task.result?.state === 'fail') await app.tellOfFailure(task.name)
      await app.stop()
    })
    return app
  }

  get data(): string {
    return this.place.data
  }

  get screen(): Screen {
    return this.place.screen
  }

  get service(): LocalService {
    return this.place.service
  }

  /** The errors of its pages, which fail the test at its end unless it takes them away. */
  get pageErrors(): string[] {
    return this.mainProcess.pageErrors
  }

  /** Nobody reads the app's output any longer, as when its terminal is closed. */
  closeOutput(): void {
    for (const stream of [this.process.stdout, this.process.stderr]) stream?.destroy()
  }

  /** Starts the app once more in the same place; ends when that start has handed over. */
  async startAgain(...args: string[]): Promise<number | null> {
    const [code] = await once(launch(this.place, args), 'exit')
    return code as number | null
  }

  /** Runs a function in the main process. It sees nothing but what it is given. */
  main<Values extends unknown[], Result>(
    run: (runtime: Runtime, ...values: Values) => Result | Promise<Result>,
    ...values: Values
  ): Promise<Result> {
    return this.mainProcess.run(run, ...values)
  }

  /** The page that draws a view, once it has loaded. */
  async page(view: string): Promise<Page> {
    const views = () =>
      this.main(({ webContents }) =>
        webContents.getAllWebContents().map((page) => ({
          id: page.id,
          view: new URL(page.getURL() || 'about:blank').searchParams.get('view'),
          isLoading: page.isLoading(),
        })),
      )
    const found = await this.until(
      `a page with the view "${view}"`,
      async () => (await views()).find((page) => page.view === view && !page.isLoading),
      async () => `Open: ${JSON.stringify(await views())}`,
    )
    return new Page(this, found.id)
  }

  /** What the tray, the open menu and the notifications say, a line for each thing. */
  shown(): Promise<string> {
    return this.main(({ records }) => records.text())
  }

  /** The log's lines, without their times. */
  log(): string[] {
    const lines = readFileSync(join(this.data, 'logs/tallyfin.log'), 'utf8').trimEnd().split('\n')
    return lines.map((line) => line.slice(line.indexOf(' ') + 1))
  }

  /** Asks again and again until there is an answer. What is `seen` in its place is told when it was in vain. */
  async until<T>(
    what: string,
    ask: () => Promise<T | undefined | null | false>,
    seen?: () => Promise<string>,
  ): Promise<T> {
    // Made here, so that its stack leads to the test.
    const failure = new Error()
    const end = Date.now() + patienceMs
    for (;;) {
      const found = await ask()
      if (found || found === 0) return found
      if (Date.now() > end) {
        const instead = await seen?.().catch(String)
        failure.message = [`Waited in vain for ${what}.`, instead].filter(Boolean).join('\n')
        throw failure
      }
      await pass(20)
    }
  }

  /** Saves a picture of the whole screen and gives its path. */
  async picture(name: string): Promise<string> {
    return this.save(name, await this.screen.picture())
  }

  save(name: string, png: Buffer): string {
    const folder = join(root, 'out/pictures')
    const path = join(folder, `${name}.png`)
    mkdirSync(folder, { recursive: true })
    writeFileSync(path, png)
    return path
  }

  /** Ends the app in order, with everything it had to itself. The end of its test does so too. */
  async stop(): Promise<void> {
    if (this.isStopped) return
    this.isStopped = true
    const { data, ownsData, display, screen, service } = this.place
    const isKilled = await this.end()
    screen.close()
    await Promise.all([display.stop(), service.stop()])
    if (ownsData) rmSync(data, { recursive: true, force: true })
    if (isKilled) throw new Error(`The app did not end when it was told to.\n${this.output}`)
    if (this.pageErrors.length > 0) throw new Error(`Errors in pages:\n${this.pageErrors.join('\n')}`)
  }

  /** Whether it had to be killed. */
  private async end(): Promise<boolean> {
    let isKilled = false
    this.process.kill('SIGTERM')
    const late = setTimeout(() => {
      isKilled = true
      this.process.kill('SIGKILL')
    }, patienceMs)
    await this.ended
    clearTimeout(late)
    return isKilled
  }

  private async tellOfFailure(test: string): Promise<void> {
    if (this.isStopped) return
    // A display that has got stuck gives no picture.
    const picture = this.picture(`failed ${test.replaceAll(/\W+/g, ' ').trim()}`).catch(String)
    const path = await Promise.race([picture, pass(5000, 'none')])
    console.error(`The screen when it failed: ${path}\nThe app's output:\n${this.output}`)
  }
}

function endFirstRun(data: string): void {
  const path = join(data, 'settings.json')
  const settings = existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : {}
  writeFileSync(path, JSON.stringify({ onboardingCompletedAt: '2026-01-01T00:00:00Z', ...settings }))
}

function launch({ data, display, service, env }: Place, args: string[] = []): ChildProcess {
  const [program, ...first] = runtimeCommand
  return spawn(program, [...first, root, `--user-data-dir=${data}`, ...args], {
    env: {
      ...process.env,
      DISPLAY: display.address,
      TALLYFIN_SERVER_BASE_URL: service.url,
      // What the program keeps outside its data folder: menu entries and what starts with the session.
      XDG_CONFIG_HOME: join(data, 'config'),
      XDG_DATA_HOME: join(data, 'share'),
      // The desktop of whoever runs the tests gets no tray icon.
      DBUS_SESSION_BUS_ADDRESS: 'disabled:',
      ...env,
    },
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
    serialization: 'advanced',
  })
}
