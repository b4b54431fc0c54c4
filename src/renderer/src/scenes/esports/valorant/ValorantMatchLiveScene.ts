import type { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { squareIn } from '../shapes'
import { alongSeam, beyond, gate } from './gate'

const beats = {
  upperCut: [0.12, 0.36],
  lowerCut: [0.4, 0.62],
  open: [0.64, 0.92],
  tint: [0.64, 0.82],
} as const

const marks = {
  gate: { ofHeight: 0.84, ofWidth: 0.62, smallest: 4 },
  /** It fades for so long after its cut. */
  blade: { length: 0.32, width: 0.03, thinnest: 1.5, fades: 0.08 },
}

/** Each cuts one half of the seam: from above the gate to its middle, and from there out below it. */
const blades = [
  { during: beats.upperCut, from: -beyond, to: 0 },
  { during: beats.lowerCut, from: 0, to: beyond },
] as const

type Blade = (typeof blades)[number]

/** Two blades cut a gate open, and its leaves part in the colours of the two sides. */
export const ValorantMatchLiveScene = stageScene({
  name: 'motion',
  draw(context, size, t, presentation) {
    const { ofHeight, ofWidth, smallest } = marks.gate
    const square = squareIn(size, Math.min(ofHeight * size.height, ofWidth * size.width))
    if (square.width <= smallest) return
    const { left, right, seam } = gate(square, {
      upperCut: segment(t, ...beats.upperCut),
      lowerCut: segment(t, ...beats.lowerCut),
      opening: cubic.out(segment(t, ...beats.open)),
    })

    const tint = segment(t, ...beats.tint)
    if (tint < 1) {
      // One fill: no hairline where the pieces touch.
      const closed = Path.build((path) => {
        for (const piece of [left, right, seam]) path.addPath(piece)
      })
      context.fill(closed, inks.fg)
    }
    context.fill(left, sideColour(presentation, 'home').opacity(tint))
    context.fill(right, sideColour(presentation, 'away').opacity(tint))

    for (const blade of blades) drawBlade(context, square, t, blade)
  },
})

function drawBlade(context: SceneContext, square: CGRect, t: number, { during, from, to }: Blade): void {
  const [start, end] = during
  if (t <= start) return
  const { length, width, thinnest, fades } = marks.blade
  const head = mix(from, to, segment(t, start, end))
  const blade = alongSeam(square, Math.max(from, head - length), head)
  const ink = inks.fg.opacity(1 - segment(t, end, end + fades))
  context.stroke(blade, ink, roundLine(Math.max(thinnest, width * square.width)))
}
