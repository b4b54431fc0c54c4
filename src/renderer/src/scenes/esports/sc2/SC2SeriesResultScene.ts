import type { CGPoint } from '../../kit/CGPoint'
import type { CGSize } from '../../kit/CGRect'
import { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { winnerColour } from '../winnerColour'
import { hexagon } from './hexagon'

/** The first cell pops in over `cell`; columns and the cells of a column follow each other. */
const beats = {
  cell: [0.06, 0.22],
  swell: [0.18, 0.3],
  column: 0.17,
  row: 0.035,
  /** When the line sets out for the top of the second, third and fourth column, and for the star. */
  line: [0.265, 0.47, 0.675, 0.8],
  stretch: 0.1,
  star: [0.86, 0.92],
  starSwell: [0.9, 0.96],
} as const

/** Lengths in cell radii, but for those of the first row. */
const marks = {
  cell: { margin: 6, marginX: 4, most: 13, smallest: 3, outline: 1, hollow: 1.5, line: 1.5, gap: 2 },
  columns: 4,
  drawn: 0.88,
  from: 0.25,
  swell: 0.12,
  star: { radius: 0.45, aside: 1.6, above: 0.6 * Math.sqrt(3), swell: 0.2 },
  outline: 0.7,
}

/** Cells build up in steps, and a line over their tops leads to a star. */
export const SC2SeriesResultScene = stageScene({
  name: 'constellation',
  draw(context, size, t, presentation) {
    const { cell: own, star: end, columns } = marks
    const radius = Math.min(
      (size.height - 2 * own.margin) / 8.6,
      (size.width - 2 * own.marginX) / 9,
      own.most,
    )
    if (radius <= own.smallest) return
    const ink = winnerColour(presentation)
    const placeOf = placesOn(size, radius)

    for (let column = 0; column < columns; column += 1) {
      for (let row = 0; row <= column; row += 1) {
        const later = beats.column * column + beats.row * row
        const popped = segment(t - later, ...beats.cell)
        if (popped === 0) continue
        const scale = mix(marks.from, 1, cubic.out(popped)) + marks.swell * pulse(t - later, ...beats.swell)
        const cell = hexagon(placeOf(column, row), marks.drawn * radius * scale, { flat: true })
        if (ink) {
          context.fill(cell, ink)
          context.stroke(cell, inks.fg.opacity(marks.outline), own.outline)
        } else {
          context.stroke(cell, inks.fg, roundLine(own.hollow))
        }
      }
    }

    const tops = Array.from({ length: columns }, (_, column) => placeOf(column, column))
    const last = tops.at(-1)!
    const star = { x: last.x + end.aside * radius, y: last.y - end.above * radius }
    const way = constellation([...tops, star], t)
    if (way.length > 1) {
      // The gap sets the line off where the cells are as bright as it is.
      context.stroke(line(...way), Color.black, roundLine(own.line + own.gap))
      context.stroke(line(...way), ink ? inks.fg : inks.muted, roundLine(own.line))
    }

    const popped = segment(t, ...beats.star)
    if (popped === 0) return
    const bright = cubic.out(popped) + end.swell * pulse(t, ...beats.starSwell)
    context.fill(hexagon(star, end.radius * radius * bright, { flat: true }), inks.fg)
  },
})

/** Where the cells of a honeycomb stand, so that they and the star are centred on the stage. */
function placesOn({ width, height }: CGSize, radius: number): (column: number, row: number) => CGPoint {
  const { star, columns } = marks
  const tall = Math.sqrt(3) * radius
  const wide = (1.5 * (columns - 1) + star.aside + star.radius + 1) * radius
  const raised = (column: number) => (column % 2 === 1 ? tall / 2 : 0)
  const above = tall * (columns - 1) + raised(columns - 1) + (star.above + star.radius) * radius
  const x = (width - wide) / 2 + radius
  const y = height / 2 + (above - tall / 2) / 2
  return (column, row) => ({ x: x + 1.5 * radius * column, y: y - tall * row - raised(column) })
}

/** The way along the points, as far as it has been drawn. */
function constellation(points: readonly CGPoint[], t: number): CGPoint[] {
  const reached = beats.line.flatMap((start, index) => {
    const passed = cubic.inOut(segment(t, start, start + beats.stretch))
    return passed > 0 ? mix(points[index]!, points[index + 1]!, passed) : []
  })
  return [points[0]!, ...reached]
}
