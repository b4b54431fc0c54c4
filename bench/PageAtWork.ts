import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { Chromium, type Session } from '../host/browser/Chromium'
import { bundlePage } from '../scripts/headless.mjs'

/** What a page's own work is made of. */
const duties = ['ScriptDuration', 'RecalcStyleDuration', 'LayoutDuration']

/** A page as it is built, of which every step can be measured. */
export class PageAtWork {
  private constructor(
    private readonly line: Session,
    readonly close: () => Promise<void>,
  ) {}

  /** Opens the `index.html` of a folder in a browser without a window. */
  static async open(folder: string): Promise<PageAtWork> {
    const { file, remove } = await bundlePage(folder)
    const profile = mkdtempSync(join(tmpdir(), 'tallyfin-browser-'))
    const browser = new Chromium(profile, profile, ['--headless=new', '--ozone-platform=headless'])
    const close = async () => {
      await browser.close()
      rmSync(profile, { recursive: true, force: true })
      remove()
    }
    const { root } = browser
    const { targetId } = await root.send<{ targetId: string }>('Target.createTarget', { url: 'about:blank' })
    const attached = { targetId, flatten: true }
    const { sessionId } = await root.send<{ sessionId: string }>('Target.attachToTarget', attached)
    const line = root.sibling(sessionId)
    await line.send('Page.enable')
    const size = { width: 1000, height: 800, deviceScaleFactor: 1, mobile: false }
    await line.send('Emulation.setDeviceMetricsOverride', size)
    // The thread's own time: another program may be in the way.
    await line.send('Performance.enable', { timeDomain: 'threadTicks' })
    const loaded = new Promise((done) => line.on('Page.loadEventFired', done))
    await line.send('Page.navigate', { url: pathToFileURL(file).href })
    await loaded
    return new PageAtWork(line, close)
  }

  /** Calls a function that the page has put on its window. */
  async call(name: string): Promise<void> {
    const options = { expression: `${name}()`, awaitPromise: true }
    const { exceptionDetails: failure } = await this.line.send<{
      exceptionDetails?: { text: string; exception?: { description?: string } }
    }>('Runtime.evaluate', options)
    if (failure) throw new Error(failure.exception?.description ?? failure.text)
  }

  /** The milliseconds that the page works while a function of its own runs, without any waiting. */
  async work(name: string): Promise<number> {
    const before = await this.worked()
    await this.call(name)
    return (await this.worked()) - before
  }

  private async worked(): Promise<number> {
    const { metrics } = await this.line.send<{ metrics: { name: string; value: number }[] }>(
      'Performance.getMetrics',
    )
    const seconds = metrics.map(({ name, value }) => (duties.includes(name) ? value : 0))
    return 1000 * seconds.reduce((sum, value) => sum + value, 0)
  }
}
