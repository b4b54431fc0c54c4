/*
 * Draws the start of overtime for the sports played in quarters. The area sits in the left of the
 * stage, and overtimeBand places the band 3 beyond its right end. The outline and the glowing end
 * line are drawn at any t, while the band and its flashing edge wait until the band has some
 * width.
 */
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'
import { areaBesideOvertime, ink, isReadable, overtimeBand, type QuarterFrame } from './QuarterFrame'

/** A band of extra playing area stretches out beyond the right end and snaps back to its length. */
export function overtimeStartScene(frame: QuarterFrame): Scene {
  return teamScene({
    name: 'overtime start stage',
    draw(context, size, t) {
      const area = areaBesideOvertime(frame, size)
      if (!isReadable(area)) return
      const { maxX, minY, maxY } = area
      context.stroke(TeamSportFrames.outline(frame, area), ink.opacity(0.75), 1.3)
      const end = line({ x: maxX, y: minY }, { x: maxX, y: maxY })
      context.stroke(end, ink.opacity(pulse(t, ...beats.glow)), 3)

      const stretched = 1.3 * cubic.out(segment(t, ...beats.stretch))
      // While snap is 0 this is just the stretched share; it then runs from 1.3 to 1, so a field
      // 100 long has a band of 16.9 that settles at 13.
      const band = overtimeBand(frame, area, mix(stretched, 1, cubic.in(segment(t, ...beats.snap))))
      if (band.width === 0) return
      context.fill(Path.roundedRect(band, 2), ink.opacity(0.85))
      const flash = pulse(t, ...beats.flash)
      const edge = line({ x: band.maxX + 2, y: minY - 3 }, { x: band.maxX + 2, y: maxY + 3 })
      context.stroke(edge, ink.opacity(flash), roundLine(1 + 2 * flash))
    },
  })
}

/**
 * The flash starts inside the snap, so the edge lights up while the band is still pulling back.
 */
const beats = { glow: [0, 0.24], stretch: [0.2, 0.5], snap: [0.5, 0.62], flash: [0.55, 0.78] } as const
