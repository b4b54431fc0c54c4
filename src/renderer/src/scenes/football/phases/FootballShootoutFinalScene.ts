/*
 * Draws a bracket whose two side strokes meet at an upright, from which a last stroke leads to a
 * disc in the winner's colour. Meanwhile five rings drop from the bracket's middle height to the
 * bottom, out of its way. The rings are drawn last, so they lie over the bracket where they cross.
 */
import { inks } from '../../kit/inks'
import { mix, quadratic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { overshoot } from '../overshoot'
import { upright } from './pieces'

const beats = { drop: [0.1, 0.55], bracket: [0.3, 0.75], winner: [0.72, 0.9] } as const
/** Parts of the bracket's own beat. */
const strokes = { sides: [0, 0.5], joint: [0.4, 0.7], result: [0.6, 1] } as const

/** The spots of the kicks drop away, and a bracket leads from the two sides to the winner. */
export const FootballShootoutFinalScene = stageScene({
  name: 'phases stage',
  draw(context, { width, height }, t, presentation) {
    const [top, middle, bottom] = [0.18 * height, 0.34 * height, 0.5 * height]
    const [start, joint, end] = [0.14 * width, 0.5 * width, 0.72 * width]

    // Eased once for the whole bracket; the strokes are then cut from the eased value and not from
    // `t`. At 0.45 the sides are 0.9 done, the upright about 0.17, and the result hasn't begun.
    const bracket = quadratic.inOut(segment(t, ...beats.bracket))
    const sides = segment(bracket, ...strokes.sides)
    const joined = segment(bracket, ...strokes.joint)
    const result = segment(bracket, ...strokes.result)
    const winner = quadratic.inOut(segment(t, ...beats.winner))

    const draw = (path: ReturnType<typeof line>, colour = inks.fg) =>
      context.stroke(path, colour.opacity(0.9), roundLine(2.5))
    const across = (y: number, from: number, to: number) => line({ x: from, y }, { x: to, y })
    if (sides > 0) {
      draw(across(top, start, mix(start, joint, sides)), sideColour(presentation, 'home'))
      draw(across(bottom, start, mix(start, joint, sides)), sideColour(presentation, 'away'))
    }
    // Grows both ways from the middle height until it reaches the two side strokes.
    if (joined > 0) draw(upright(joint, middle, (bottom - top) * joined))
    if (result > 0) draw(across(middle, joint, mix(joint, end, result)))
    if (winner > 0) {
      const colour = sideColour(presentation, presentation.entry.side)
      context.fill(circle({ x: end + 9, y: middle }, 6 * winner), colour)
    }

    // The rings stand 15 apart where there is room and move closer when the width is below 91.
    const spacing = Math.min(15, (width - 16) / 5)
    const y = mix(middle, 0.84 * height, overshoot(segment(t, ...beats.drop)))
    for (const kick of [-2, -1, 0, 1, 2]) {
      context.stroke(circle({ x: width / 2 + kick * spacing, y }, 4.5), inks.fg.opacity(0.7), 1.4)
    }
  },
})
