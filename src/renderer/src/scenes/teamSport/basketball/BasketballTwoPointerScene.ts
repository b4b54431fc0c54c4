/*
 * Draws a two-pointer by handing one fixed shot to the shared hoop drawing. The dotted way is
 * stroked first, so it lies under hoop and ball.
 */
import { pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { scoringColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawShot, flightOf, type Shot } from './shapes'

/**
 * The net flexes from 0.52, the moment the shot starts to land.
 */
const beats = { flex: [0.52, 0.74], trace: [0.66, 0.86] } as const

/** A short shot into the net, which swings; its way stays as a dotted line. */
export const BasketballTwoPointerScene = boxScene({
  name: 'two pointer stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    const way = flightOf(box, shot).trail(0, 1)
    // Never stronger than 0.28, so the way stays fainter than the shot.
    const traced = 0.28 * segment(t, ...beats.trace)
    context.stroke(way, colour.opacity(traced), { ...roundLine(1.5), dash: [2, 4] })

    const flex = pulse(t, ...beats.flex)
    drawShot(context, box, t, shot, colour, { sway: 5 * flex, bend: 2 * flex })
  },
})

/**
 * Fly ends where land begins, so the ball doesn't halt above the rim.
 */
const shot: Shot = {
  start: [70, 62],
  over: [84, 0],
  trail: 0.4,
  beats: { fly: [0.2, 0.52], land: [0.52, 0.66], fade: [0.58, 0.76] },
}
