/*
 * Draws one map's result around a single square tile. The half fill, the turned outline with its
 * cross, and the bar are all derived from that tile, so when the tile is nudged toward the winner
 * they move with it. `locks` gives the direction for the nudge and the bar alike. The beats follow
 * on one another: the fill and the bar start at 0.55, when the tile has come upright, and the
 * nudge starts at 0.7, when the bar has arrived.
 */
import type { Side } from '../../../../../core/model/Incident'
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { squareAt } from '../shapes'

const beats = {
  turn: [0.08, 0.55],
  lock: [0.55, 0.68],
  slide: [0.55, 0.7],
  snap: [0.7, 0.84],
} as const

const marks = {
  smallestStage: 24,
  tile: { ofHeight: 0.5, ofWidth: 0.42, most: 50, corner: 0.12, outline: 2.5 },
  cross: { inset: 0.16, width: 1.5 },
  /** How far the tile turns before it stands upright. */
  turn: (135 * Math.PI) / 180,
  half: 0.85,
  bar: { thickness: 5, longer: 10, corner: 2, from: 14, to: 4 },
  snap: 2,
}

/** Where the bar locks: on the winner's side, under the tile when nobody has won. */
const locks: Record<Side | 'none', { x: number; y: number }> = {
  home: { x: -1, y: 0 },
  away: { x: 1, y: 0 },
  none: { x: 0, y: 1 },
}

/** The tile of a map turns upright, and a bar locks it on the winner's side. */
export const CS2MapResultScene = stageScene({
  name: 'motion',
  draw(context, { width, height }, t, presentation) {
    if (Math.min(width, height) <= marks.smallestStage) return
    const { side } = presentation.entry
    const ink = sideColour(presentation, side)
    const lock = segment(t, ...beats.lock)
    const toward = locks[side ?? 'none']
    const snap = marks.snap * pulse(t, ...beats.snap)
    const { ofHeight, ofWidth, most, corner, outline } = marks.tile
    const tile = squareAt(
      { x: width / 2 + toward.x * snap, y: height / 2 + toward.y * snap },
      Math.min(ofHeight * height, ofWidth * width, most),
    )
    const shape = Path.roundedRect(tile, corner * tile.width)

    if (side) {
      // The clip rounds the half's outer corners to the tile's shape. It is set on a copy so that
      // it does not cut off the bar, which lies outside the tile.
      const half = context.copy()
      half.clip(shape)
      const left = side === 'home' ? tile.minX : tile.midX
      const won = new CGRect(left, tile.minY, tile.width / 2, tile.height)
      half.fill(Path.rect(won), ink.opacity(marks.half * lock))
    }

    const turned = context.copy()
    // Moves the origin to the tile's centre and back again, so that the tile turns in place and
    // not around the stage's corner.
    turned.translateBy(tile.midX, tile.midY)
    turned.rotate({ radians: marks.turn * (1 - cubic.inOut(segment(t, ...beats.turn))) })
    turned.translateBy(-tile.midX, -tile.midY)
    turned.stroke(shape, inks.fg, outline)
    turned.stroke(crossOf(tile), inks.muted, { lineWidth: marks.cross.width, lineCap: 'round' })

    const gap = mix(marks.bar.from, marks.bar.to, cubic.in(segment(t, ...beats.slide)))
    // The opacity reaches 1 when `lock` is a third, at about 0.593, so the bar is solid well
    // before its slide ends at 0.7.
    context.fill(barBeside(tile, toward, gap), ink.opacity(3 * lock))
  },
})

function crossOf(tile: CGRect): Path {
  const { minX, maxX, minY, maxY, midX, midY } = tile.insetBy(
    marks.cross.inset * tile.width,
    marks.cross.inset * tile.width,
  )
  const cross = line({ x: midX, y: minY }, { x: midX, y: maxY })
  cross.addLines([
    { x: minX, y: midY },
    { x: maxX, y: midY },
  ])
  return cross
}

function barBeside(tile: CGRect, toward: { x: number; y: number }, gap: number): Path {
  const { thickness, longer, corner } = marks.bar
  // Measured from the tile's centre to the bar's. A tile 39 wide with a gap of 4 gives 19.5 + 4 +
  // 2.5 = 26.
  const away = tile.width / 2 + gap + thickness / 2
  const [x, y] = [tile.midX + toward.x * away, tile.midY + toward.y * away]
  const long = tile.width + longer
  // The bar runs along the edge it locks: upright beside the tile, lying when it is below.
  const [w, h] = toward.y === 0 ? [thickness, long] : [long, thickness]
  return Path.roundedRect(new CGRect(x - w / 2, y - h / 2, w, h), corner)
}
