/*
 * Draws the playing area faintly, moves two brackets in from the stage's sides and swaps a filled
 * block for its own outline. The brackets arrive at 0.45, the moment the swap begins, so the two
 * moves follow each other without a pause.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { bracket } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { areaScene, drawArea } from '../areaScene'
import type { TeamSportFrame } from '../TeamSportFrames'

const beats = { close: [0.1, 0.45], swap: [0.45, 0.85] } as const

/** Brackets close round the playing area while the old result, a solid block, turns into a new one's outline. */
export const TeamSportAdminCorrectionScene = (frame: TeamSportFrame): Scene =>
  areaScene(frame, {
    name: 'correction stage',
    inset: 20,
    draw(context, area, t, _, size) {
      const { minX, maxX, midX, midY, width: length, height: depth } = area
      drawArea(context, frame, area, 0.45, 1.25)

      const closed = cubic.out(segment(t, ...beats.close))
      // Starts 2 points from the stage's edge and stops 6 short of the area: with `minX` at 20, it
      // goes from 2 to 14.
      const left = { x: mix(2, minX - 6, closed), y: midY }
      const right = { x: mix(size.width - 2, maxX + 6, closed), y: midY }
      context.stroke(bracket(left, depth + 16, 1, 7), inks.fg, roundLine(2.5))
      context.stroke(bracket(right, depth + 16, -1, 7), inks.fg, roundLine(2.5))

      const [width, height] = [0.34 * length, 0.4 * depth]
      const result = Path.roundedRect(new CGRect(midX - width / 2, midY - height / 2, width, height), 3)
      const swapped = cubic.inOut(segment(t, ...beats.swap))
      // Fill and stroke share one path and their opacities add up to 1, so the block never
      // vanishes between the two results.
      context.fill(result, inks.muted.opacity(1 - swapped))
      context.stroke(result, inks.fg.opacity(swapped), 2)
    },
  })
