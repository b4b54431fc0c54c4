/*
 * Opens real windows on a small local server that gives the same page for every path, and checks
 * what comes of a page's wishes: to fill the screen, to open or close a window, to stay when it is
 * closed, and what is reported when it hangs. Where a test awaits a single event, it mostly
 * listens before the step that causes it; states that take a while to settle are checked with
 * `eventually`.
 */
import { once } from 'node:events'
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import { BaseWindow } from './BaseWindow'
import { BrowserWindow } from './BrowserWindow'
import { hangTimes } from './browser/HangWatch'
import { eventually } from './testing/eventually'
import { onDisplay } from './testing/onDisplay'

onDisplay()

let site: Server
let address: string
beforeAll(async () => {
  site = createServer((_request, response) => response.setHeader('content-type', 'text/html').end('<p>Page'))
  // Port 0 lets the system choose a free one, which is read from the server once it listens.
  await once(site.listen(0, '127.0.0.1'), 'listening')
  address = `http://127.0.0.1:${(site.address() as AddressInfo).port}/`
})
afterAll(() => site.close())
afterEach(() => {
  for (const window of BaseWindow.getAllWindows()) window.destroy()
})

const place = { x: 100, y: 100, width: 400, height: 300, frame: false }

test.each(['', 'other'])('a page of the session "%s" may ask for the whole screen', async (partition) => {
  const window = new BrowserWindow({ ...place, webPreferences: { partition } })
  await window.loadURL(address)
  const page = window.webContents
  // The page's own view of it: without a frame it has all 400 by 300 of the window, and 1440 by
  // 900 when it fills the screen.
  const size = () => page.executeJavaScript('[innerWidth, innerHeight, document.fullscreenElement !== null]')
  const heard: string[] = []
  for (const name of ['enter-html-full-screen', 'leave-html-full-screen']) {
    window.on(name, () => heard.push(name))
  }
  // The second argument runs the script as if the person had acted, without which a browser
  // refuses full screen.
  const ask = () => page.executeJavaScript('document.documentElement.requestFullscreen()', true)
  await ask()
  await eventually(async () => expect(await size()).toEqual([1440, 900, true]))
  await eventually(() => expect(window.isFullScreen()).toBe(true))
  await page.executeJavaScript('document.exitFullscreen()')
  await eventually(async () => expect(await size()).toEqual([400, 300, false]))
  expect(heard).toEqual(['enter-html-full-screen', 'leave-html-full-screen'])
  // At once, before the window manager has done the first. Only a page that leaves within the same frame hears of neither.
  await page.executeJavaScript(
    `addEventListener('fullscreenchange', () => document.exitFullscreen(), { once: true })
    document.documentElement.requestFullscreen()`,
    true,
  )
  // Two events from before and one more pair.
  await eventually(() => expect(heard).toHaveLength(4))
  await eventually(async () => expect(await size()).toEqual([400, 300, false]))

  // The person leaves it by the window instead.
  await ask()
  await eventually(() => expect(window.isFullScreen()).toBe(true))
  window.setFullScreen(false)
  // The page must learn of it too: its `fullscreenElement` is null again though it never asked to
  // leave.
  await eventually(async () => expect(await size()).toEqual([400, 300, false]))
})

test('a page opens a window unless the app says no, and closes its own', async () => {
  const { webContents: page } = new BrowserWindow({ show: false })
  await page.loadURL(address)
  const created = once(page, 'did-create-window')
  // The script ends in 0 because its last value is sent back, and a window object can't be.
  await page.executeJavaScript(`open('/other', 'match', 'width=320,height=240'); 0`)
  const [window, details] = await created
  expect(details).toMatchObject({ url: `${address}other`, frameName: 'match', disposition: 'new-window' })
  await eventually(() => expect(window.webContents.getURL()).toBe(`${address}other`))
  expect(window.getSize()).toEqual([320, 240])
  const closed = once(window, 'closed')
  await eventually(() => expect(window.webContents.isLoading()).toBe(false))
  // The page may be gone before the script has answered, and that failure must not fail the test.
  window.webContents.executeJavaScript('close()').catch(() => {})
  await closed
})

test('a page may refuse to go', async () => {
  const window = new BrowserWindow(place)
  await window.loadURL(address)
  // A browser heeds a refusal only on a page the person has acted on, hence the `true`.
  await window.webContents.executeJavaScript('onbeforeunload = (event) => event.preventDefault(); 0', true)
  const refused = once(window.webContents, 'will-prevent-unload')
  window.close()
  await refused
  // After a refusal the window is no longer closing, so that it can be asked again below.
  await eventually(() => expect([window.isDestroyed(), window.closing]).toEqual([false, false]))
  // Preventing this event overrules the page, and the window closes in spite of its refusal.
  window.webContents.once('will-prevent-unload', (event) => event.preventDefault())
  window.close()
  await once(window, 'closed')
})

test('a page that no longer answers is reported, and that it answers again', async () => {
  // Changes the shared object itself. The script below keeps the page busy for 1000 milliseconds,
  // well beyond this patience.
  Object.assign(hangTimes, { between: 20, patience: 400 })
  const window = new BrowserWindow(place)
  const heard: string[] = []
  for (const name of ['unresponsive', 'responsive']) window.on(name, () => heard.push(name))
  // The braces keep `end` local, so the same script can run several times in one page.
  const work = '{ const end = performance.now() + 1000; while (performance.now() < end); }'
  // Nobody waits for one that still loads, or whose window takes no click.
  await window.loadURL(`data:text/html,<script>${encodeURIComponent(work)}</script>`)
  window.setIgnoreMouseEvents(true)
  await window.webContents.executeJavaScript(work)
  // Neither the busy load nor the busy script under a window that ignores the mouse has been
  // reported.
  expect(heard).toEqual([])
  window.setIgnoreMouseEvents(false)
  await window.webContents.executeJavaScript(work)
  // A busy machine may keep it from answering once more.
  await eventually(() => expect(heard.slice(0, 2)).toEqual(['unresponsive', 'responsive']))
})
