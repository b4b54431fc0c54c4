import type { CGPoint } from '../../kit/CGPoint'
import type { DrawingSheet } from '../../kit/DrawingSheet'
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { cubic, mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { placed } from '../shapes'
import { boxScene } from '../teamScene'
import { bail, drawGround, stump } from './shapes'

const beats = { hop: [0.15, 0.35], pull: 0.35, lay: [0.7, 0.85] } as const

/** The day is over: the stumps are pulled out one after another and laid down. */
export const CricketStumpsScene = boxScene({
  name: 'stumps stage',
  draw(context, box, t) {
    drawGround(context, box, 24, 136, ground)

    // A stump's point shows only as it comes out of the ground.
    const air = context.copy()
    air.clip(Path.rect(box.rect(-200, -200, 560, 200 + ground)))
    const laid = cubic.inOut(segment(t, ...beats.lay))
    for (const [index, { x, rest }] of pulled.entries()) {
      const start = beats.pull + 0.1 * index
      const up = 12 * cubic.out(segment(t, start, start + 0.15))
      const centre = mix(box.point(x, 52 - up), box.point(rest.x, rest.y), laid)
      air.fill(pointedStump(box, centre, (laid * Math.PI) / 2), inks.fg)
    }

    for (const { from, to } of bails) {
      const hop = Flight.over(box.point(from, 32.2), box.point(to, 68.8), box.length(9))
      const hopped = hop.point(segment(t, ...beats.hop))
      // Any longer, and the two would lie as one.
      context.fill(bail(hopped, box.length(9), box.length(3.2)), inks.fg.opacity(0.9))
    }
  },
})

const ground = 70

const pulled = [
  { x: 70, rest: { x: 64, y: 66.5 } },
  { x: 80, rest: { x: 72, y: 60 } },
  { x: 90, rest: { x: 67, y: 53.5 } },
]

const bails = [
  { from: 75, to: 116 },
  { from: 85, to: 127 },
]

/** About its middle, with the point that sticks in the ground. */
function pointedStump(box: DrawingSheet, centre: CGPoint, angle: number): Path {
  const [half, width] = [box.length(18), box.length(4.4)]
  const shape = stump({ x: 0, y: half }, width, 2 * half)
  const shoulder = half - 0.4 * width
  shape.addLines([
    { x: width / 2, y: shoulder },
    { x: 0, y: half + box.length(6) },
    { x: -width / 2, y: shoulder },
  ])
  shape.closeSubpath()
  return placed(shape, centre, angle)
}
