import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { interruptionScene } from './interruptionScene'

const beats = { split: [0.3, 0.45], seam: [0.35, 0.5], recoil: [0.45, 0.6] } as const
/** How far each half moves, in parts of the field. */
const apart = { x: 0.06, y: 0.07 }

/** The pitch snaps in two at the halfway line. */
export const FootballInterruptedScene = interruptionScene({
  name: 'interrupted motion',
  draw(context, field, t) {
    const split = cubic.in(segment(t, ...beats.split)) + 0.25 * pulse(t, ...beats.recoil)
    const [dx, dy] = [apart.x * field.width * split, apart.y * field.height * split]
    // Whole, the pitch leaves the room at its ends that it takes when it is broken.
    const pitch = field.insetBy(apart.x * field.width, 0)
    for (const direction of [-1, 1] as const) {
      const half = halfPitch(pitch, direction).offsetBy(direction * dx, direction * dy)
      context.stroke(half, inks.fg, roundLine(2))
    }

    const seam = segment(t, ...beats.seam)
    if (seam === 0) return
    const swing = Math.min(6, 0.6 * dx)
    const crack = [0, 1, 2, 3, 4, 5, 6].map((step) => ({
      x: field.midX + (step % 2 === 0 ? -swing : swing),
      y: mix(field.minY, field.maxY, step / 6),
    }))
    context.stroke(line(...crack), inks.fg.opacity(seam), roundLine(2))
  },
})

/** The left or the right half with its penalty area. */
function halfPitch({ minX, midX, maxX, minY, midY, width, height }: CGRect, direction: -1 | 1): Path {
  const depth = 0.14 * width
  return Path.build((path) => {
    path.addRect(new CGRect(direction < 0 ? minX : midX, minY, width / 2, height))
    path.addRect(new CGRect(direction < 0 ? minX : maxX - depth, midY - height / 4, depth, height / 2))
  })
}
