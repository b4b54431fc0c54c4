/*
 * Draws a crystal whose six facets fly in and close around a core. All of it is worked out from t
 * on each call: the facets travel inward and gain opacity, the whole crystal is squeezed for a
 * moment, and the outline fades in. One squeezed radius serves core, facets and outline, so they
 * stay joined during the squeeze.
 */
import type { CGPoint } from '../../kit/CGPoint'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import type { Path } from '../../kit/Path'
import type { StrokeStyle } from '../../kit/StrokeStyle'
import { polygon } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { diamond } from '../shapes'
import { winnerColour } from '../winnerColour'

/**
 * The later facets close at 0.6 + 0.05 = 0.65, just before the squeeze and the seal begin at 0.66;
 * a longer delay would seal a crystal that is still open.
 */
const beats = {
  appear: [0.04, 0.45],
  close: [0.08, 0.6],
  /** Every other facet comes so much later. */
  later: 0.05,
  squeeze: [0.66, 0.86],
  seal: [0.66, 0.78],
} as const

const marks = {
  radius: { ofHeight: 0.42, ofWidth: 0.5, most: 40, smallest: 8 },
  squeeze: 0.06,
  core: { halfWidth: 0.13, halfHeight: 0.22, outline: 1.5 },
  facets: { apart: 0.9, shades: [0.92, 0.58], atFirst: 0.2 },
  seal: 2,
} as const

/** From the crystal's centre, in halves of its height: a tall hexagon, from its top clockwise. */
const corners: readonly CGPoint[] = [
  { x: 0, y: -1 },
  { x: 0.62, y: -0.42 },
  { x: 0.62, y: 0.42 },
  { x: 0, y: 1 },
  { x: -0.62, y: 0.42 },
  { x: -0.62, y: -0.42 },
]
/** The facets leave a smaller hexagon free for the core. */
const hollow = 0.36

/** Six facets close around a core in the winner's colour, and an outline seals them. */
export const LoLMapResultScene = stageScene({
  name: 'map result crystal',
  draw(context, { width, height }, t, presentation) {
    const { ofHeight, ofWidth, most, smallest } = marks.radius
    // The tightest limit wins: a stage of 150 by 76 gives 31.92 from the height, 75 from the width
    // and 40 at most, so 31.92.
    const radius = Math.min(ofHeight * height, ofWidth * width, most)
    if (radius <= smallest) return
    const centre = { x: width / 2, y: height / 2 }
    const squeezed = radius * (1 - marks.squeeze * pulse(t, ...beats.squeeze))
    const winner = winnerColour(presentation)

    const core = diamond(centre, marks.core.halfWidth * squeezed, marks.core.halfHeight * squeezed)
    // Without a winner the core is only outlined in the muted ink, and the seal below falls back
    // to the foreground ink.
    if (winner) context.fill(core, winner)
    else context.stroke(core, inks.muted, rounded(marks.core.outline))

    const { apart, shades, atFirst } = marks.facets
    for (const [index] of corners.entries()) {
      // Facets 1, 3 and 5 run 0.05 behind, and the same parity picks the darker shade.
      const since = t - beats.later * (index % 2)
      const away = apart * radius * (1 - cubic.in(segment(since, ...beats.close)))
      const opacity = atFirst + (1 - atFirst) * segment(since, ...beats.appear)
      // A light facet starts at 0.92 × 0.2 = 0.184 and ends at 0.92.
      context.fill(facet(centre, squeezed, index, away), inks.fg.opacity(shades[index % 2]! * opacity))
    }

    const sealed = (winner ?? inks.fg).opacity(segment(t, ...beats.seal))
    const outline = polygon(...corners.map((corner) => placed(centre, squeezed, corner)))
    context.stroke(outline, sealed, rounded(marks.seal))
  },
})

const rounded = (lineWidth: number): StrokeStyle => ({ lineWidth, lineJoin: 'round' })

/** Between a corner and the next, moved straight out from the centre. */
function facet(centre: CGPoint, radius: number, index: number, away: number): Path {
  const corner = corners[index]!
  const next = corners[(index + 1) % corners.length]!
  // The sum of two neighbouring corners points at the middle of the edge between them. It needs no
  // halving, as it is divided by its length, which is never zero because neighbours are not
  // opposite. For index 1 it is (1.24, 0), straight to the right.
  const out = { x: corner.x + next.x, y: corner.y + next.y }
  const length = Math.hypot(out.x, out.y)
  const from = { x: centre.x + (away * out.x) / length, y: centre.y + (away * out.y) / length }
  return polygon(
    placed(from, hollow * radius, corner),
    placed(from, radius, corner),
    placed(from, radius, next),
    placed(from, hollow * radius, next),
  )
}

function placed(centre: CGPoint, radius: number, { x, y }: CGPoint): CGPoint {
  return { x: centre.x + radius * x, y: centre.y + radius * y }
}
