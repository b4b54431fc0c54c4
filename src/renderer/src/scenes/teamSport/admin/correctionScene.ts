/*
 * Strokes the playing area round a block in its middle, closes brackets on it from both sides and
 * then fades the block's fill into an outline. The swap starts at 0.45, when the brackets have
 * arrived.
 */
import { CGRect } from '../../kit/CGRect'
import { cubic, mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { bracket } from '../../kit/shapes'
import { clearOf } from '../clearOf'
import { TeamSportFrames } from '../TeamSportFrames'
import { ink, muted, signScene } from './signScene'

/** Brackets close round the playing area while a new result takes the old one's place. */
export const correctionScene = signScene({
  name: 'correction stage',
  inset: 20,
  draw(context, { frame, area, size }, t) {
    const { minX, maxX, midX, midY, width: length, height: depth } = area
    const [width, height] = [0.34 * length, 0.4 * depth]
    const result = Path.roundedRect(new CGRect(midX - width / 2, midY - height / 2, width, height), 3)
    // The lines stay out of the block throughout, or they would show through it as its fill fades.
    clearOf(context, result).stroke(TeamSportFrames.outline(frame, area), ink.opacity(0.45), 1.25)

    const closed = cubic.out(segment(t, ...beats.close))
    const left = { x: mix(2, minX - 6, closed), y: midY }
    // Mirrors the left bracket: on a stage 200 wide with `maxX` at 176, it goes from 198 to 182.
    const right = { x: mix(size.width - 2, maxX + 6, closed), y: midY }
    context.stroke(bracket(left, depth + 16, 1, 7), ink, roundLine(2.5))
    context.stroke(bracket(right, depth + 16, -1, 7), ink, roundLine(2.5))

    const swapped = cubic.inOut(segment(t, ...beats.swap))
    // The two opacities add up to 1; halfway through, fill and stroke both stand at 0.5.
    context.fill(result, muted.opacity(1 - swapped))
    context.stroke(result, ink.opacity(swapped), 2)
  },
})

const beats = { close: [0.1, 0.45], swap: [0.45, 0.85] } as const
