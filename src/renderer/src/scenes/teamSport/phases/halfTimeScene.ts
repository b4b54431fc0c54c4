/*
 * Draws the half-time stage for a team sport frame on the area that areaScene hands to its draw
 * callback. One time value t drives it all: a glint on the halfway line, then the parting, then a
 * small extra drift. The parting becomes a distance that inHalves takes along with a callback,
 * which paints each half with its end zone, the area's lines and a heavier border.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { areaScene, drawArea } from '../areaScene'
import { inHalves } from '../halves'
import type { TeamSportFrame } from '../TeamSportFrames'

const beats = { glint: [0, 0.22], part: [0.2, 0.55], drift: [0.6, 0.95] } as const

/**
 * The playing area parts in the middle, and its halves drift a little further and back. How far `apart` they move and
 * the shaded `endZone` are shares of its length.
 */
export const halfTimeScene = (frame: TeamSportFrame, { apart, endZone = 0 }: HalfTime): Scene =>
  areaScene(frame, {
    name: 'half time stage',
    inset: 16,
    draw(context, area, t) {
      const parted = cubic.out(segment(t, ...beats.part)) + 0.2 * pulse(t, ...beats.drift)
      const draw = (half: typeof context, rect: CGRect, direction: -1 | 1) => {
        const end = direction < 0 ? area.minX : area.maxX
        // The width is signed so that the zone grows inwards from either end: with a length of 100
        // and an endZone of 0.09 it is 9 from minX, but -9 from maxX.
        const zone = new CGRect(end, area.minY, -direction * endZone * area.width, area.height)
        half.fill(Path.rect(zone), inks.fg.opacity(0.35))
        drawArea(half, frame, area, 0.85, 1.4)
        half.stroke(Path.rect(rect), inks.fg.opacity(0.85), 2.8)
      }
      inHalves(context, area, apart * area.width * parted, draw, { ends: 0 })

      const glint = line({ x: area.midX, y: area.minY - 4 }, { x: area.midX, y: area.maxY + 4 })
      context.stroke(glint, inks.fg.opacity(pulse(t, ...beats.glint)), roundLine(2.5))
    },
  })

interface HalfTime {
  readonly apart: number
  readonly endZone?: number
}
