/*
 * Raises two bars from hinges at the sides and fades in the extra-time label above the gap between
 * them. One `angle` serves both bars, so they stay mirror images. The opening ends at 0.4, before
 * the sag begins at 0.45.
 */
import { inks } from '../../kit/inks'
import { pulse, quadratic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { drawExtraTime } from './pieces'

const beats = { open: [0.1, 0.4], sag: [0.45, 0.7], label: [0.4, 0.7] } as const
const degrees = { open: 26, sag: 8 }

/** Two bars of time swing open like a bridge, and extra time appears over the gap. */
export const FootballExtraTimeBreakScene = stageScene({
  name: 'phases stage',
  draw(context, { width, height }, t) {
    const base = 0.68 * height
    const hinges = [
      { x: 10, y: base, inward: 1 },
      { x: width - 10, y: base, inward: -1 },
    ]
    // Lying flat, each bar ends 4 points short of the middle; a very narrow stage gives 0 and not
    // a negative length.
    const length = Math.max(0, (width - 20) / 2 - 4)

    const open = quadratic.out(segment(t, ...beats.open))
    const angle = ((degrees.open * open - degrees.sag * pulse(t, ...beats.sag)) * Math.PI) / 180
    const label = quadratic.inOut(segment(t, ...beats.label))

    context.stroke(line(...hinges), inks.muted.opacity(0.5), roundLine(1))
    for (const { x, y, inward } of hinges) {
      // `inward` mirrors the horizontal part alone, so both tips rise.
      const tip = { x: x + inward * length * Math.cos(angle), y: y - length * Math.sin(angle) }
      context.stroke(line({ x, y }, tip), inks.fg.opacity(0.9), roundLine(6))
    }
    // Drawn after the bars, so that the hinges cover their round ends.
    for (const hinge of hinges) context.fill(circle(hinge, 4), inks.muted)
    drawExtraTime(context, { x: width / 2 - 10, y: base - 20 }, label)
  },
})
