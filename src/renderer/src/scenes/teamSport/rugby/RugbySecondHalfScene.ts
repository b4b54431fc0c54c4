import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { areaScene } from '../areaScene'
import { drawBall, drawPitchHalves } from './shapes'

const beats = { close: [0.2, 0.55], rise: [0.5, 0.75], ball: [0.7, 0.85], swell: [0.7, 0.9] } as const

/** The pitch is whole again, the posts stand, and the ball is back on the centre spot. */
export const RugbySecondHalfScene = areaScene('rugbyPitch', {
  name: 'second half stage',
  inset: 14,
  draw(context, pitch, t) {
    const apart = 6 * (1 - cubic.inOut(segment(t, ...beats.close)))
    drawPitchHalves(context, pitch, apart, 1 - cubic.inOut(segment(t, ...beats.rise)))

    const shown = cubic.out(segment(t, ...beats.ball))
    if (shown === 0) return
    const length = 12 * shown * (1 + 0.25 * pulse(t, ...beats.swell))
    drawBall(context, { x: pitch.midX, y: pitch.midY }, { length, angle: -0.4 }, inks.fg)
  },
})
