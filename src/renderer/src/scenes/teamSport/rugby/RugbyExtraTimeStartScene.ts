import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { pulse } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { areaScene, drawArea } from '../areaScene'
import { arrival } from '../arrival'

const beats = { glow: [0, 0.25], left: 0.25, right: 0.5 } as const

/** Two halves more: a band snaps out beyond one end of the pitch, then one beyond the other. */
export const RugbyExtraTimeStartScene = areaScene('rugbyPitch', {
  name: 'extra time start stage',
  inset: 10,
  room: 0.84,
  draw(context, area, t, _, size) {
    // In the middle of the stage, so that there is room for a band at both ends.
    const pitch = area.offsetBy(0.08 * size.width, 0)
    const { minX, maxX, minY, maxY, width: length, height: depth } = pitch
    drawArea(context, 'rugbyPitch', pitch, 0.7, 1.3)
    const glow = pulse(t, ...beats.glow)

    for (const [end, outward, start] of [
      [minX, -1, beats.left],
      [maxX, 1, beats.right],
    ] as const) {
      if (glow > 0) context.stroke(line({ x: end, y: minY }, { x: end, y: maxY }), inks.fg.opacity(glow), 3)
      const width = 0.1 * length * arrival(t, start, start + 0.2, 0.15)
      if (width === 0) continue
      const band = new CGRect(end + 3 * outward, minY + 0.12 * depth, outward * width, 0.76 * depth)
      context.fill(Path.roundedRect(band.standardized, 2), inks.fg.opacity(0.88))

      const flash = pulse(t, start + 0.12, start + 0.3)
      if (flash === 0) continue
      const x = end + outward * (width + 5.5)
      const edge = line({ x, y: band.minY - 3 }, { x, y: band.maxY + 3 })
      context.stroke(edge, inks.fg.opacity(flash), roundLine(1 + 2 * flash))
    }
  },
})
