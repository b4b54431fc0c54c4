/*
 * Draws the start of overtime in the room kept free at the right of the playing area. The area's
 * lines come first, then a glow on its right end, and then the band from overtimeBand, whose share
 * of full length is worked out from t. A flash just past the band's far edge follows the band as
 * it settles.
 */
import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { line } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { areaScene, drawArea } from '../areaScene'
import { TeamSportFrames } from '../TeamSportFrames'
import { type OvertimeFrame, overtimeBand, roomBesideOvertime } from './overtime'

const beats = { glow: [0, 0.24], stretch: [0.2, 0.5], snap: [0.5, 0.62], flash: [0.55, 0.78] } as const

/** The playing area's right end glows, and a band stretches out beyond it and snaps back to its length. */
export const overtimeStartScene = (frame: OvertimeFrame): Scene =>
  areaScene(frame, {
    name: 'overtime start stage',
    room: roomBesideOvertime,
    draw(context, area, t) {
      drawArea(context, frame, area, 0.75, 1.3)
      drawEnd(context, frame, area, inks.fg.opacity(pulse(t, ...beats.glow)))

      const stretched = 1.3 * cubic.out(segment(t, ...beats.stretch))
      // Until 0.5 the snap is 0 and the share is the stretched one, which peaks at 1.3; the snap
      // then brings it to 1. On a court 100 long the band reaches 20.8 and settles at 16.
      const band = overtimeBand(frame, area, mix(stretched, 1, cubic.in(segment(t, ...beats.snap))))
      // Before the stretch starts at 0.2 the share is exactly 0, so there is no band or edge to
      // draw.
      if (band.width === 0) return
      context.fill(Path.roundedRect(band, 2), inks.fg.opacity(0.85))
      const flash = pulse(t, ...beats.flash)
      const x = band.maxX + 2
      const edge = line({ x, y: band.minY - 3 }, { x, y: band.maxY + 3 })
      context.stroke(edge, inks.fg.opacity(flash), roundLine(1 + 2 * flash))
    },
  })

/** The line at the right end; on a rink the boards, round the corners too. */
function drawEnd(context: SceneContext, frame: OvertimeFrame, area: CGRect, colour: Color): void {
  const { maxX: x, minY, maxY, height } = area
  if (frame !== 'rink') {
    context.stroke(line({ x, y: minY }, { x, y: maxY }), colour, 3)
    return
  }
  const end = context.copy()
  // Keeps just the right end of the boundary with its corners: for a height of 50, from 15 inside
  // the end to 4 beyond it, which leaves room for the stroke's width.
  end.clip(Path.rect(new CGRect(x - 0.3 * height, minY - 4, 0.3 * height + 4, height + 8)))
  end.stroke(TeamSportFrames.boundary(frame, area), colour, 3)
}
