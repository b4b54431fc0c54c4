/*
 * Runs the share card renderer against a made-up Electron whose window loads, zooms, gets ready
 * and paints on a fake clock. Each case sets `card` before the renderer starts, since the window
 * reads most of it when it is made. The window sets `losePage`, by which a test crashes the page,
 * and `isGone`, once it is destroyed. A picture's PNG is text that gives its size and whether it
 * is unfinished, so results compare as strings. The last test checks the rule for a card's
 * requests by itself.
 */
import type { BrowserWindowConstructorOptions, Rectangle, Size, WebPreferences } from 'electron'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ShareCard } from '../../../core/ui/match/ShareCard'
import { mayCardRequest } from './privateSession'
import { renderShareCardPng } from './renderShareCardPng'

/** How the card is drawn, and on which display. */
const wellDrawn = {
  scale: 1,
  loadedAfter: 500,
  readyAfter: 100,
  zoom: 0.5,
  ratioError: 1e-7,
  /** The height of its pictures, where they are cut. */
  height: Number.POSITIVE_INFINITY,
}
let card: typeof wellDrawn
let losePage: (details: { reason: string }) => void
let isGone: boolean

// Vitest moves this call above the imports, so the renderer gets this module. The factory can name
// `card`, `picture` and `pass` because they are read only when a window is made or used.
vi.mock('electron', () => ({
  app: { isPackaged: true, getAppPath: () => '/app' },
  session: {
    fromPartition: () => ({
      setPermissionRequestHandler() {},
      setPermissionCheckHandler() {},
      setDevicePermissionHandler() {},
      webRequest: { onBeforeRequest() {} },
    }),
  },
  BrowserWindow: function BrowserWindow(options: BrowserWindowConstructorOptions) {
    const { scale, loadedAfter, readyAfter, ratioError } = card
    const { deviceScaleFactor = 1 } = options.webPreferences!.offscreen as Offscreen
    // Each way between points and pixels a side is rounded up.
    const side = (points = 0) => Math.ceil(Math.ceil(points * scale) / scale)
    // At a scale of 1.1, 608 points become 669 pixels and then 609 points: the picture is 2436
    // wide, and the renderer's crop brings it back to 2400.
    const bounds = { x: 0, y: 0, width: side(options.width), height: side(options.height) }
    let [zoom, readyAt] = [1, Number.POSITIVE_INFINITY]
    let paint: (event: object, changed: object, image: object) => void = () => {}
    const draw = (isFinished: boolean) => {
      const { width, height } = bounds
      const size = {
        width: width * deviceScaleFactor,
        height: Math.min(card.height, height * deviceScaleFactor),
      }
      paint({}, {}, picture(size, isFinished))
    }
    return {
      getBounds: () => bounds,
      getContentBounds: () => bounds,
      isDestroyed: () => isGone,
      hide() {},
      destroy() {
        isGone = true
      },
      webContents: {
        async loadURL() {
          draw(false)
          await pass(loadedAfter)
        },
        on(_event: string, listener: typeof paint) {
          paint = listener
        },
        once(_event: string, lost: (event: object, details: object) => void) {
          losePage = (details) => lost({}, details)
        },
        setZoomFactor() {
          zoom = card.zoom
        },
        getZoomFactor: () => zoom,
        getZoomLevel: () => -3.8,
        async executeJavaScript(code: string) {
          // Ends the renderer's polling after a timeout, when the window has been destroyed and
          // the page still isn't ready.
          if (isGone) throw new Error('Object has been destroyed')
          const [width, height] = [bounds.width / zoom, bounds.height / zoom]
          // Compared whole, because the code that asks for the pixel ratio contains `innerWidth`
          // too.
          if (code === 'innerWidth') return width
          if (code.includes('shareReady')) return Date.now() >= readyAt
          if (code.includes('devicePixelRatio')) return [deviceScaleFactor * zoom - ratioError, width, height]
          // What matches none of the above counts as handing over the job, and starts the drawing.
          readyAt = Date.now() + readyAfter
          // Pictures come later than what they show.
          setTimeout(draw, readyAfter + 50, false)
          // By default the page is ready after 100 ms, an unfinished picture follows at 150 and
          // the finished one at 200, so the ready signal alone isn't enough to go by.
          setTimeout(draw, readyAfter + 100, true)
        },
        capturePage: async ({ width, height }: Rectangle) =>
          picture({ width: Math.ceil(width * scale), height: Math.ceil(height * scale) }, true),
      },
    }
  },
}))

type Offscreen = Exclude<WebPreferences['offscreen'], boolean | undefined>

/** A finished one has its mark wherever it is looked for. */
function picture({ width, height }: Size, isFinished: boolean) {
  return {
    getSize: () => ({ width, height }),
    isEmpty: () => false,
    getScaleFactors: () => [1],
    getAspectRatio: () => width / height,
    // In the order blue, green, red, alpha: the mark's green leads by 255, above the renderer's
    // 128, while white leads by 0.
    toBitmap: () => Buffer.from(isFinished ? [0, 255, 0, 255] : [255, 255, 255, 255]),
    toPNG: () => `${width}x${height}${isFinished ? '' : ', unfinished'}`,
    // The part ends at the picture's edge: 1260 asked of a picture 1200 high gives 1200, which is
    // how the cut card shows.
    crop: (part: Rectangle) =>
      picture(
        { width: Math.min(part.width, width - part.x), height: Math.min(part.height, height - part.y) },
        isFinished,
      ),
  }
}

const pass = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

beforeEach(() => {
  vi.useFakeTimers()
  isGone = false
})
afterEach(() => {
  vi.useRealTimers()
})

test.each<[string, Partial<typeof wellDrawn>, string?]>([
  ['drawn', {}],
  ['drawn for a display at 125 %', { scale: 1.25 }],
  ['drawn for a display at 110 %, where its window comes out larger', { scale: 1.1 }],
  ['loaded and drawn slowly', { loadedAfter: 29_000, readyAfter: 29_000 }],
  ['never loaded', { loadedAfter: 31_000 }, 'The share card did not finish drawing in time.'],
  ['never ready', { readyAfter: 31_000 }, 'The share card did not finish drawing in time.'],
  [
    'drawn too coarsely',
    { ratioError: 0.02 },
    'The share card could not be drawn: Error: the page is 1216x640 at ratio 1.98, not 1200x630 at 2',
  ],
  [
    'never zoomed',
    { zoom: 1, ratioError: 0 },
    'The share card could not be drawn: Error: the page is 608x320 at ratio 4, not 1200x630 at 2',
  ],
  ['cut', { height: 1200 }, 'The share card came out 2400 by 1200, not 2400 by 1260.'],
])('a card that is %s', async (_how, changes, failure) => {
  card = { ...wellDrawn, ...changes }
  const log: string[] = []
  const picture = renderShareCardPng({ card: {} as ShareCard }, (line) => log.push(line))
  // Longer than the two limits of 30 s together. The slow case takes 29 s to load and 29.1 s to
  // draw, each within its own limit.
  await vi.advanceTimersByTimeAsync(70_000)
  expect(await picture).toBe(failure ? undefined : '2400x1260')
  expect(log.filter((line) => !line.startsWith('Share card, '))).toEqual(failure ? [failure] : [])
  await vi.advanceTimersByTimeAsync(100)
  // A timer left here would be a limit that wasn't cleared or a poll that still runs.
  expect([isGone, vi.getTimerCount()]).toEqual([true, 0])
})

test('a card whose page is lost is given up at once', async () => {
  card = wellDrawn
  const picture = renderShareCardPng({ card: {} as ShareCard }, () => {})
  // The renderer listens by now, as it runs without a pause up to its first `await`. The clock
  // stands still until the result is in, so no time limit can have ended the wait.
  losePage({ reason: 'crashed' })
  expect(await picture).toBeUndefined()
  await vi.advanceTimersByTimeAsync(100)
  expect(isGone).toBe(true)
})

test('a card reaches nothing but its own files and the development server', () => {
  const installed = 'file:///app/out/renderer/index.html'
  const developed = 'http://localhost:5173'
  const may = (address: string) => [installed, developed].map((appPage) => mayCardRequest(address, appPage))
  expect(may('file:///app/out/renderer/assets/main.js')).toEqual([true, true])
  expect(may('data:image/png;base64,AAAA')).toEqual([true, true])
  expect(may('http://localhost:5173/src/main.tsx')).toEqual([false, true])
  // This port only begins with the same digits; the slash required after the origin keeps it out.
  expect(may('http://localhost:51730/')).toEqual([false, false])
  expect(may('https://service.test/v1/img/team/1')).toEqual([false, false])
})
