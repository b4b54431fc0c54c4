import { CGRect, type CGSize } from '../../kit/CGRect'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'
import type { Scene } from '../../Scene'
import { stageScene } from '../../stageScene'
import type { EsportsEmblem } from '../EsportsPack'
import { inks } from '../inks'
import { drawEmblem } from './drawEmblem'

const beats = {
  slide: [0.15, 0.8],
  settle: [0.8, 1],
} as const

const marks = {
  emblem: { ofHeight: 0.36, most: 42, free: 6, margin: 4, past: 4 },
  /** In fractions of the stage. */
  page: { x: 0.46, y: 0.17, width: 0.5, height: 0.75 },
  corner: 5,
  header: 0.22,
  outline: 1.5,
  window: { aside: 0.12, free: 4, corner: 3, dash: [4, 3] },
  rings: { at: [0.28, 0.72], width: 4, height: 10, corner: 2 },
  smallestPage: { width: 12, height: 24 },
}

/** The emblem slides behind the page of a calendar and comes to rest in a later day's window. */
export const postponedScene = (emblem: EsportsEmblem): Scene =>
  stageScene({
    name: 'postponed stage',
    draw(context, size, t) {
      const { page, window } = calendarIn(size)
      const { ofHeight, most, free, margin, past } = marks.emblem
      const largest = Math.min(ofHeight * size.height, most, window.height - free, window.width - free)
      const side = Math.max(0, largest)
      const slide = cubic.inOut(segment(t, ...beats.slide))
      const x = mix(margin + side / 2, window.midX, slide) + past * pulse(t, ...beats.settle)
      drawEmblem(context, emblem, { centre: { x, y: window.midY }, side })
      if (page.width > marks.smallestPage.width && page.height > marks.smallestPage.height) {
        drawCalendar(context, page, window)
      }
    },
  })

function calendarIn({ width, height }: CGSize): { page: CGRect; window: CGRect } {
  const { aside, free } = marks.window
  const { x, y, width: w, height: h } = marks.page
  const page = new CGRect(x * width, y * height, w * width, h * height)
  const header = marks.header * page.height
  const window = new CGRect(
    page.x + aside * page.width,
    page.y + header + free,
    (1 - 2 * aside) * page.width,
    Math.max(0, page.height - header - 2 * free),
  )
  return { page, window }
}

/** Hides what is behind it, but for the window. */
function drawCalendar(context: SceneContext, page: CGRect, window: CGRect): void {
  const { corner, outline, rings } = marks
  const sheet = Path.roundedRect(page, corner)
  const holed = sheet.copy()
  holed.addRect(window)
  context.fill(holed, inks.surface, { eoFill: true })
  context.stroke(sheet, inks.muted, outline)
  const header = new CGRect(page.x, page.y, page.width, marks.header * page.height)
  context.fill(Path.roundedRect(header, corner), inks.muted)
  for (const at of rings.at) {
    const x = page.x + at * page.width - rings.width / 2
    const ring = new CGRect(x, page.y - rings.height / 2, rings.width, rings.height)
    context.fill(Path.roundedRect(ring, rings.corner), inks.fg)
  }
  const { corner: windowCorner, dash } = marks.window
  context.stroke(Path.roundedRect(window, windowCorner), inks.fg, { lineWidth: outline, dash })
}
