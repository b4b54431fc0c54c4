/*
 * Moves the two goals along the court in opposite directions, each in its own lane, and flips them
 * as they pass, while the centre line lights up. One slide progress drives both goals, which keeps
 * them mirror images of each other.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { bracket, line } from '../../kit/shapes'
import { areaScene, drawArea } from '../areaScene'
import { handballSurface } from '../frameLines'
import { sideColours } from '../sideColours'

/**
 * The turn is centred on 0.45, which is also the middle of the slide, so the goals flip just as
 * they meet.
 */
const beats = { slide: [0.15, 0.75], cross: [0.38, 0.55], turn: [0.4, 0.5] } as const

/** The goals pass each other on their way to the other ends, and turn round to face the court again. */
export const HandballSecondHalfScene = areaScene('handballCourt', {
  name: 'second half stage',
  inset: 10,
  draw(context, court, t, presentation) {
    const { minX, midX: x, maxX, minY, midY, maxY, height } = handballSurface(court)
    drawArea(context, 'handballCourt', court, 0.4, 1.2)
    const crossing = pulse(t, ...beats.cross)
    if (crossing > 0) {
      context.stroke(
        line({ x, y: minY }, { x, y: maxY }),
        inks.fg.opacity(0.95 * crossing),
        roundLine(1.2 + 2 * crossing),
      )
    }

    const slid = cubic.inOut(segment(t, ...beats.slide))
    const lane = 0.22 * height * pulse(t, ...beats.slide)
    // Runs from 1 through 0 to -1. It scales the arms, so they shrink to nothing and grow out on
    // the other side, while the directions given to `bracket` stay fixed.
    const facing = 1 - 2 * cubic.inOut(segment(t, ...beats.turn))
    const arm = 0.12 * height * facing
    const colours = sideColours(presentation)
    const home = bracket({ x: mix(minX, maxX, slid), y: midY - lane }, 0.28 * height, 1, arm)
    const away = bracket({ x: mix(maxX, minX, slid), y: midY + lane }, 0.28 * height, -1, arm)
    context.stroke(home, colours.home, roundLine(2.6))
    context.stroke(away, colours.away, roundLine(2.6))
  },
})
