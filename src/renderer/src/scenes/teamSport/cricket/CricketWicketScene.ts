/*
 * Draws a fallen wicket in stages: the stumps shiver, then lean, while the bails spin off and a
 * short burst of ticks spreads from the top. Stumps and bails share the shiver, so they move
 * together until the bails leave.
 */
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { cubic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { gainingSide } from '../sideColours'
import { boxScene } from '../teamScene'
import { bail, drawGround, stump } from './shapes'

/**
 * Lean, burst and flight all start at 0.2, when the shiver is back at 0.
 */
const beats = { shiver: [0, 0.2], lean: [0.2, 0.45], burst: [0.2, 0.42], fly: [0.2, 0.75] } as const

/** The stumps are hit: they lean, and the bails fly off spinning. */
export const CricketWicketScene = boxScene({
  name: 'wicket stage',
  draw(context, box, t, presentation) {
    const colour = sideColour(presentation, gainingSide(presentation.entry))
    drawGround(context, box, 34, 126, 70)

    // Three full swings, one unit to either side.
    const shiver = Math.sin(6 * Math.PI * segment(t, ...beats.shiver))
    // Radians for each degree, so it can be multiplied by a stump's own lean.
    const lean = (cubic.out(segment(t, ...beats.lean)) * Math.PI) / 180
    for (const { x, degrees } of stumps) {
      context.fill(stump(box.point(x + shiver, 70), box.length(5), box.length(40), degrees * lean), inks.fg)
    }

    const flown = segment(t, ...beats.fly)
    for (const { from, to, turns } of bails) {
      // Half a bail's thickness above the stump tops at 30, and as much above the ground at 70.
      const flight = Flight.over(box.point(from + shiver, 28.4), box.point(to, 68.4), box.length(24))
      const angle = 2 * Math.PI * turns * flown
      context.fill(bail(flight.point(flown), box.length(13), box.length(3.4), angle), colour)
    }

    const burst = segment(t, ...beats.burst)
    // The ticks come last, and have no length or strength left at the end.
    if (burst === 0 || burst === 1) return
    // All five angles are negative, so the ticks fan out upwards.
    for (const angle of [-162, -126, -90, -54, -18].map((degrees) => (degrees * Math.PI) / 180)) {
      const at = (radius: number) => box.point(80 + radius * Math.cos(angle), 30 + radius * Math.sin(angle))
      const inner = 7 + 12 * burst
      const tick = line(at(inner), at(inner + 7 * (1 - burst)))
      context.stroke(tick, colour.opacity(0.9 * (1 - burst)), roundLine(1.8))
    }
  },
})

const stumps = [
  { x: 67, degrees: -7 },
  { x: 80, degrees: 12 },
  { x: 93, degrees: 6 },
]

/**
 * One and a half turns leave each bail lying level.
 */
const bails = [
  { from: 73.5, to: 42, turns: -1.5 },
  { from: 86.5, to: 118, turns: 1.5 },
]
