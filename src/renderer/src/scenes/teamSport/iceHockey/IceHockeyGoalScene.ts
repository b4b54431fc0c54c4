/*
 * Draws one frame of a goal seen from the side, in the units of the box. The order of drawing is
 * the depth: ice line, net, goal front and lamp come first, and the puck last, so it stays visible
 * inside the net. The slide ends at 0.52, while the strike, the bulge and the lamp set in from
 * 0.48 to 0.5, so the goal reacts as the puck arrives.
 */
import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { goalFront, net } from '../shapes'
import { boxScene } from '../teamScene'

const beats = {
  drawBack: [0, 0.2],
  slide: [0.2, 0.52],
  release: [0.2, 0.3],
  speedUp: [0.24, 0.34],
  slowDown: [0.5, 0.64],
  strike: [0.48, 0.7],
  bulge: [0.48, 0.76],
  lamp: [0.5, 0.56],
  glow: [0.5, 0.8],
} as const

/** The puck slides low into the net, and the lamp above it lights up. */
export const IceHockeyGoalScene = boxScene({
  name: 'goal stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    context.stroke(line(box.point(6, 68), box.point(154, 68)), inks.fg.opacity(0.35), 1.2)

    const goal = box.rect(112, 34, 36, 34)
    const struck = pulse(t, ...beats.strike)
    context.stroke(net(goal, 4, 4, box.length(9 * pulse(t, ...beats.bulge))), inks.fg.opacity(0.5))
    context.stroke(goalFront(goal), inks.fg.opacity(0.85 + 0.15 * struck), roundLine(2.4 + 1.6 * struck))

    const lamp = box.rect(122, 16, 16, 8)
    context.stroke(Path.roundedRect(lamp, box.length(3)), inks.fg.opacity(0.5))
    const glow = pulse(t, ...beats.glow)
    if (glow > 0) {
      const halo = Path.roundedRect(lamp.insetBy(-3 * glow, -3 * glow), box.length(4))
      context.fill(halo, colour.opacity(0.35 * glow))
    }
    context.fill(Path.roundedRect(lamp, box.length(3)), colour.opacity(segment(t, ...beats.lamp)))

    // The puck is pulled back by up to 5 units until 0.2, and the second factor gives them back by
    // 0.3. Without it the puck would stop at 129 instead of 134.
    const drawnBack = 5 * cubic.out(segment(t, ...beats.drawBack)) * (1 - segment(t, ...beats.release))
    const x = mix(26, 134, cubic.in(segment(t, ...beats.slide))) - drawnBack
    // The product rises with the first beat and falls to 0 with the second, so the wake grows,
    // holds and shrinks without a jump.
    const speed = segment(t, ...beats.speedUp) * (1 - segment(t, ...beats.slowDown))
    if (speed > 0) {
      const wake = Path.build((path) => {
        path.addLines([box.point(x - 12, 64), box.point(x - 12 - 30 * speed, 64)])
        path.addLines([box.point(x - 14, 60), box.point(x - 14 - 18 * speed, 60)])
      })
      context.stroke(wake, colour.opacity(0.7 * speed), roundLine(1.5))
    }
    // With a width of 18, the puck's lower rim comes to 62 + 3.96 + 2.7, about 68.7, which sets it
    // on the ice line at 68.
    drawPuck(context, box.point(x, 62), box.length(18), colour)
  },
})

/** The puck seen low across the ice, its edge in shadow under its top. */
function drawPuck(context: SceneContext, { x, y }: CGPoint, width: number, colour: Color): void {
  const face = (middle: number) => new CGRect(x - width / 2, middle - 0.15 * width, width, 0.3 * width)
  const edge = Path.build((path) => {
    path.addRect(new CGRect(x - width / 2, y, width, 0.22 * width))
    path.addEllipse(face(y + 0.22 * width))
  })
  const top = Path.ellipseIn(face(y))
  context.fill(edge, colour)
  // The same shape is filled again with translucent black, which darkens the side's colour
  // whatever it is. The top goes on afterwards and keeps the full colour.
  context.fill(edge, Color.black.opacity(0.35))
  context.fill(top, colour)
  context.stroke(top, Color.black.opacity(0.3), Math.max(0.5, 0.04 * width))
}
