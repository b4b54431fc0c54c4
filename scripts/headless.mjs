// Opens pages of the sources in a browser without a window: it needs no display and no port, so many may run at once.
import { execFileSync } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { build } from 'vite'

/** Builds the folder's `index.html` with all it imports. Gives back the page's file and how to remove it. */
export async function bundlePage(folder, plugins = []) {
  // Pages import their type from there, and the app may never have been built.
  execFileSync(process.execPath, ['scripts/resources.mjs'], { stdio: 'inherit' })
  const outDir = mkdtempSync(join(tmpdir(), 'tallyfin-page-'))
  const remove = () => rmSync(outDir, { recursive: true, force: true })
  try {
    await build({
      configFile: false,
      logLevel: 'silent',
      root: folder,
      // Found from the file system too.
      base: './',
      plugins,
      build: { outDir, emptyOutDir: true, minify: false },
    })
  } catch (error) {
    remove()
    throw error
  }
  return { file: join(outDir, 'index.html'), remove }
}

/** Takes the class of `host/browser/Chromium.ts`, which only what is built can import. */
export function startBrowser(Chromium) {
  const profile = mkdtempSync(join(tmpdir(), 'tallyfin-browser-'))
  const switches = ['--headless=new', '--ozone-platform=headless', '--hide-scrollbars']
  const browser = new Chromium(profile, profile, switches)
  return {
    open: (file, size) => openPage(browser, file, size),
    async close() {
      await browser.close()
      rmSync(profile, { recursive: true, force: true })
    },
  }
}

async function openPage({ root: line }, file, { width, height, scale = 1, query = '', media = {} }) {
  const { targetId } = await line.send('Target.createTarget', { url: 'about:blank' })
  const { sessionId } = await line.send('Target.attachToTarget', { targetId, flatten: true })
  const page = line.sibling(sessionId)
  page.on('Runtime.exceptionThrown', ({ exceptionDetails }) => console.error(words(exceptionDetails)))
  await page.send('Runtime.enable')
  await page.send('Page.enable')
  let seen = height
  const resize = () => {
    const metrics = { width, height: seen, deviceScaleFactor: scale, mobile: false }
    return page.send('Emulation.setDeviceMetricsOverride', metrics)
  }
  await resize()
  const features = Object.entries(media).map(([name, value]) => ({ name, value }))
  await page.send('Emulation.setEmulatedMedia', { features })
  const loaded = new Promise((done) => page.on('Page.loadEventFired', done))
  await page.send('Page.navigate', { url: pathToFileURL(file).href + query })
  await loaded
  return {
    /** Calls a function that the page has put on its window. */
    async call(name, ...args) {
      const expression = `${name}(...${JSON.stringify(args)})`
      const options = { expression, awaitPromise: true, returnByValue: true }
      const { result, exceptionDetails } = await page.send('Runtime.evaluate', options)
      if (exceptionDetails) throw new Error(words(exceptionDetails))
      return result.value
    },
    /** Calls one, and tells for how many milliseconds the page worked meanwhile, without any waiting. */
    async work(name) {
      // The thread's own time: another program may be in the way.
      await page.send('Performance.enable', { timeDomain: 'threadTicks' })
      const before = await secondsWorked(page)
      await this.call(name)
      return 1000 * ((await secondsWorked(page)) - before)
    },
    /** Draws all that a selector finds as if it were pressed, hovered over or focused. */
    async force(selector, states) {
      await page.send('DOM.enable')
      await page.send('CSS.enable')
      const { root } = await page.send('DOM.getDocument')
      const { nodeIds } = await page.send('DOM.querySelectorAll', { nodeId: root.nodeId, selector })
      const force = (nodeId) => page.send('CSS.forcePseudoState', { nodeId, forcedPseudoClasses: states })
      await Promise.all(nodeIds.map(force))
    },
    /** The top of the page, or another part of it, as PNG. */
    async picture(height, part) {
      const clip = { x: 0, y: 0, width, height, scale: 1, ...part }
      // The browser's own way beyond the window's edge makes the page one pixel wide for a moment, and it shows.
      if (clip.y + height > seen) {
        seen = Math.ceil(clip.y + height)
        await resize()
      }
      const { data } = await page.send('Page.captureScreenshot', { clip })
      return Buffer.from(data, 'base64')
    },
  }
}

/** In its scripts, its styles and its layout. */
async function secondsWorked(page) {
  const duties = ['ScriptDuration', 'RecalcStyleDuration', 'LayoutDuration']
  const { metrics } = await page.send('Performance.getMetrics')
  return metrics.reduce((sum, { name, value }) => (duties.includes(name) ? sum + value : sum), 0)
}

function words({ exception, text }) {
  return exception?.description ?? text
}
