/*
 * Draws a frame in towards a centred square while a rounded mark grows in its middle. `draw` does
 * not take the presentation, so the picture depends on the size and `t` alone.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { stageScene } from '../../stageScene'
import { drawCorners, reviewFrame } from './pieces'

const beats = { converge: [0, 0.6], mark: [0.45, 0.7] } as const

/** A review closes in on a mark, which says nothing of what was decided: only the provider's words do. */
export const FootballVarDecisionScene = stageScene({
  name: 'var decision panel',
  draw(context, size, t) {
    const { width, height } = size
    const square = (side: number) => new CGRect((width - side) / 2, (height - side) / 2, side, side)
    const reviewed = 0.44 * Math.min(width, height)

    const converge = cubic.out(segment(t, ...beats.converge))
    // At most 0.32 of the frame's side, 14.08 for a frame of 44; it starts to grow before the
    // frame has settled.
    const mark = 0.32 * reviewed * cubic.out(segment(t, ...beats.mark))

    const frame = reviewFrame(size, square(reviewed), converge)
    context.fill(Path.roundedRect(frame, 4), inks.fg.opacity(0.06))
    drawCorners(context, frame, mix(0.24 * height, 0.3 * reviewed, converge), inks.fg)
    // The corner radius is a share of the mark's side, so its shape stays the same as it grows.
    if (mark > 0) context.fill(Path.roundedRect(square(mark), 0.22 * mark), inks.fg)
  },
})
