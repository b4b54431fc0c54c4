import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import { Color } from '../../kit/Color'
import type { DrawingSheet } from '../../kit/DrawingSheet'
import { inks } from '../../kit/inks'
import { type Beat, cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { line } from '../../kit/shapes'
import { drawArea } from '../areaScene'
import { inHalves } from '../halves'
import { placed } from '../shapes'
import { finalColours } from '../sideColours'

/** The ground seen from the side, `y` units down the sheet. */
export function drawGround(context: SceneContext, box: DrawingSheet, y: number): void {
  context.stroke(line(box.point(6, y), box.point(154, y)), inks.fg.opacity(0.4), 1.2)
}

/** The ball, turned clockwise in radians from lying level, and stretched along its length and its depth. */
export function drawBall(
  context: SceneContext,
  centre: CGPoint,
  { length, angle = 0, sx = 1, sy = 1 }: { length: number; angle?: number; sx?: number; sy?: number },
  colour: Color,
): void {
  const [along, across] = [sx * length, sy * ballDepth * length]
  const body = placed(Path.ellipseIn(new CGRect(-along / 2, -across / 2, along, across)), centre, angle)
  const seam = placed(line({ x: -0.28 * along, y: 0 }, { x: 0.28 * along, y: 0 }), centre, angle)
  context.fill(body, colour)
  context.stroke(body, Color.black.opacity(0.35), Math.max(0.6, 0.05 * length))
  context.stroke(seam, Color.black.opacity(0.45), roundLine(Math.max(0.6, 0.065 * length)))
}

/** How deep the ball is for its length. */
export const ballDepth = 0.625

/** The uprights and the bar between them, which stand on the middle of their foot. */
export function hPosts({ x, y }: CGPoint, width: number, height: number, bar: number): Path {
  const [left, right] = [x - width / 2, x + width / 2]
  return Path.build((path) => {
    for (const upright of [left, right])
      path.addLines([
        { x: upright, y },
        { x: upright, y: y - height },
      ])
    path.addLines([
      { x: left, y: y - bar },
      { x: right, y: y - bar },
    ])
  })
}

/** The pitch in two halves, each `apart` points off the middle, its posts folded outward by a share of the way. */
export function drawPitchHalves(context: SceneContext, pitch: CGRect, apart: number, folded: number): void {
  inHalves(
    context,
    pitch,
    apart,
    (half, _, outward) => {
      drawArea(half, 'rugbyPitch', pitch, 0.75, 1.3)
      const foot = { x: pitch.midX + outward * 0.42 * pitch.width, y: pitch.midY + 4 }
      const posts = placed(hPosts({ x: 0, y: 0 }, 6, 8, 4), foot, (outward * folded * Math.PI) / 2)
      half.stroke(posts, inks.fg, roundLine(1.8))
    },
    // Each half takes the halfway line along, and its posts wherever they reach.
    { ends: 60, sides: 60, middle: 1 },
  )
}

/** Both sides' posts, which slide from the ends of the ground toward each other until their bars join. */
export function drawFinalPosts(
  context: SceneContext,
  box: DrawingSheet,
  t: number,
  beats: Readonly<Record<'slide' | 'join' | 'swell', Beat>>,
  presentation: ScenePresentation,
): void {
  const slid = cubic.inOut(segment(t, ...beats.slide))
  const joined = cubic.out(segment(t, ...beats.join))
  const swell = pulse(t, ...beats.swell)
  const colours = finalColours(presentation)
  for (const [side, x, inward] of [
    ['home', mix(26, 66, slid), 1],
    ['away', mix(134, 94, slid), -1],
  ] as const) {
    for (const upright of [x - 8, x + 8]) {
      context.stroke(line(box.point(upright, 72), box.point(upright, 18)), colours[side], roundLine(2.6))
    }
    const bar = line(box.point(x - 8 * inward, 38), box.point(x + (8 + 6 * joined) * inward, 38))
    context.stroke(bar, colours[side], roundLine(2.6 + 1.6 * swell))
  }
}
