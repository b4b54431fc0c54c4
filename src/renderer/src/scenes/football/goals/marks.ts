import type { CGPoint } from '../../kit/CGPoint'
import type { Color } from '../../kit/Color'
import type { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'
import { circle } from '../../kit/shapes'
import { inks } from '../inks'
import type { FootballGoalsField } from './FootballGoalsField'
import type { FootballGoalsNet, NetPull } from './FootballGoalsNet'

// What the scenes of goals have in common to look at.

const { chalk, muted } = inks

export function drawNet(context: SceneContext, net: FootballGoalsNet, pull?: NetPull): void {
  context.stroke(net.frame, chalk, { lineWidth: 1.5, lineCap: 'round', lineJoin: 'round' })
  // A net that hangs bent is drawn a little firmer, so that the bend shows.
  const firm = pull?.bend !== undefined
  context.stroke(net.netting(pull), chalk.opacity(firm ? 0.55 : 0.45), firm ? 0.85 : 0.75)
}

export function drawField(context: SceneContext, { lines, net }: FootballGoalsField, pull: NetPull): void {
  if (lines) context.stroke(lines, chalk.opacity(0.16))
  drawNet(context, net, pull)
}

export function drawBall(context: SceneContext, at: CGPoint, radius: number): void {
  context.fill(circle(at, radius), chalk)
}

export function drawSpot(context: SceneContext, at: CGPoint): void {
  context.fill(circle(at, 2), chalk.opacity(0.7))
}

/** Behind a ball that scores. */
export function drawTrail(context: SceneContext, trail: Path, colour: Color, opacity: number): void {
  if (opacity > 0) context.stroke(trail, colour.opacity(opacity), { lineWidth: 2, lineCap: 'round' })
}

/** The way of a ball that nobody celebrates. */
export function drawTrace(context: SceneContext, trace: Path): void {
  context.stroke(trace, muted.opacity(0.7), { lineWidth: 1.2, lineCap: 'round', dash: [2, 3] })
}
