import { cubic, segment } from '../../kit/motion'
import { areaScene } from '../areaScene'
import { drawPitchHalves } from './shapes'

const beats = { part: [0.2, 0.6], fold: [0.5, 0.8] } as const

/** The pitch comes apart at halfway, and the posts are laid down. */
export const RugbyHalfTimeScene = areaScene('rugbyPitch', {
  name: 'half time stage',
  inset: 14,
  draw(context, pitch, t) {
    const apart = 6 * cubic.inOut(segment(t, ...beats.part))
    drawPitchHalves(context, pitch, apart, cubic.inOut(segment(t, ...beats.fold)))
  },
})
