/*
 * Lets two arrows of one outline change places: the first, turned upside down, sinks and dims, and
 * the second, in the side's colour, climbs to the height the first one left. Their beats meet at
 * 0.45, so the second sets off only when the first has come to rest.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { overshoot } from '../overshoot'
import { place } from './pieces'

const beats = { out: [0, 0.45], in: [0.45, 0.9] } as const

/** One marker goes down and dims; then another rises into its place. */
export const FootballSubstitutionScene = stageScene({
  name: 'substitution panel',
  draw(context, { width, height }, t, presentation) {
    const arrow = Math.min(0.5 * height, 0.3 * width)
    const slot = 0.36 * height

    const out = cubic.inOut(segment(t, ...beats.out))
    const rise = overshoot(segment(t, ...beats.in))

    place(context, arrowMarker(arrow), inks.muted.opacity(1 - 0.55 * out), {
      at: { x: 0.36 * width, y: mix(slot, 0.74 * height, out) },
      degrees: 180,
    })
    // The origin is the arrow's middle, so from one length below the bottom edge its tip is still
    // half a length out of sight.
    place(context, arrowMarker(arrow), sideColour(presentation, presentation.entry.side), {
      at: { x: 0.62 * width, y: mix(height + arrow, slot, rise) },
    })
  },
})

/** An arrow that points up, its origin in the middle. */
function arrowMarker(length: number): Path {
  const [end, shaft, tip] = [length / 2, 0.14 * length, 0.35 * length]
  // The head takes 0.42 of the length, measured from the tip at `-end`: for a length of 100 the
  // neck lies at 42 - 50 = -8, just above the middle.
  const neck = 0.42 * length - end
  const half = [
    { x: shaft, y: end },
    { x: shaft, y: neck },
    { x: tip, y: neck },
  ]
  return Path.build((path) => {
    // The mirrored half runs up to the tip and the other half back down in reverse, so the outline
    // goes round once without crossing itself.
    path.addLines([...half.map(({ x, y }) => ({ x: -x, y })), { x: 0, y: -end }, ...half.toReversed()])
    path.closeSubpath()
  })
}
