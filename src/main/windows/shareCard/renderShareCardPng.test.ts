import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ShareCard } from '../../../core/ui/match/ShareCard'
import { mayCardRequest } from './privateSession'
import { renderShareCardPng } from './renderShareCardPng'

/** How the page behaves. */
const wellDrawn = {
  readyAfter: 100,
  ratio: 1.9999999,
  size: [1200, 630],
  image: { width: 2400, height: 1260 },
}
let page: typeof wellDrawn
let losePage: (details: { reason: string }) => void
let isGone: boolean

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
  BrowserWindow: function BrowserWindow() {
    const made = Date.now()
    const bounds = { x: 0, y: 0, width: 600, height: 315 }
    const { image } = page
    return {
      getBounds: () => bounds,
      getContentBounds: () => bounds,
      isDestroyed: () => isGone,
      hide() {},
      destroy() {
        isGone = true
      },
      webContents: {
        loadURL: async () => {},
        once(_event: string, lost: (event: object, details: object) => void) {
          losePage = (details) => lost({}, details)
        },
        setZoomFactor() {},
        getZoomFactor: () => 0.5,
        getZoomLevel: () => -3.8,
        async executeJavaScript(code: string) {
          if (isGone) throw new Error('Object has been destroyed')
          if (code === 'innerWidth') return page.size[0]
          if (code.includes('shareReady')) return Date.now() - made >= page.readyAfter
          if (code.includes('devicePixelRatio')) return [page.ratio, ...page.size]
        },
        capturePage: async () => ({
          getSize: () => image,
          isEmpty: () => false,
          getScaleFactors: () => [1],
          getAspectRatio: () => image.width / image.height,
          toPNG: () => 'the picture',
        }),
      },
    }
  },
}))

beforeEach(() => {
  vi.useFakeTimers()
  isGone = false
})
afterEach(() => {
  vi.useRealTimers()
})

test.each<[string, Partial<typeof wellDrawn>, unknown, string?]>([
  ['drawn', {}, 'the picture'],
  ['drawn slowly', { readyAfter: 9000 }, 'the picture'],
  ['never ready', { readyAfter: 11_000 }, undefined, 'The share card did not finish drawing in time.'],
  [
    'drawn too coarsely',
    { ratio: 1.98 },
    undefined,
    'The share card could not be drawn: Error: the page is 1200x630 at ratio 1.98, not 1200x630 at 2',
  ],
  [
    'never zoomed',
    { ratio: 4, size: [600, 315] },
    undefined,
    'The share card could not be drawn: Error: the page is 600x315 at ratio 4, not 1200x630 at 2',
  ],
  [
    'cut by its display',
    { image: { width: 2048, height: 1260 } },
    undefined,
    'The share card came out 2048 by 1260, not 2400 by 1260.',
  ],
])('a card that is %s', async (_how, changes, expected, failure) => {
  page = { ...wellDrawn, ...changes }
  const log: string[] = []
  const picture = renderShareCardPng({ card: {} as ShareCard }, (line) => log.push(line))
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await picture).toBe(expected)
  expect(log.filter((line) => !line.startsWith('Share card, '))).toEqual(failure ? [failure] : [])
  await vi.advanceTimersByTimeAsync(100)
  expect([isGone, vi.getTimerCount()]).toEqual([true, 0])
})

test('a card whose page is lost is given up at once', async () => {
  page = wellDrawn
  const picture = renderShareCardPng({ card: {} as ShareCard }, () => {})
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
  expect(may('http://localhost:51730/')).toEqual([false, false])
  expect(may('https://service.test/v1/img/team/1')).toEqual([false, false])
})
