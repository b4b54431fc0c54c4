import type { Color } from '../../kit/Color'
import type { DrawingSheet } from '../../kit/DrawingSheet'
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { type Beat, cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { line } from '../../kit/shapes'
import { ballDepth, drawBall } from './shapes'

/** The ground that a try is scored on, `y` units down the sheet. */
export const ground = 70

/** The try line from the side, and the in-goal behind it in a breath of white. */
export function drawInGoal(context: SceneContext, box: DrawingSheet, tryLine: number): void {
  context.fill(Path.rect(box.rect(tryLine, ground - 30, 154 - tryLine, 30)), inks.fg.opacity(0.07))
  const upright = line(box.point(tryLine, ground), box.point(tryLine, ground - 30))
  context.stroke(upright, inks.fg.opacity(0.7), roundLine(1.8))
}

/** How the ball is carried over the line and grounded: places and lengths in units, beats in shares of the motion. */
export interface Grounding {
  readonly from: number
  readonly to: number
  readonly lift: number
  readonly ball: number
  readonly mark: number
  readonly pullBack: number
  readonly beats: Readonly<Record<'pullBack' | 'release' | 'dive' | 'press' | 'level' | 'mark', Beat>>
}

/** Where a ball of that length lies on the ground. */
export function lying(ball: number): number {
  return ground - (ballDepth * ball) / 2
}

/** The curve that the ball is carried along. */
export function diveOf(box: DrawingSheet, { from, to, lift, ball }: Grounding): Flight {
  return Flight.over(box.point(from, lying(ball)), box.point(to, lying(ball)), box.length(lift))
}

/** What the ball leaves on the ground. */
export function drawMark(
  context: SceneContext,
  box: DrawingSheet,
  t: number,
  play: Grounding,
  colour: Color,
) {
  const width = play.mark * cubic.out(segment(t, ...play.beats.mark))
  if (width === 0) return
  const groundMark = box.rect(play.to - width / 2, ground + 1.2, width, 3)
  context.fill(Path.roundedRect(groundMark, box.length(1.5)), colour)
}

/** The ball pulled back, carried over the line nose first and pressed to the ground, where it comes to lie level. */
export function drawDive(
  context: SceneContext,
  box: DrawingSheet,
  t: number,
  play: Grounding,
  colour: Color,
) {
  const { beats, ball, pullBack } = play
  const dive = diveOf(box, play)
  const carried = segment(t, ...beats.dive)
  const back = pullBack * cubic.out(segment(t, ...beats.pullBack)) * (1 - segment(t, ...beats.release))
  const pressed = pulse(t, ...beats.press)
  const { x, y } = dive.point(carried)
  // Its underside stays on the ground while it is flat.
  const sy = 1 - 0.2 * pressed
  const sunk = ((1 - sy) * ballDepth * ball) / 2
  const angle = 0.85 * dive.heading(carried) * (1 - segment(t, ...beats.level))
  const centre = { x: x - box.length(back), y: y + box.length(sunk) }
  drawBall(context, centre, { length: box.length(ball), angle, sx: 1 + 0.1 * pressed, sy }, colour)
}
