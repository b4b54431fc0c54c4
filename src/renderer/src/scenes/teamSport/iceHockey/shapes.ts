import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { Theme } from '../../../../../core/theme/Theme'
import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import { Color, color } from '../../kit/Color'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { clearOf } from '../clearOf'
import { Flight } from '../Flight'
import { TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'

export const ink = color(Theme.fg)

/** A scene on the rink seen from above. Where that would be too small to read, nothing is drawn. */
export function rinkScene(scene: {
  readonly name: string
  /** Points left free round the rink. */
  readonly inset?: number
  /** The share of the stage that the rink keeps to, from the left. */
  readonly room?: number
  readonly draw: (context: SceneContext, rink: CGRect, t: number, presentation: ScenePresentation) => void
}): Scene {
  const { name, inset = 12, room = 1, draw } = scene
  return teamScene({
    name,
    draw(context, { width, height }, t, presentation) {
      const rink = TeamSportFrames.rect('rink', { width: room * width, height }, inset)
      if (rink.width > 30 && rink.height > 14) draw(context, rink, t, presentation)
    },
  })
}

/** What overtime adds to the rink: a band beyond its right end, drawn out to a share of its length. */
export function overtimeBand({ maxX, minY, width, height }: CGRect, share: number): CGRect {
  return new CGRect(maxX + 3, minY + 0.12 * height, 0.13 * width * share, 0.76 * height)
}

/** The puck from above, its top framed by the shadow of its edge. */
export function drawPuck(context: SceneContext, centre: CGPoint, radius: number, colour: Color): void {
  context.fill(circle(centre, radius), colour)
  context.stroke(circle(centre, 0.62 * radius), Color.black.opacity(0.35), Math.max(0.5, 0.16 * radius))
}

/** The last glide of a match over the rink: the puck stops dead, and its trail freezes into the ice. */
export function drawLastGlide(
  context: SceneContext,
  rink: CGRect,
  /** Where it starts, bends and ends, in shares of the rink. */
  path: readonly [CGPoint, CGPoint, CGPoint],
  { glided, frozen, flash }: { glided: number; frozen: number; flash: number },
  colour: Color,
): void {
  const [start, bend, end] = path.map(({ x, y }) => ({
    x: rink.minX + x * rink.width,
    y: rink.minY + y * rink.height,
  }))
  const glide = new Flight(start!, bend!, end!)
  const puck = glide.point(glided)
  const radius = Math.max(3, 0.08 * rink.height)

  clearOf(context, circle(puck, radius + 2)).stroke(
    TeamSportFrames.outline('rink', rink),
    ink.opacity(0.45),
    1.2,
  )
  context.stroke(glide.trail(0, glided), colour.opacity(0.55 + 0.45 * frozen), roundLine(2.2))
  if (frozen > 0) {
    context.stroke(
      frost(glide, glided, 0.12 * rink.height * frozen),
      ink.opacity(0.9 * frozen),
      roundLine(1.1),
    )
    const ring = circle(puck, 1.9 * radius * (0.8 + 0.2 * frozen))
    context.stroke(ring, ink.opacity(0.7 * frozen), 1.1 + 1.5 * flash)
  }
  drawPuck(context, puck, radius, colour)
}

/** Six short strokes across a trail, short of the ring round the puck. */
function frost(glide: Flight, glided: number, length: number): Path {
  return Path.build((path) => {
    for (let index = 0; index < 6; index++) {
      const at = (glided * (index + 0.5)) / 6.6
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
