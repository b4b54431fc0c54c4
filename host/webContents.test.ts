/*
 * Drives real pages in hidden and visible windows against a small local server, and checks what
 * the app sees of them: messages, navigation, requests, permissions, zoom, failures, sessions and
 * pictures. One display, one browser and one server serve the whole file, so what a test leaves
 * behind would reach the next. Windows and message handlers are cleared after each test, while
 * other changes are undone by the test that makes them or kept to a partition of its own. Much of
 * what a page does reaches the app later, which is why many checks are repeated until they hold.
 */
import { once } from 'node:events'
import { writeFileSync } from 'node:fs'
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { afterAll, afterEach, beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { BrowserWindow } from './BrowserWindow'
import { ipcMain } from './ipcMain'
import type { NativeImage } from './nativeImage'
import { screen } from './screen'
import { session } from './session'
import { eventually } from './testing/eventually'
import { onDisplay } from './testing/onDisplay'
import type { WebFrameMain } from './WebFrameMain'

/**
 * Filled in by a hook, so its members can be read in hooks and tests but not while the file loads.
 * The call stands first because the hook below writes into the folder that this one makes.
 */
const world = onDisplay()

/**
 * `own` is set in the preload script's world and must not show in the page's. `hear` returns a
 * function that stops the listening and holds on to `hearer`, because a listener is removed by the
 * same function that was added.
 */
const preload = `
const { contextBridge, ipcRenderer } = require('electron')
globalThis.own = true
contextBridge.exposeInMainWorld('bridge', {
  ask: (channel, ...values) => ipcRenderer.invoke(channel, ...values),
  hear: (listener) => {
    const hearer = (_event, ...values) => listener(...values)
    ipcRenderer.on('news', hearer)
    return () => { ipcRenderer.removeListener('news', hearer) }
  },
})`

let site: Server
let address: string

beforeAll(async () => {
  // Answers with one page for whatever path is asked, titled with that path. Its script notes what
  // it can see of the preload script while the page is still being read. `/away` also redirects to
  // `/there`, and `/busy` answers 503.
  site = createServer((request, response) => {
    response.setHeader('content-type', 'text/html')
    if (request.url === '/away') response.writeHead(302, { location: '/there' })
    if (request.url === '/busy') response.writeHead(503)
    response.end(
      `<title>${request.url}</title><script>globalThis.seen = [typeof globalThis.bridge, typeof globalThis.own]</script><a href="/next">next</a>`,
    )
  })
  // Port 0 lets the system pick a free one, which is known once the server listens.
  await once(site.listen(0, '127.0.0.1'), 'listening')
  address = `http://127.0.0.1:${(site.address() as AddressInfo).port}`
  writeFileSync(join(world.folder, 'preload.cjs'), preload)
})
afterAll(() => site.close())
afterEach(() => {
  for (const window of BrowserWindow.getAllWindows()) window.destroy()
  // Handlers belong to `ipcMain` and not to a window, so they would outlast the windows destroyed
  // above.
  for (const channel of ['who', 'echo', 'fail']) ipcMain.removeHandler(channel)
})

/**
 * With `inFrames` the preload script runs in child frames as well as in the page itself.
 */
function pageOf(inFrames = false) {
  const webPreferences = { preload: join(world.folder, 'preload.cjs'), nodeIntegrationInSubFrames: inFrames }
  return new BrowserWindow({ show: false, webPreferences }).webContents
}

test('messages keep their order and what a structured clone keeps', async () => {
  const page = pageOf()
  await page.loadURL(`${address}/`)
  // The closing 0 is the result that comes back, in place of the function that `hear` returns.
  await page.executeJavaScript(
    'globalThis.heard = []; globalThis.stop = bridge.hear((...v) => heard.push(v)); 0',
  )
  const news = {
    kinds: new Set(['goal']),
    seed: 2n ** 60n,
    bytes: new Uint8Array([1, 2]),
    none: null,
    gone: undefined,
  }
  // The largest are packed on their way.
  const long = 'Ålesund v Þór 2–1 '.repeat(20_000)
  // Messages 3, 10 and 17 carry the long text of 360,000 characters, with small ones before and
  // after them. A large one that took longer must not be overtaken.
  for (let index = 0; index < 20; index += 1) page.send('news', index, index % 7 === 3 ? long : news)
  await eventually(async () => expect(await page.executeJavaScript('heard.length')).toBe(20))
  const heard = (await page.executeJavaScript('heard')) as [number, typeof news][]
  expect(heard.map(([index]) => index)).toEqual(Array.from({ length: 20 }, (_, index) => index))
  // Strict, so that `gone: undefined` has to be there and isn't taken for a missing member.
  expect(heard[0]![1]).toStrictEqual(news)
  expect(heard[3]![1]).toBe(long)
  await page.executeJavaScript('stop()')
  page.send('news', 'late')
  expect(await page.executeJavaScript('heard.length')).toBe(20)

  ipcMain.handle('echo', (_event, value) => value)
  ipcMain.handle('fail', () => {
    throw new Error('No such match')
  })
  const kept = `bridge.ask('echo', { a: undefined, b: null, s: new Set([1]) })`
  expect(await page.executeJavaScript(kept)).toStrictEqual({ a: undefined, b: null, s: new Set([1]) })
  // Catches the error inside the page and returns its message, so what is compared is the text
  // that the page itself sees.
  const failure = (channel: string) =>
    page.executeJavaScript(`bridge.ask('${channel}').catch((e) => e.message)`)
  expect(await failure('fail')).toBe(`Error invoking remote method 'fail': Error: No such match`)
  expect(await failure('none')).toContain(`No handler registered for 'none'`)
})

test('the preload script comes first, in a world of its own, and each frame is known by its address and its place', async () => {
  const page = pageOf(true)
  await page.loadURL(`${address}/top`)
  // The page's own script already found `bridge`, so the preload script ran before it, and did not
  // find `own`, so the two have separate globals.
  expect(await page.executeJavaScript('seen')).toEqual(['object', 'undefined'])
  // Without strict mode the assignment to a read-only member would fail silently and nothing would
  // be thrown.
  await expect(page.executeJavaScript(`'use strict'; bridge.ask = null`)).rejects.toThrow('read only')

  const asked: [string, string | undefined][] = []
  ipcMain.handle('who', (event) => {
    const frame = (event as { senderFrame: WebFrameMain }).senderFrame
    asked.push([frame.url, frame.parent?.url])
  })
  await page.executeJavaScript(`bridge.ask('who')`)
  // One frame shares the page's process, the other has its own.
  for (const url of [`${address}/inner`, `${address.replace('127.0.0.1', 'localhost')}/other`]) {
    // Waits for the frame's load event and then returns 0, because that event would otherwise be
    // the result.
    await page.executeJavaScript(`new Promise((done) => {
      const frame = document.createElement('iframe')
      frame.src = '${url}'
      frame.onload = done
      document.body.append(frame)
    }).then(() => 0)`)
    // The app's list of frames is kept up by messages of its own, so it may lag behind the load
    // event inside the page.
    await eventually(() => expect(page.mainFrame.frames.map((frame) => frame.url)).toContain(url))
  }
  // `frames[0]` is the inner frame, which shares the page's origin. The page could not reach into
  // the other one, whose host is `localhost`.
  await page.executeJavaScript(`frames[0].bridge.ask('who')`)
  expect(asked).toEqual([
    [`${address}/top`, undefined],
    [`${address}/inner`, `${address}/top`],
  ])
})

test('listeners may refuse where a page goes, but are not asked about where it is sent', async () => {
  const page = pageOf()
  const asked: string[] = []
  let refuse = true
  const listen = (name: string) =>
    page.on(name, (event: { url: string; preventDefault: () => void }) => {
      // Cuts the server's address off, which leaves entries such as "will-navigate /next".
      asked.push(`${name} ${event.url.replace(address, '')}`)
      if (refuse) event.preventDefault()
    })
  listen('will-navigate')
  await page.loadURL(`${address}/first`)
  // The app asked for this address itself, so its listeners aren't consulted.
  expect(asked).toEqual([])
  await page.executeJavaScript(`document.querySelector('a').click()`)
  await eventually(() => expect(asked).toEqual(['will-navigate /next']))
  // The refused click has left the page where it was.
  expect(await page.executeJavaScript('document.title')).toBe('/first')
  refuse = false
  listen('will-redirect')
  // The page asks for `/away` and the server sends it on to `/there`, so one step leads to two
  // questions, in that order.
  await page.executeJavaScript(`location.href = '/away'`)
  await eventually(() => expect(page.getURL()).toBe(`${address}/there`))
  expect(asked.slice(1)).toEqual(['will-navigate /away', 'will-redirect /there'])

  const opened: string[] = []
  page.setWindowOpenHandler(({ url }) => {
    opened.push(url)
    return { action: 'deny' }
  })
  // Run as if a person had acted, because browsers tend to block windows that scripts open
  // unasked. The 0 replaces what `open` returns.
  await page.executeJavaScript(`open('/window'); 0`, true)
  await eventually(() => expect(opened).toEqual([`${address}/window`]))
})

test('the session filters what its pages request', async () => {
  const page = pageOf()
  await page.loadURL(`${address}/first`)
  const urls: string[] = []
  session.defaultSession.webRequest.onBeforeRequest(({ url }, answer) => {
    urls.push(url)
    answer({ cancel: url.endsWith('/refused') })
  })
  // Turns a failed fetch into the text "refused", so that both outcomes can be compared as values.
  // The path is relative, so the page must be at the server's address.
  const fetched = (path: string) =>
    page.executeJavaScript(`fetch('${path}').then((r) => r.status, () => 'refused')`)
  expect([await fetched('/allowed'), await fetched('/refused')]).toEqual([200, 'refused'])
  // The filter holds for the page's own address too, and the load then fails with the browser's
  // code for it.
  await expect(page.loadURL(`${address}/refused`)).rejects.toMatchObject({ code: 'ERR_BLOCKED_BY_CLIENT' })
  expect(urls).toContain(`${address}/allowed`)
  await page.loadURL(`${address}/first`)
  // The pattern fits `/blocked` but not `/allowed`. The listener cancels whatever it is told of,
  // so the 200 shows that it wasn't told of `/allowed`.
  session.defaultSession.webRequest.onBeforeRequest({ urls: ['*://*/b*'] }, (_details, answer) =>
    answer({ cancel: true }),
  )
  expect([await fetched('/allowed'), await fetched('/blocked')]).toEqual([200, 'refused'])
  // The default session is shared with the tests that follow, so the filter must not stay.
  session.defaultSession.webRequest.onBeforeRequest(null)

  // Listens before the click, as the event could otherwise be missed.
  const download = once(session.defaultSession, 'will-download')
  await page.loadURL(`${address}/first`)
  await page.executeJavaScript(`Object.assign(document.querySelector('a'), { download: 'x' }).click()`, true)
  expect((await download)[1].getURL()).toBe(`${address}/next`)
})

test('a page may do what the session grants when it is asked', async () => {
  const own = session.fromPartition('careful')
  // The two handlers disagree on purpose. The check lets through all but notifications, and the
  // request grants geolocation alone. So "midi" passes the first and fails the second, and is
  // denied like notifications.
  own.setPermissionCheckHandler((_contents, permission) => permission !== 'notifications')
  own.setPermissionRequestHandler((_contents, permission, answer) => answer(permission === 'geolocation'))
  const window = new BrowserWindow({ show: false, webPreferences: { partition: 'careful' } })
  await window.loadURL(`${address}/first`)
  const states = `Promise.all(['geolocation', 'notifications', 'midi'].map(async (name) =>
    (await navigator.permissions.query({ name })).state))`
  await eventually(async () =>
    expect(await window.webContents.executeJavaScript(states)).toEqual(['granted', 'denied', 'denied']),
  )
  // Full screen passes the check but not the request, so the page has to lose it again and the
  // window must not fill the screen.
  await window.webContents.executeJavaScript('document.documentElement.requestFullscreen()', true)
  await eventually(async () =>
    expect(await window.webContents.executeJavaScript('document.fullscreenElement')).toBeNull(),
  )
  expect(window.isFullScreen()).toBe(false)
})

test('pages of one address are magnified together, unless one is kept apart', async () => {
  const [one, other, apart] = [pageOf(), pageOf(), pageOf()]
  // With a mode of its own this page neither follows the others at the same address nor moves
  // them.
  apart.setZoomMode('manual')
  await Promise.all([one, other, apart].map((page) => page.loadURL(`${address}/first`)))
  const factors = () => [one, other, apart].map((page) => page.getZoomFactor())
  one.setZoomFactor(1.5)
  expect(factors()).toEqual([1.5, 1.5, 1])
  apart.setZoomFactor(2)
  expect(factors()).toEqual([1.5, 1.5, 2])
  one.setZoomMode('disabled')
  // With its zoom disabled `one` reads 1 although it asks for 3. `other` reads the 1 it sets, and
  // `apart` keeps its 2.
  one.setZoomFactor(3)
  other.setZoomFactor(1)
  expect(factors()).toEqual([1, 1, 2])
})

test('behind a page lies no blank one, to which a key of the browser would lead', async () => {
  const page = pageOf()
  await page.loadURL(`${address}/`)
  await eventually(async () => expect(await page.executeJavaScript('history.length')).toBe(1))
})

test('a page that cannot be loaded says why', async () => {
  const page = pageOf()
  const failed = vi.fn()
  page.on('did-fail-load', failed)
  const missing = pathToFileURL(join(world.folder, 'missing.html')).href
  await expect(page.loadURL(missing)).rejects.toMatchObject({ code: 'ERR_FILE_NOT_FOUND', errno: -6 })
  // After the event come the number and name of the error, the address, and whether it was the
  // main frame. The event must not come twice for one failure.
  expect(failed).toHaveBeenCalledExactlyOnceWith(expect.anything(), -6, 'ERR_FILE_NOT_FOUND', missing, true)
  // Nothing delays `/slow`. The second load starts before the first can end, which aborts it.
  const first = page.loadURL(`${address}/slow`)
  const second = page.loadURL(`${address}/quick`)
  await expect(first).rejects.toMatchObject({ code: 'ERR_ABORTED' })
  await second
  expect(page.getURL()).toBe(`${address}/quick`)
})

test.each([
  ['/first', 200],
  ['/busy', 503],
])('the page %s says what its service answered', async (path, status) => {
  const page = pageOf()
  // Listens before loading, because the event may come before `loadURL` is done.
  const answer = once(page, 'did-navigate')
  // A 503 is an answer with a page, so this resolves for both rows.
  await page.loadURL(address + path)
  expect((await answer).slice(1)).toEqual([address + path, status])
})

test('what goes wrong in a page reaches the app', async () => {
  const broken = join(world.folder, 'broken.cjs')
  // One script fails while it runs and the other cannot even be read. Both use the same file,
  // which is rewritten before a new page is opened.
  for (const [script, reason] of [
    [`require('fs')`, 'module not found: fs'],
    ['const = 1', 'SyntaxError'],
  ] as const) {
    writeFileSync(broken, script)
    const page = new BrowserWindow({ show: false, webPreferences: { preload: broken } }).webContents
    const failed = once(page, 'preload-error')
    await page.loadURL(`${address}/first`)
    const [, path, error] = await failed
    expect([path, error.message]).toEqual([broken, expect.stringContaining(reason)])
  }
  const page = pageOf()
  const heard: string[] = []
  page.on('console-message', ({ level, message }) => heard.push(`${level}: ${message}`))
  await page.loadURL(`${address}/first`)
  // The timer takes the throw out of the code that is being evaluated, where it would reject this
  // call instead of reaching the page's console. Nobody handles the rejected promise, which makes
  // it the third message.
  await page.executeJavaScript(`
    console.warn('late by', 3)
    setTimeout(() => { throw new TypeError('no match') })
    Promise.reject(new Error('no answer'))
    0`)
  await eventually(() => expect(heard).toHaveLength(3))
  // Sorted, because the test doesn't depend on the order in which the three arrive.
  expect(heard.toSorted()).toEqual([
    'error: Uncaught (in promise) Error: no answer',
    'error: Uncaught TypeError: no match',
    'warning: late by 3',
  ])
})

test('pages of another session share nothing with the others', async () => {
  const own = pageOf()
  await own.loadURL(`${address}/first`)
  await own.executeJavaScript(`document.cookie = 'a=1'; 0`)
  const size = { width: 400, height: 300 }
  // Without a frame the page has the window's whole size, so its inner size can be compared with
  // what was asked for.
  const window = new BrowserWindow({ ...size, frame: false, webPreferences: { partition: 'other' } })
  await window.loadURL(`${address}/first`)
  expect(await window.webContents.executeJavaScript('document.cookie')).toBe('')
  const inner = () => window.webContents.executeJavaScript('({ width: innerWidth, height: innerHeight })')
  await eventually(async () => expect(await inner()).toEqual(size))
})

test('data that is cleared while its page is still being opened keeps no later page waiting', async () => {
  const open = (partition: string) => new BrowserWindow({ show: false, webPreferences: { partition } })
  // Destroys the window at once, while its page is still being opened, and clears the data right
  // after. Awaiting either step would lose the overlap that this is about.
  open('hasty').destroy()
  void session.fromPartition('hasty').clearStorageData()
  await open('later').loadURL(`${address}/first`)
})

test('a page drawn off the screen sends pictures of itself in its own pixels, whatever the display’s', async () => {
  const display = screen.getPrimaryDisplay()
  display.scaleFactor = 1.5
  // The display object is shared with other tests, so its scale is put back even if this one
  // fails.
  onTestFinished(() => {
    display.scaleFactor = 1
  })
  const size = { width: 400, height: 315 }
  const webPreferences = { offscreen: { deviceScaleFactor: 4 } }
  const { webContents: page } = new BrowserWindow({ ...size, show: false, webPreferences })
  const paints: NativeImage[] = []
  page.on('paint', (_event, _part, image: NativeImage) => paints.push(image))
  // Asks for 9 by 9 pixels from the last one inwards. The picture is 1600 by 1264, so one pixel is
  // left, whose four bytes are compared below. A larger or smaller picture would give another
  // count.
  const corner = () => paints.at(-1)?.crop({ x: 1599, y: 1263, width: 9, height: 9 }).toBitmap()
  await page.loadURL(`${address}/first`)
  page.setZoomFactor(0.5)
  // The bytes of a pixel come as blue, green, red and opacity, so red is 0, 0, 255, 255.
  for (const [colour, bytes] of [
    ['#f00', [0, 0, 255, 255]],
    ['#00f', [255, 0, 0, 255]],
  ] as const) {
    await page.executeJavaScript(`document.documentElement.style.background = '${colour}'; 0`)
    await eventually(() => expect(corner()).toEqual(Buffer.from(bytes)))
  }
  // A window takes whole pixels of its display, which makes it a little larger than it was asked to be.
  const measures = await page.executeJavaScript('[innerWidth, innerHeight, devicePixelRatio]')
  // The height of 315 takes 472.5 pixels at 1.5, rounded up to 473, which makes the page 316 high.
  // At zoom 0.5 that reads as 800 by 632, and the scale of 4 as 2.
  expect(measures).toEqual([800, 632, 2])
  const captured = await page.capturePage({ x: 0, y: 0, ...size })
  // A capture comes in the display's pixels instead: 400 × 1.5 is 600, and 315 × 1.5 is rounded up
  // to 473.
  expect(captured.getSize()).toEqual({ width: 600, height: 473 })
})
