import type { CGPoint } from '../../kit/CGPoint'
import type { CGSize } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { hexagon } from './hexagon'

/** The first contested cell hops over this; each further one does so `later`. */
const beats = {
  appear: [0, 0.12],
  hop: [0.18, 0.5],
  later: 0.14,
  lands: 0.1,
  cluster: [0.8, 0.92],
} as const

/** Lengths in cell radii, but for those of the first two rows. */
const marks = {
  cell: { ofHeight: 0.15, ofWidth: 1 / 15.5, smallest: 2, drawn: 0.86 },
  outline: { lineWidth: 1.5, lineJoin: 'round', opacity: 0.7 },
  lower: 0.2,
  row: 0.75,
  hop: { height: 1.3, higher: 0.3, inPlace: 0.9 },
  crouch: 0.12,
  squash: { tall: 0.2, wide: 0.1 },
} as const

/** Home's half, in cell widths from the middle and with the row; away's is its mirror. */
type Slot = readonly [x: number, row: 'upper' | 'lower']

const cluster: readonly Slot[] = [
  [-3, 'upper'],
  [-3.5, 'lower'],
  [-2.5, 'lower'],
]

/** Where each contested cell lies, and where it lands beside home's cluster, in the order they hop. */
const contested: readonly { from: Slot; to: Slot }[] = [
  { from: [-0.5, 'lower'], to: [-1, 'upper'] },
  { from: [0, 'upper'], to: [-1.5, 'lower'] },
  { from: [0.5, 'lower'], to: [-2, 'upper'] },
]

/** The contested cells hop over to the winner's cluster, which takes the winner's colour. */
export const SC2MapResultScene = stageScene({
  name: 'cells',
  draw(context, size, t, presentation) {
    const { ofHeight, ofWidth, smallest, drawn } = marks.cell
    const radius = Math.min(ofHeight * size.height, ofWidth * size.width)
    if (radius <= smallest) return
    const { side: winner } = presentation.entry
    const ink = sideColour(presentation, winner)
    const paint = (cell: ReturnType<typeof hexagon>, taken: number) => {
      context.fill(cell, ink.opacity(taken))
      context.stroke(cell, inks.fg.opacity(marks.outline.opacity * taken), marks.outline)
    }

    const filled = segment(t, ...beats.cluster)
    for (const side of ['home', 'away'] as const) {
      for (const slot of cluster) {
        const cell = hexagon(placeOf(slot, side === 'home' ? 1 : -1, size, radius), drawn * radius)
        const taken = side === winner ? filled : 0
        if (taken > 0) paint(cell, taken)
        else context.stroke(cell, inks.muted, marks.outline)
      }
    }

    const toward = winner === 'away' ? -1 : 1
    for (const [index, { from, to }] of contested.entries()) {
      const [start, end] = beats.hop.map((moment) => moment + beats.later * index) as [number, number]
      const hopped = segment(t, start, end)
      const here = placeOf(from, toward, size, radius)
      const there = winner ? placeOf(to, toward, size, radius) : here
      const height = winner ? marks.hop.height + marks.hop.higher * index : marks.hop.inPlace
      const place = {
        x: mix(here.x, there.x, cubic.inOut(hopped)),
        y: mix(here.y, there.y, hopped) - height * radius * 4 * hopped * (1 - hopped),
      }
      const crouch = marks.crouch * pulse(t, start - 0.08, start + 0.02)
      const landing = pulse(t, end, end + beats.lands)
      const stretch = { x: 1 + marks.squash.wide * landing, y: 1 - crouch - marks.squash.tall * landing }
      const cell = hexagon(place, drawn * radius, { stretch })
      const shown = segment(t, ...beats.appear)
      context.fill(cell, inks.fg.opacity(shown))
      const taken = winner ? segment(t, end, end + beats.lands) : 0
      if (taken > 0) paint(cell, taken)
    }
  },
})

function placeOf([x, row]: Slot, mirror: 1 | -1, { width, height }: CGSize, radius: number): CGPoint {
  return {
    x: width / 2 + x * mirror * Math.sqrt(3) * radius,
    y: height / 2 + (marks.lower + (row === 'upper' ? -marks.row : marks.row)) * radius,
  }
}
