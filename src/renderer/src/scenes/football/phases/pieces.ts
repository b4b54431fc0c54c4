import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import type { CGPoint } from '../../kit/CGPoint'
import { CGRect, type CGSize } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'

// What the scenes of a match's phases are made of.

/** The largest pitch of 3 to 2 that leaves 8 points free on every side. */
export function pitchIn(size: CGSize): CGRect {
  const height = Math.max(0, Math.min(size.height - 16, (size.width - 16) / 1.5))
  const width = 1.5 * height
  return new CGRect((size.width - width) / 2, (size.height - height) / 2, width, height)
}

/** The two halves of a pitch, each in a breath of its side's colour. */
export function drawHalves(context: SceneContext, presentation: ScenePresentation, home: Path, away: Path) {
  context.fill(home, sideColour(presentation, 'home').opacity(0.16))
  context.fill(away, sideColour(presentation, 'away').opacity(0.16))
  for (const half of [home, away]) context.stroke(half, inks.muted.opacity(0.9), roundLine(1.2))
}

/** The space between a plaque's two blocks. */
const plaqueGap = 8

/** The score without its figures: a blank block in each side's colour and a dash. */
export function drawPlaque(
  context: SceneContext,
  presentation: ScenePresentation,
  centre: CGPoint,
  { width, height }: CGSize,
  opacity = 1,
): void {
  const block = (x: number) =>
    Path.roundedRect(new CGRect(x, centre.y - height / 2, width, height), 0.2 * Math.min(width, height))
  const home = block(centre.x - plaqueGap / 2 - width)
  const away = block(centre.x + plaqueGap / 2)
  context.fill(home, sideColour(presentation, 'home').opacity(0.9 * opacity))
  context.fill(away, sideColour(presentation, 'away').opacity(0.9 * opacity))
  for (const edge of [home, away]) context.stroke(edge, inks.fg.opacity(0.5 * opacity), 1)
  const dash = new CGRect(centre.x - 0.3 * plaqueGap, centre.y - 1, 0.6 * plaqueGap, 2)
  context.fill(Path.rect(dash), inks.fg.opacity(0.8 * opacity))
}

/** "ET", which stands for extra time wherever football is watched, drawn 20 points wide and 13 high. */
export function drawExtraTime(context: SceneContext, { x, y }: CGPoint, opacity: number): void {
  const letters = Path.build((path) => {
    for (const stroke of extraTimeStrokes) {
      path.addLines(stroke.map(([across, down]) => ({ x: x + across, y: y + down })))
    }
  })
  context.stroke(letters, inks.fg.opacity(opacity), roundLine(1.6))
}

const extraTimeStrokes = [
  [
    [7.6, 0],
    [0, 0],
    [0, 13],
    [7.6, 13],
  ],
  [
    [0, 6.5],
    [6.08, 6.5],
  ],
  [
    [10.4, 0],
    [20, 0],
  ],
  [
    [15.2, 0],
    [15.2, 13],
  ],
] as const

export function upright(x: number, middle: number, height: number): Path {
  return line({ x, y: middle - height / 2 }, { x, y: middle + height / 2 })
}
