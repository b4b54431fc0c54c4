/*
 * Draws one frame of a face-off on the rink from the time `t` alone, keeping nothing between
 * frames. The rink and its centre dot go down first, then the two sticks, the ripple and the puck,
 * so later shapes cover earlier ones. The sizes of stick, ripple and puck are shares of the rink's
 * height and scale with it.
 */
import { CGRect } from '../../kit/CGRect'
import { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { circle } from '../../kit/shapes'
import { areaScene, drawArea } from '../areaScene'
import { arrival } from '../arrival'
import { sideColours } from '../sideColours'
import { drawDisc } from './shapes'

/**
 * The ripple begins at 0.38, just before the drop ends at 0.4, so the landing and its wave read as
 * one event.
 */
const beats = { bob: [0, 0.16], drop: [0.16, 0.4], ripple: [0.38, 0.62], split: [0.4, 0.82] } as const

/** The puck drops onto the centre dot, and the sticks that waited for it part. */
export const IceHockeyFaceOffScene = areaScene('rink', {
  name: 'face off stage',
  draw(context, rink, t, presentation) {
    const { midX: x, midY: y, height: depth } = rink
    const centre = { x, y }
    drawArea(context, 'rink', rink, 0.45, 1.2)
    context.fill(circle(centre, 2.5), inks.fg.opacity(0.8))

    const colours = sideColours(presentation)
    const parted = depth * mix(0.12, 0.42, arrival(t, ...beats.split, 0.2, 0.45))
    const blade = { width: 0.2 * depth, height: 0.07 * depth }
    for (const [side, left] of [
      ['home', x - parted - blade.width],
      ['away', x + parted],
    ] as const) {
      const stick = new CGRect(left, y - blade.height / 2, blade.width, blade.height)
      context.fill(Path.roundedRect(stick, blade.height / 2), colours[side])
    }

    const ripple = segment(t, ...beats.ripple)
    if (ripple > 0 && ripple < 1) {
      context.stroke(circle(centre, depth * (0.1 + 0.22 * ripple)), inks.fg.opacity(0.8 * (1 - ripple)), 1.5)
    }

    const dropped = cubic.in(segment(t, ...beats.drop))
    const scale = mix(1.9, 1, dropped) + 0.06 * pulse(t, ...beats.bob)
    const radius = 0.09 * depth
    if (dropped < 1) context.fill(circle(centre, radius), Color.black.opacity(0.35 * (0.4 + 0.6 * dropped)))
    // The lift follows the scale: at 1.9 the puck's centre sits 0.072 of the height above the dot,
    // and at 1 exactly on it.
    drawDisc(context, { x, y: y - 0.08 * depth * (scale - 1) }, radius * scale, inks.fg)
  },
})
