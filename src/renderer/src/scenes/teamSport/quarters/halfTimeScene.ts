/*
 * Draws half time for the sports played in quarters, with the distances and end zones looked up by
 * frame. Each draw fits the area into the stage, derives one parting distance from t and lets
 * inHalves call the local draw function for the halves. The glint on the halfway line goes on
 * last, over both.
 */
import { CGRect } from '../../kit/CGRect'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { inHalves } from '../halves'
import { TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'
import { ink, isReadable, type QuarterFrame } from './QuarterFrame'

/** The playing area parts in the middle, and its halves drift a little further and back. */
export function halfTimeScene(frame: QuarterFrame): Scene {
  const { apart, endZone } = looks[frame]
  return teamScene({
    name: 'half time stage',
    draw(context, size, t) {
      const area = TeamSportFrames.rect(frame, size, 16)
      if (!isReadable(area)) return
      // The drift starts at 0.6, after the parting has finished at 0.55, so it adds to a full 1
      // and then gives way again.
      const parted = cubic.out(segment(t, ...beats.part)) + 0.2 * pulse(t, ...beats.drift)
      const draw = (half: typeof context, rect: CGRect, direction: -1 | 1) => {
        const end = direction < 0 ? area.minX : area.maxX
        // A court has an endZone of 0, so its zone has no width and nothing is shaded.
        const zone = new CGRect(end, area.minY, -direction * endZone * area.width, area.height)
        half.fill(Path.rect(zone), ink.opacity(0.35))
        half.stroke(TeamSportFrames.outline(frame, area), ink.opacity(0.85), 1.4)
        half.stroke(Path.rect(rect), ink.opacity(0.85), 2.8)
      }
      // A field 200 long has a distance of 14 once parted is 1, before the drift adds to it.
      inHalves(context, area, apart * area.width * parted, draw, { ends: 0, sides: 0 })

      const glint = line({ x: area.midX, y: area.minY - 4 }, { x: area.midX, y: area.maxY + 4 })
      context.stroke(glint, ink.opacity(pulse(t, ...beats.glint)), roundLine(2.5))
    },
  })
}

const beats = { glint: [0, 0.22], part: [0.2, 0.55], drift: [0.6, 0.95] } as const

/** Shares of the playing area's length. */
const looks = { court: { apart: 0.075, endZone: 0 }, field: { apart: 0.07, endZone: 0.09 } }
