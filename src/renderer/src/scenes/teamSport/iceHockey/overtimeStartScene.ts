/*
 * Draws one frame of the start of overtime: the rink's outline, a glow at its right end, then the
 * band and a flash at the band's tip. The glow hands over to the stretch, which begins at 0.2
 * before the glow has ended at 0.24.
 */
import { CGRect } from '../../kit/CGRect'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { TeamSportFrames } from '../TeamSportFrames'
import { ink, overtimeBand, rinkScene } from './shapes'

/** A band stretches out past the end of the rink and snaps back to its length. */
export const overtimeStartScene = rinkScene({
  name: 'overtime start stage',
  room: 0.8,
  draw(context, rink, t) {
    context.stroke(TeamSportFrames.outline('rink', rink), ink.opacity(0.75), 1.3)
    const glow = pulse(t, ...beats.glow)
    if (glow > 0) {
      const { maxX, minY, height } = rink
      const end = context.copy()
      // Only the last 0.3 of a height at the right end may glow. The 4 points added outside leave
      // room for the stroke's outer half.
      end.clip(Path.rect(new CGRect(maxX - 0.3 * height, minY - 4, 0.3 * height + 4, height + 8)))
      end.stroke(TeamSportFrames.boundary('rink', rink), ink.opacity(glow), 3)
    }

    const stretched = 1.3 * cubic.out(segment(t, ...beats.stretch))
    if (stretched === 0) return
    // The length factor grows to 1.3 and is then drawn back to 1; halfway through the eased snap
    // it is 1.15.
    const band = overtimeBand(rink, mix(stretched, 1, cubic.in(segment(t, ...beats.snap))))
    context.fill(Path.roundedRect(band, 2), ink.opacity(0.85))
    const flash = pulse(t, ...beats.flash)
    if (flash > 0) {
      const x = band.maxX + 2
      const edge = line({ x, y: band.minY - 3 }, { x, y: band.maxY + 3 })
      context.stroke(edge, ink.opacity(flash), roundLine(1 + 2 * flash))
    }
  },
})

const beats = { glow: [0, 0.24], stretch: [0.2, 0.5], snap: [0.5, 0.62], flash: [0.55, 0.78] } as const
