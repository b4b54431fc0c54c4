/*
 * Draws a still pitch with a bar across its full width, then grows two shorter bars to its right,
 * one after the other, and fades in a label above them. Each call works everything out from the
 * size and `t`, so no state passes between frames.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { stageScene } from '../../stageScene'
import { overshoot } from '../overshoot'
import { drawExtraTime, upright } from './pieces'

const beats = { first: [0.15, 0.4], second: [0.5, 0.75], label: [0.7, 0.9] } as const

/** The bar of regular time runs through the pitch; two short ones carry it on beyond the end. */
export const FootballExtraTimeStartScene = stageScene({
  name: 'phases stage',
  draw(context, { width, height }, t) {
    const depth = Math.max(0, height - 24)
    const pitch = new CGRect(8, (height - depth) / 2, 0.58 * width, depth)
    const beyond = pitch.maxX + 3
    // What is left to the right of the pitch, less a margin of 6 and the gap, is shared by two
    // bars. At a width of 150 the pitch ends at 95, `beyond` is 98 and each bar gets 21.
    const length = Math.max(0, (width - 6 - beyond - gap) / 2)

    context.stroke(Path.rect(pitch), inks.muted.opacity(0.9), roundLine(1.2))
    context.stroke(upright(pitch.midX, pitch.midY, depth), inks.muted.opacity(0.5), roundLine(1))
    drawTime(context, pitch.minX, pitch.midY, pitch.width, 0.55)
    drawTime(context, beyond, pitch.midY, length * overshoot(segment(t, ...beats.first)))
    drawTime(context, beyond + length + gap, pitch.midY, length * overshoot(segment(t, ...beats.second)))
    const label = quadratic.inOut(segment(t, ...beats.label))
    drawExtraTime(context, { x: beyond, y: pitch.midY - 22 }, label)
  },
})

/**
 * Read inside `draw`, so it must be set before the first frame is drawn.
 */
const gap = 4

function drawTime(context: SceneContext, x: number, middle: number, length: number, opacity = 0.95): void {
  if (length <= 0) return
  context.fill(Path.roundedRect(new CGRect(x, middle - 3, length, 6), 2), inks.fg.opacity(opacity))
}
