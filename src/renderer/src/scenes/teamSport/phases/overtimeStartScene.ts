import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { areaScene, drawArea } from '../areaScene'
import { type TeamSportFrame, TeamSportFrames } from '../TeamSportFrames'
import { overtimeBand, roomBesideOvertime } from './overtime'

const beats = { glow: [0, 0.24], stretch: [0.2, 0.5], snap: [0.5, 0.62], flash: [0.55, 0.78] } as const

/** The playing area's right end glows, and a band stretches out beyond it and snaps back to its length. */
export const overtimeStartScene = (frame: TeamSportFrame): Scene =>
  areaScene(frame, {
    name: 'overtime start stage',
    room: roomBesideOvertime,
    draw(context, area, t) {
      drawArea(context, frame, area, 0.8, 1.4)
      const glow = pulse(t, ...beats.glow)
      if (glow > 0) {
        const { maxX, minY, height } = area
        const end = context.copy()
        end.clip(Path.rect(new CGRect(maxX - 0.3 * height, minY - 4, 0.3 * height + 4, height + 8)))
        end.stroke(TeamSportFrames.boundary(frame, area), inks.fg.opacity(glow), 3)
      }

      const stretched = 1.3 * cubic.out(segment(t, ...beats.stretch))
      const band = overtimeBand(area, mix(stretched, 1, cubic.in(segment(t, ...beats.snap))))
      if (band.width === 0) return
      context.fill(Path.roundedRect(band, 2), inks.fg.opacity(0.85))
      const flash = pulse(t, ...beats.flash)
      const x = band.maxX + 2
      const edge = line({ x, y: band.minY - 3 }, { x, y: band.maxY + 3 })
      context.stroke(edge, inks.fg.opacity(flash), roundLine(1 + 2 * flash))
    },
  })
