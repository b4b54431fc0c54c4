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
 * twice as wide, at two pixels for each of the page's. The card leaves a little of it free, where the page draws its
 * mark; by the display's scale it may come out a point larger still.
 */
const shareCardWindowPoints = { width: 608, height: 320 }
const density = 4
const shareCardWindowZoom = 0.5
const expectedRatio = density * shareCardWindowZoom
/** A ratio that was calculated comes back as 1.9999999. */
const ratioTolerance = 0.01

/** All in milliseconds. */
const zoomPoll = 20
/** A busy computer needs seconds for that, too. */
const zoomPatience = 15_000
const readyPoll = 25
/** For the loading, and again for the drawing: a busy computer needs long for either. */
const stepTimeoutMs = 30_000

type Note = (text: string) => void

/** Draws a share card as a PNG image, or gives nothing where that fails; the log says why. */
export async function renderShareCardPng(
  job: ShareCardJob,
  log: (message: string) => void,
): Promise<Buffer<ArrayBuffer> | undefined> {
  const begun = Date.now()
  const note: Note = (text) => log(`Share card, ${Date.now() - begun} ms: ${text}`)
  let window: BrowserWindow | undefined
  try {
    window = makeWindow()
    note(
      `asked for ${sizeOf(shareCardWindowPoints)} points at scale ${density}, zoom ${shareCardWindowZoom}; ` +
        `got window ${placeOf(window.getBounds())}, content ${placeOf(window.getContentBounds())}`,
    )
    const { webContents: page } = window
    const picture = markedPicture(page)
    const lost = loss(page)
    const loading = loadView(window, 'share').then(() => true)
    if (await inTime(loading, stepTimeoutMs, lost)) {
      note('page loaded')
      const image = await inTime(draw(page, job, picture, note), stepTimeoutMs, lost)
      if (image) return pngOf(image, note, log)
    }
    note('did not finish drawing in time')
    log('The share card did not finish drawing in time.')
  } catch (error) {
    note(`error ${error instanceof Error ? `${error.name}: ${error.message}` : error}`)
    log(`The share card could not be drawn: ${error}`)
  } finally {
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

/** What the work comes to, or nothing where it takes too long. What then goes on fails with its window. */
async function inTime<T>(work: Promise<T>, limitMs: number, lost: Promise<never>): Promise<T | undefined> {
  work.catch(() => {})
  let limit: NodeJS.Timeout | undefined
  const late = new Promise<undefined>((resolve) => {
    limit = setTimeout(() => resolve(undefined), limitMs)
  })
  try {
    return await Promise.race([work, lost, late])
  } finally {
    clearTimeout(limit)
  }
}

/**
 * The first picture of the finished card. Pictures lag behind the page, which therefore draws a green mark beside the
 * card. One asked for by `capturePage` would come in the display's pixels.
 */
function markedPicture(page: WebContents): Promise<NativeImage> {
  const spot = { x: shareCardPixels.width + 8, y: 8, width: 1, height: 1 }
  return new Promise((resolve) => {
    page.on('paint', (_event, _changed, image) => {
      const [blue = 0, green = 0, red = 0] = image.crop(spot).toBitmap()
      if (green - Math.max(blue, red) > 128) resolve(image)
    })
  })
}

async function draw(
  page: WebContents,
  job: ShareCardJob,
  picture: Promise<NativeImage>,
  note: Note,
): Promise<NativeImage> {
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
  const image = await picture
  note('page captured')
  return image.crop({ x: 0, y: 0, ...shareCardPixels })
}

/** It takes a moment. One that never comes about is found out by the page's size. */
async function applyZoom(page: WebContents, note: Note): Promise<void> {
  page.setZoomFactor(shareCardWindowZoom)
  const begun = Date.now()
  const isApplied = async () => (await page.executeJavaScript('innerWidth')) >= shareCardSize.width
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
  if (isDense && width >= shareCardSize.width && height >= shareCardSize.height) return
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
