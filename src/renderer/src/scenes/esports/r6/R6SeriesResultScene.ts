import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import type { Path } from '../../kit/Path'
import { polygon } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { squareIn } from '../shapes'

/** How long a panel falls, fades in and is squashed, each from the moment named first. */
const beats = { falls: 0.2, fadesIn: 0.04, lands: 0.1 }

/** The panels from the lowest to the uppermost: when each begins to fall, and where its top comes to rest. */
const panels = [
  { start: 0.12, top: 0.74 },
  { start: 0.37, top: 0.49 },
  { start: 0.62, top: 0.24 },
] as const

/** Lengths in fractions of the square's side, but for the first two. */
const marks = {
  margin: 4,
  smallest: 8,
  panel: { left: 0.11, width: 0.78, height: 0.2, from: -0.12, squash: 0.2, corner: 0.045 },
  slot: { width: 0.26, height: 0.06, most: 0.4 },
  /** How far a panel gives way under each one that lands above it. */
  knock: 0.015,
}

/** Three protective panels drop onto each other; the last is the winner's. */
export const R6SeriesResultScene = stageScene({
  name: 'panels',
  draw(context, size, t, presentation) {
    const square = squareIn(size, Math.min(size.width, size.height) - 2 * marks.margin)
    if (square.width <= marks.smallest) return
    const winner = sideColour(presentation, presentation.entry.side)
    for (const [index, { start }] of panels.entries()) {
      const shown = segment(t, start, start + beats.fadesIn)
      if (shown === 0) continue
      const ink = index === panels.length - 1 ? winner : inks.fg
      context.fill(panelShape(panelAt(square, index, t), square.width), ink.opacity(shown), { eoFill: true })
    }
  },
})

function panelAt(square: CGRect, index: number, t: number): CGRect {
  const { left, width, height, from, squash } = marks.panel
  const { start, top } = panels[index]!
  const fallen = cubic.in(segment(t, start, start + beats.falls))
  const knocks = panels.slice(index + 1).reduce((sum, above) => sum + landing(above.start, t), 0)
  const foot = mix(from, top, fallen) + height + marks.knock * knocks
  const tall = height * (1 - squash * landing(start, t))
  const side = square.width
  return new CGRect(square.x + left * side, square.y + (foot - tall) * side, width * side, tall * side)
}

/** The blow of a panel that began to fall at `start`. */
function landing(start: number, t: number): number {
  return pulse(t, start + beats.falls, start + beats.falls + beats.lands)
}

/** With its corners cut off, and a slot to look through. */
function panelShape(rect: CGRect, side: number): Path {
  const { minX, maxX, minY, maxY, midX, midY, height } = rect
  const cut = Math.min(marks.panel.corner * side, height / 2)
  const shape = polygon(
    { x: minX + cut, y: minY },
    { x: maxX - cut, y: minY },
    { x: maxX, y: minY + cut },
    { x: maxX, y: maxY - cut },
    { x: maxX - cut, y: maxY },
    { x: minX + cut, y: maxY },
    { x: minX, y: maxY - cut },
    { x: minX, y: minY + cut },
  )
  const wide = marks.slot.width * side
  const tall = Math.min(marks.slot.height * side, marks.slot.most * height)
  shape.addRect(new CGRect(midX - wide / 2, midY - tall / 2, wide, tall))
  return shape
}
