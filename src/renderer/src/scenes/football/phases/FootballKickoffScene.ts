/*
 * Opens the pitch from its halfway line, draws the centre circle and then rolls a ball to the
 * right with a short trail. The three beats overlap, and later shapes cover earlier ones, so the
 * ball comes after the halves, the lines and its own trail.
 */
import { CGRect } from '../../kit/CGRect'
import { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { circle, line, ring } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { drawHalves, pitchIn, upright } from './pieces'

const beats = { split: [0, 0.35], draw: [0.15, 0.55], roll: [0.5, 1] } as const

/** The halves grow from the halfway line, the centre circle is drawn, and the ball rolls off. */
export const FootballKickoffScene = stageScene({
  name: 'phases stage',
  draw(context, size, t, presentation) {
    const { minY, midX, midY, width, height } = pitchIn(size)
    const centre = { x: midX, y: midY }

    const half = (width / 2) * quadratic.inOut(segment(t, ...beats.split))
    const drawn = quadratic.inOut(segment(t, ...beats.draw))
    const roll = quadratic.out(segment(t, ...beats.roll))

    const panel = (x: number) => Path.rect(new CGRect(x, minY, half, height))
    // The left panel's start moves outward as it widens, the right one's stays at the middle.
    drawHalves(context, presentation, panel(midX - half), panel(midX))
    context.stroke(upright(midX, midY, height), inks.fg.opacity(0.6), roundLine(1.2))
    context.stroke(ring(centre, 0.22 * height, 0, drawn), inks.fg.opacity(0.9), roundLine(1.5))

    const radius = Math.max(3, 0.07 * height)
    const rolled = 0.24 * width * roll
    const ball = { x: midX + rolled, y: midY }
    if (roll > 0 && roll < 1) {
      for (const dot of [1, 2, 3]) {
        // Held at the middle, so no dot shows further back than where the ball set off.
        const behind = { x: Math.max(midX, ball.x - 1.6 * radius * dot), y: midY }
        context.fill(circle(behind, radius / 2), inks.fg.opacity(0.35 / dot))
      }
    }
    context.fill(circle(ball, radius), inks.fg)
    // Distance over radius is the angle of a ball that rolls without slipping. On a pitch of 93 by
    // 62 it covers 22.32 at a radius of 4.34, about 5.14 radians; y grows downward, so the seam
    // turns clockwise.
    const turned = rolled / radius
    const seam = { x: 0.7 * radius * Math.cos(turned), y: 0.7 * radius * Math.sin(turned) }
    const ends = [-1, 1].map((end) => ({ x: ball.x + end * seam.x, y: ball.y + end * seam.y }))
    context.stroke(line(...ends), Color.black, roundLine(1.2))
  },
})
