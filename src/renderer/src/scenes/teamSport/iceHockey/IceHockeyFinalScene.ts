import { areaScene } from '../areaScene'
import { drawLastGlide } from './shapes'

const beats = { glide: [0.12, 0.6], freeze: [0.58, 0.78], flash: [0.6, 0.82] } as const

const way = { start: [0.1, 0.75], over: [0.45, -0.05], end: [0.8, 0.45] } as const

/** The puck glides across the rink once more, and time stops with it. */
export const IceHockeyFinalScene = areaScene('rink', {
  name: 'final stage',
  inset: 14,
  draw(context, rink, t, presentation) {
    drawLastGlide(context, rink, t, beats, way, presentation)
  },
})
