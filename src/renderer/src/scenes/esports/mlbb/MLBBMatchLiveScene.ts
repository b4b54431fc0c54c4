/*
 * Draws two spiral arms, one per side, that wind inward to a shared node. The swirl's measures are
 * fixed by the square, while t sets how much of each arm is drawn, how far it is still turned and
 * how large the node is. The node is filled last and hides the ends of the arms.
 */
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { squareIn } from '../shapes'
import { fullSwirl, spiralArm, swirlIn } from './swirl'

const beats = {
  grow: [0, 0.15],
  turn: [0.1, 1],
  draw: [0.15, 0.75],
  fuse: [0.72, 0.9],
} as const

const marks = { margin: 6, smallest: 20, turn: -Math.PI / 2, head: 0.9, swell: 0.3 }

/** Each side's arm spirals inward, and both fuse into the node in the middle. */
export const MLBBMatchLiveScene = stageScene({
  name: 'swirl',
  draw(context, size, t, presentation) {
    const square = squareIn(size, Math.min(size.width, size.height) - 2 * marks.margin)
    if (square.width <= marks.smallest) return
    const swirl = swirlIn(square, fullSwirl)
    const drawn = cubic.inOut(segment(t, ...beats.draw))
    // Starts a quarter turn back and eases to zero, so the arms come to rest with their outer ends
    // left and right.
    const turn = marks.turn * (1 - cubic.out(segment(t, ...beats.turn)))

    for (const side of ['home', 'away'] as const) {
      const ink = sideColour(presentation, side)
      const way = spiralArm(swirl, side, turn, drawn)
      if (drawn > 0) context.stroke(way, ink, roundLine(swirl.stroke))
      // Even at zero an arm has two points, so there is a current point for the head.
      if (drawn < 1) context.fill(circle(way.currentPoint!, marks.head * swirl.stroke), ink)
    }

    const grown = cubic.out(segment(t, ...beats.grow))
    const swell = 1 + marks.swell * pulse(t, ...beats.fuse)
    context.fill(circle(swirl.centre, swirl.node * grown * swell), inks.fg)
  },
})
