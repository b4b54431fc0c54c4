import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import type { CGPoint } from '../../kit/CGPoint'
import type { CGRect } from '../../kit/CGRect'
import { Color } from '../../kit/Color'
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { type Beat, cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { drawArea } from '../areaScene'

/** The puck from above, its top framed by the shadow of its edge. */
export function drawDisc(context: SceneContext, centre: CGPoint, radius: number, colour: Color): void {
  context.fill(circle(centre, radius), colour)
  context.stroke(circle(centre, 0.62 * radius), Color.black.opacity(0.35), Math.max(0.5, 0.16 * radius))
}

/** The last glide of a match over the rink: the puck stops dead, and its trail freezes into the ice. */
export function drawLastGlide(
  context: SceneContext,
  rink: CGRect,
  t: number,
  beats: Readonly<Record<'glide' | 'freeze' | 'flash', Beat>>,
  /** The glide's ends and the control point of its curve, as shares of the rink. */
  { start, over, end }: Readonly<Record<'start' | 'over' | 'end', readonly [across: number, down: number]>>,
  presentation: ScenePresentation,
): void {
  const glided = cubic.out(segment(t, ...beats.glide))
  const frozen = segment(t, ...beats.freeze)
  const colour = sideColour(presentation, presentation.entry.side)
  const at = ([across, down]: readonly [number, number]) => ({
    x: rink.minX + across * rink.width,
    y: rink.minY + down * rink.height,
  })
  const glide = new Flight(at(start), at(over), at(end))
  const puck = glide.point(glided)
  const radius = Math.max(3, 0.08 * rink.height)

  drawArea(context, 'rink', rink, 0.45, 1.2)
  context.stroke(glide.trail(0, glided), colour.opacity(0.55 + 0.45 * frozen), roundLine(2.2))
  if (frozen > 0) {
    context.stroke(
      frost(glide, glided, 0.12 * rink.height * frozen),
      inks.fg.opacity(0.9 * frozen),
      roundLine(1.1),
    )
    const ring = circle(puck, 1.9 * radius * (0.8 + 0.2 * frozen))
    context.stroke(ring, inks.fg.opacity(0.7 * frozen), 1.1 + 1.5 * pulse(t, ...beats.flash))
  }
  // It sets off a little after its trail.
  drawDisc(context, glide.point(glided - 0.03 * pulse(t, 0, 0.14)), radius, colour)
}

/** Six short strokes across a trail. */
function frost(glide: Flight, glided: number, length: number): Path {
  return Path.build((path) => {
    for (let index = 0; index < 6; index++) {
      const at = (glided * (index + 0.5)) / 6
      const { x, y } = glide.point(at)
      const heading = glide.heading(at)
      const [dx, dy] = [(-Math.sin(heading) * length) / 2, (Math.cos(heading) * length) / 2]
      path.addLines([
        { x: x - dx, y: y - dy },
        { x: x + dx, y: y + dy },
      ])
    }
  })
}
