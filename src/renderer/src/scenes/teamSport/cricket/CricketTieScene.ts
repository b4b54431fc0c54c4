import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { circle } from '../../kit/shapes'
import { placed } from '../shapes'
import { sideColours } from '../sideColours'
import { boxScene } from '../teamScene'
import { drawGround, stumps } from './shapes'

const beats = { left: [0.15, 0.35], right: [0.35, 0.55], settle: [0.55, 0.8] } as const

/** The scores are level: a beam of both sides' colours tips to either side on the stumps and comes to rest. */
export const CricketTieScene = boxScene({
  name: 'tie stage',
  draw(context, box, t, presentation) {
    drawGround(context, box, 34, 126, 70)
    context.fill(stumps(box, { x: 80, foot: 70, width: 4.4, height: 26, gap: 11 }), inks.fg)

    const colours = sideColours(presentation)
    const pivot = box.point(80, 40)
    const [length, half] = [box.length(55), box.length(3)]
    for (const side of ['home', 'away'] as const) {
      const beam = new CGRect(side === 'home' ? -length : 0, -half, length, 2 * half)
      context.fill(placed(Path.roundedRect(beam, box.length(1.2)), pivot, tilt(t)), colours[side])
    }
    context.fill(circle(pivot, box.length(3.2)), inks.fg)
  },
})

const swing = (14 * Math.PI) / 180

/** Down on the left, then on the right, then through level twice with a shrinking swing. */
function tilt(t: number): number {
  const settled = segment(t, ...beats.settle)
  const tipped = 2 * cubic.inOut(segment(t, ...beats.right)) - cubic.inOut(segment(t, ...beats.left))
  return swing * tipped * Math.cos(2.5 * Math.PI * settled) * (1 - settled) ** 2
}
