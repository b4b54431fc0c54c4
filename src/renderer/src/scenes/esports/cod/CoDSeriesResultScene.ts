/*
 * Turns a series score into two still stacks of plates and a ribbon that moves with `t`. `draw`
 * caps the counts, then `stacksOn` derives one pitch and one base from them, and both the plates
 * and the ribbon are placed by these, which keeps them aligned. The plates beside the ribbon are
 * painted first; `weave` then paints the winner's plates and the ribbon in the layers that make it
 * pass over and under. Without a winner, both stacks are painted as plates beside the ribbon, and
 * it threads nothing.
 */
import type { Side } from '../../../../../core/model/Incident'
import { CGRect, type CGSize } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { cubic, mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { line } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { mapsWon } from '../mapsWon'
import { winnerColour } from '../winnerColour'

const beats = {
  grow: [0.2, 0.8],
  tighten: [0.8, 0.95],
} as const

const marks = {
  margin: { aside: 8, above: 8, below: 6 },
  smallestArea: 24,
  /** Without a winner the ribbon rises between the two stacks. */
  stack: { most: 7, columns: { home: 0.3, none: 0.5, away: 0.7 } },
  /** From one plate to the next; as many as `room` always find their place. */
  pitch: { most: 15, room: 3 },
  plate: { ofWidth: 0.3, widest: 42, ofPitch: 0.46, corner: 2, undecided: 0.85 },
  ribbon: {
    ofPitch: 0.4,
    thinnest: 3,
    widest: 6,
    gap: 1.5,
    /** Below the stacks, where it starts. */
    tail: 4,
    /** In plates, when there are fewer. */
    shortest: 2,
    swing: { ofPlate: 0.32, most: 11, slack: 0.4, undecided: 0.25 },
  },
}

/** Each side's maps stand as a stack of plates, and a ribbon threads up through the winner's. */
export const CoDSeriesResultScene = stageScene({
  name: 'ribbon',
  draw(context, size, t, presentation) {
    const { side } = presentation.entry
    const won = cappedMaps(mapsWon(presentation.entry))
    const stacks = stacksOn(size, won, side)
    if (!stacks) return
    const { undecided } = marks.plate
    const beside = side ? inks.muted : inks.fg.opacity(undecided)
    for (const other of ['home', 'away'] as const) {
      if (other !== side) for (const plate of stacks.plates(other)) context.fill(rounded(plate), beside)
    }

    // Slack falls from 1 to 0 only after the ribbon has grown to its full length at 0.8. It
    // changes the swing of the whole curve, so the path is built anew for each `t` before it is
    // trimmed.
    const slack = 1 - cubic.out(segment(t, ...beats.tighten))
    const ribbon = stacks.ribbon(slack).trimmedPath(0, cubic.inOut(segment(t, ...beats.grow)))
    const threaded = side ? stacks.plates(side) : []
    weave(context, ribbon, stacks.ribbonWidth, threaded, winnerColour(presentation) ?? inks.muted)
  },
})

type Maps = Readonly<Record<Side, number>>

function cappedMaps({ home, away }: Maps): Maps {
  const { most } = marks.stack
  return { home: Math.min(most, home), away: Math.min(most, away) }
}

/**
 * Returns undefined when the area inside the margins is too small, which also keeps `height - 8`
 * positive below. A stage of 150 by 78 leaves 134 by 64.
 */
function stacksOn(size: CGSize, won: Maps, winner: Side | undefined) {
  const { margin, smallestArea, stack, pitch: pitches, plate, ribbon } = marks
  const width = size.width - 2 * margin.aside
  const height = size.height - margin.above - margin.below
  if (Math.min(width, height) <= smallestArea) return undefined
  const highest = Math.max(won.home, won.away)
  // The taller stack sets the pitch for both. With 3 maps to 1 and a height of 64 it is 56 / 4.2,
  // about 13.3; a 1–0 series gets the same, because `room` counts as the least height.
  const pitch = Math.min(pitches.most, (height - 8) / (Math.max(pitches.room, highest) + 1.2))
  const threaded = Math.max(ribbon.shortest, winner ? won[winner] : highest)
  const whole = pitch * (Math.max(threaded, highest) + 0.5)
  // Centres the ribbon, tail included, in the area: with a pitch of 13.3 and three plates `whole`
  // is 46.7 and the base 61.3, so the ribbon runs from 14.7 to 65.3 around the middle at 40. The
  // first term keeps the base inside the bottom margin.
  const base = Math.min(margin.above + height, margin.above + (height + whole - ribbon.tail) / 2)
  const [plateWidth, plateHeight] = [Math.min(plate.ofWidth * width, plate.widest), plate.ofPitch * pitch]
  const column = (side: Side | 'none') => margin.aside + stack.columns[side] * width

  return {
    ribbonWidth: Math.max(ribbon.thinnest, Math.min(ribbon.widest, ribbon.ofPitch * pitch)),

    plates: (side: Side) =>
      Array.from({ length: won[side] }, (_, index) => {
        // Plates are counted from the bottom, each in the middle of its own pitch above the base.
        const middle = base - pitch * (index + 0.5)
        return new CGRect(column(side) - plateWidth / 2, middle - plateHeight / 2, plateWidth, plateHeight)
      }),

    /** Swings from one side of its column to the other at each plate, wider while it is slack. */
    ribbon(slack: number): Path {
      const { ofPlate, most, slack: wider, undecided } = ribbon.swing
      const swing = Math.min(ofPlate * plateWidth, most) * (1 + wider * slack) * (winner ? 1 : undecided)
      const start = base + ribbon.tail
      const top = Math.max(margin.above + 2, base - pitch * (threaded + 0.5))
      // At least one step per point of height, so that the curve stays smooth on a tall stage.
      const steps = Math.max(32, Math.ceil(start - top))
      const points = Array.from({ length: steps + 1 }, (_, step) => {
        const y = mix(start, top, step / steps)
        // The cosine is 0 at the middle of a plate and 1 or -1 on the borders between plates. The
        // ribbon therefore crosses the column's centre exactly where a plate lies, and turns back
        // in the space between two. It is left of the column at the base and right of it one pitch
        // higher.
        return { x: column(winner ?? 'none') - swing * Math.cos((Math.PI * (base - y)) / pitch), y }
      })
      return line(...points)
    },
  }
}

/** The ribbon passes in front of the first plate, behind the second and so on, with a gap on either side. */
function weave(
  context: SceneContext,
  ribbon: Path,
  width: number,
  plates: readonly CGRect[],
  ink: Color,
): void {
  const { gap } = marks.ribbon
  for (const [index, plate] of plates.entries()) {
    if (index % 2 === 0) context.fill(rounded(plate), inks.fg)
  }
  // A wider stroke in the surface colour cuts the gap into the plates already painted, so it must
  // come after them and before the ribbon itself.
  context.stroke(ribbon, inks.surface, roundLine(width + 2 * gap))
  context.stroke(ribbon, ink, roundLine(width))
  for (const [index, plate] of plates.entries()) {
    if (index % 2 === 0) continue
    // Covers the ribbon a little beyond the plate's edge, which leaves the gap where it goes
    // behind.
    context.fill(rounded(plate, gap), inks.surface)
    context.fill(rounded(plate), inks.fg)
  }
}

/**
 * The corner grows with the rectangle, so the gap keeps its width around the corners.
 */
function rounded(plate: CGRect, wider = 0): Path {
  return Path.roundedRect(plate.insetBy(-wider, -wider), marks.plate.corner + wider)
}
