/*
 * Draws a home lane from the left and an away lane from the right, both aimed at a dashed centre
 * line. `presentation.entry.side` decides lengths, colours and marks; it may be undefined, and
 * then neither lane wins. `laneAt` gives a lane's length as a share of half the field, and `draw`
 * turns that into a bar and an upright cap at its inner end.
 */
import type { Side } from '../../../../../core/model/Incident'
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { wonByLine } from '../../signs/wonByLine'
import { interruptionScene } from './interruptionScene'

const beats = {
  advance: [0.05, 0.6],
  setOut: [0, 0.4],
  turnBack: [0.45, 0.8],
  winnerMark: [0.55, 0.7],
  stopMark: [0.7, 0.85],
} as const

/** How far toward the centre a lane gets at most, and where it stays. */
const reached = { setOut: 0.62, withdrawn: 0.22, stopped: 0.5 }

/** Two sides set out for the centre. The winner arrives alone; with no winner stated, both stop short of it. */
export const FootballWalkoverScene = interruptionScene({
  name: 'walkover motion',
  draw(context, field, t, presentation) {
    const { minX, midX, maxX, minY, midY, maxY, width, height } = field
    const winner = presentation.entry.side
    const thickness = Math.max(4, 0.1 * height)

    const centre = line({ x: midX, y: minY }, { x: midX, y: maxY })
    context.stroke(centre, inks.muted, { lineWidth: 1.5, dash: [4, 4] })

    const lanes = [
      { side: 'home', from: minX, toward: 1, y: midY - 0.2 * height },
      { side: 'away', from: maxX, toward: -1, y: midY + 0.2 * height },
    ] as const
    // Without a winner, `wins` is false for both lanes, so both use the plain ink and the stop
    // mark. With one, the other lane is muted.
    for (const { side, from, toward, y } of lanes) {
      const wins = side === winner
      const length = (width / 2) * laneAt(t, side, winner)
      const colour = wins ? sideColour(presentation, side) : winner ? inks.muted : inks.fg
      // The away lane grows leftward from `maxX`, so its rectangle must begin at the moving end;
      // `Math.min` picks the left edge for either direction.
      const lane = new CGRect(Math.min(from, from + toward * length), y - thickness / 2, length, thickness)
      context.fill(Path.roundedRect(lane, thickness / 2), colour)

      const end = from + toward * length
      const cap = line({ x: end, y: y - 1.2 * thickness }, { x: end, y: y + 1.2 * thickness })
      // The winner's cap is complete at 0.7, when the loser's begins to appear.
      const inked = wins ? segment(t, ...beats.winnerMark) : segment(t, ...beats.stopMark)
      context.stroke(cap, (wins ? colour : inks.fg).opacity(inked), roundLine(2.5))
    }
  },
  line: wonByLine,
})

/** How far a side has come toward the centre line, from 0 to 1. */
function laneAt(t: number, side: Side, winner: Side | undefined): number {
  if (side === winner) return cubic.out(segment(t, ...beats.advance))
  const out = reached.setOut * cubic.out(segment(t, ...beats.setOut))
  // On a field 138 wide a lane has 69 points to the centre. A loser falls back from 0.62 to 0.22,
  // about 15 points, while without a winner both rest at 0.5, or 34.5.
  const rest = winner ? reached.withdrawn : reached.stopped
  // `setOut` ends at 0.4 and `turnBack` begins at 0.45, so `out` is already constant when the
  // retreat blends away from it.
  return mix(out, rest, cubic.inOut(segment(t, ...beats.turnBack)))
}
