import { BrowserWindow, type NativeImage, type Rectangle, type WebContents } from 'electron'
import {
  encodeShareCardJob,
  type ShareCardJob,
  shareCardPixels,
  shareCardSize,
} from '../../../shared/ShareCardJob'
import { discardWindow, loadView, securePreferences } from '../pages'
import { privateSession } from './privateSession'

/**
 * No window is wider than its display, so the card's window is small and dense instead: at a zoom of a half its page is
 * as large as the card, at two pixels for each of the page's.
 */
const shareCardWindowPoints = { width: 600, height: 315 }
const density = 4
const shareCardWindowZoom = 0.5
const expectedRatio = density * shareCardWindowZoom
/** A ratio that was calculated comes back as 1.9999999. */
const ratioTolerance = 0.01

/** All in milliseconds. */
const zoomPoll = 20
const zoomPatience = 2000
const readyPoll = 25
const shareCardTimeoutMs = 10_000

type Note = (text: string) => void

/** Draws a share card as a PNG image, or gives nothing where that fails; the log says why. */
export async function renderShareCardPng(
  job: ShareCardJob,
  log: (message: string) => void,
): Promise<Buffer<ArrayBuffer> | undefined> {
  const begun = Date.now()
  const note: Note = (text) => log(`Share card, ${Date.now() - begun} ms: ${text}`)
  let limit: NodeJS.Timeout | undefined
  let window: BrowserWindow | undefined
  try {
    window = makeWindow()
    note(
      `asked for ${sizeOf(shareCardWindowPoints)} points at scale ${density}, zoom ${shareCardWindowZoom}; ` +
        `got window ${placeOf(window.getBounds())}, content ${placeOf(window.getContentBounds())}`,
    )
    const drawing = draw(window.webContents, job, note)
    // What is still drawn when time is up fails with its window.
    drawing.catch(() => {})
    const late = new Promise<undefined>((resolve) => {
      limit = setTimeout(() => resolve(undefined), shareCardTimeoutMs)
    })
    const image = await Promise.race([drawing, late, loss(window.webContents)])
    if (image) return pngOf(image, note, log)
    note('did not finish drawing in time')
    log('The share card did not finish drawing in time.')
  } catch (error) {
    note(`error ${error instanceof Error ? `${error.name}: ${error.message}` : error}`)
    log(`The share card could not be drawn: ${error}`)
  } finally {
    clearTimeout(limit)
    discardWindow(window)
  }
  return undefined
}

function makeWindow(): BrowserWindow {
  return new BrowserWindow({
    ...shareCardWindowPoints,
    useContentSize: true,
    show: false,
    frame: false,
    resizable: false,
    skipTaskbar: true,
    focusable: false,
    backgroundColor: '#000000',
    webPreferences: {
      ...securePreferences(false),
      session: privateSession(),
      offscreen: { deviceScaleFactor: density },
    },
  })
}

/** Loaded again, the page would wait in vain for its job. */
function loss(page: WebContents): Promise<never> {
  return new Promise((_, reject) => {
    page.once('render-process-gone', (_event, { reason }) => reject(new Error(`its page is gone: ${reason}`)))
  })
}

async function draw(page: WebContents, job: ShareCardJob, note: Note): Promise<NativeImage> {
  await loadView({ webContents: page }, 'share')
  note('page loaded')
  await applyZoom(page, note)

  const text = encodeShareCardJob(job)
  const [home, away] = [job.homeCrest, job.awayCrest].map((crest) => (crest === undefined ? 'no' : 'yes'))
  note(`job is ${text.length} characters, crests ${home} and ${away}`)
  await page.executeJavaScript(`setShareCardJob(${JSON.stringify(text)})`)
  note('job handed to the page')
  while (!(await page.executeJavaScript('document.documentElement.dataset.shareReady === "true"'))) {
    await pass(readyPoll)
  }
  note('page signalled ready')

  await checkPage(page, note)
  const image = await page.capturePage({ x: 0, y: 0, ...shareCardWindowPoints })
  note('page captured')
  return image
}

/** It takes a moment. One that never comes about is found out by the page's size. */
async function applyZoom(page: WebContents, note: Note): Promise<void> {
  page.setZoomFactor(shareCardWindowZoom)
  const begun = Date.now()
  const isApplied = async () => (await page.executeJavaScript('innerWidth')) === shareCardSize.width
  let hasZoom = await isApplied()
  while (!hasZoom && Date.now() - begun < zoomPatience) {
    await pass(zoomPoll)
    hasZoom = await isApplied()
  }
  note(`zoom ${hasZoom ? 'took effect' : 'did not take effect'} after ${Date.now() - begun} ms`)
}

async function checkPage(page: WebContents, note: Note): Promise<void> {
  const [ratio, width, height] = await page.executeJavaScript('[devicePixelRatio, innerWidth, innerHeight]')
  const size = sizeOf({ width, height })
  note(
    `page reports ratio ${ratio}, inner ${size}; zoom ${page.getZoomFactor()}, level ${page.getZoomLevel()}`,
  )
  const isDense = Math.abs(ratio - expectedRatio) <= ratioTolerance
  if (isDense && size === sizeOf(shareCardSize)) return
  throw new Error(`the page is ${size} at ratio ${ratio}, not ${sizeOf(shareCardSize)} at ${expectedRatio}`)
}

function pngOf(
  image: NativeImage,
  note: Note,
  log: (message: string) => void,
): Buffer<ArrayBuffer> | undefined {
  const { width, height } = image.getSize()
  note(
    `image ${sizeOf({ width, height })}, empty ${image.isEmpty()}, ` +
      `scale factors ${image.getScaleFactors()}, aspect ${image.getAspectRatio()}`,
  )
  if (width === shareCardPixels.width && height === shareCardPixels.height) {
    return image.toPNG() as Buffer<ArrayBuffer>
  }
  log(
    `The share card came out ${width} by ${height}, not ${shareCardPixels.width} by ${shareCardPixels.height}.`,
  )
  return undefined
}

const pass = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))
const sizeOf = ({ width, height }: { width: number; height: number }) => `${width}x${height}`
const placeOf = (place: Rectangle) => `${sizeOf(place)} at ${place.x},${place.y}`
