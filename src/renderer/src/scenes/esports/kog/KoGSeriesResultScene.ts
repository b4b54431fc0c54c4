import { DrawingSheet } from '../../kit/DrawingSheet'
import { inks } from '../../kit/inks'
import { cubic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line, polygon } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { diamond } from '../shapes'
import { winnerColour } from '../winnerColour'
import { kogSquare, smallestSquare } from './kogSquare'

const crownOpens = [0.84, 0.98] as const

/** In sides of the square, from its top left corner; widths of lines in points. */
const marks = {
  baseLine: 0.95,
  crown: { y: 0.09, half: 0.06 },
  tier: { height: 0.2, notch: 0.35 },
  outline: 1.5,
}

/** From the foot up; the top one is the winner's. */
const tiers: readonly Tier[] = [
  { left: 0.04, bottom: 0.9, unfolds: [0.06, 0.4] },
  { left: 0.16, bottom: 0.64, unfolds: [0.3, 0.64] },
  { left: 0.28, bottom: 0.38, unfolds: [0.54, 0.88] },
]

interface Tier {
  readonly left: number
  readonly bottom: number
  readonly unfolds: readonly [number, number]
}

/** Three tiers unfold upward, the last in the winner's colour, and a crown opens above them. */
export const KoGSeriesResultScene = stageScene({
  name: 'tiers',
  draw(context, size, t, presentation) {
    const square = kogSquare(size)
    if (square.width <= smallestSquare) return
    const grid = new DrawingSheet(square, 1)
    const winner = winnerColour(presentation)
    const outline = roundLine(marks.outline)

    const { baseLine, crown } = marks
    context.stroke(line(grid.point(0, baseLine), grid.point(1, baseLine)), inks.muted, outline)

    for (const tier of tiers) {
      const unfolded = cubic.out(segment(t, ...tier.unfolds))
      if (unfolded === 0) continue
      const banner = tierOf(grid, tier, unfolded)
      const ink = tier === tiers.at(-1) ? winner : undefined
      context.fill(banner, ink ?? inks.muted)
      context.stroke(banner, inks.fg, outline)
    }

    const opened = grid.length(crown.half * cubic.out(segment(t, ...crownOpens)))
    context.fill(diamond(grid.point(0.5, crown.y), opened), winner ?? inks.fg)
  },
})

/** A long banner with a notch in each end, as high as it has unfolded. */
function tierOf(grid: DrawingSheet, { left, bottom }: Tier, unfolded: number) {
  const height = marks.tier.height * unfolded
  const notch = marks.tier.notch * height
  const [right, top, middle] = [1 - left, bottom - height, bottom - height / 2]
  return polygon(
    grid.point(left, top),
    grid.point(right, top),
    grid.point(right - notch, middle),
    grid.point(right, bottom),
    grid.point(left, bottom),
    grid.point(left + notch, middle),
  )
}
