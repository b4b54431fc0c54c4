/*
 * Holds the strokes and fills that the goal scenes share, so nets, balls and trails look alike in
 * all of them. Each function paints at once on the context it is given, so the order of calls
 * decides what lies on top; the scenes draw the ball after the net and the trail.
 */
import type { CGPoint } from '../../kit/CGPoint'
import type { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import type { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle } from '../../kit/shapes'
import type { FootballGoalsField } from './FootballGoalsField'
import type { FootballGoalsNet, NetPull } from './FootballGoalsNet'

// What the scenes of goals have in common to look at.

export function drawNet(context: SceneContext, net: FootballGoalsNet, pull?: NetPull): void {
  context.stroke(net.frame, inks.fg, roundLine(1.5))
  // With no pull the mesh lies flat; the frame above takes no pull and keeps its shape while the
  // netting stretches.
  context.stroke(net.mesh(pull), inks.fg.opacity(0.45), 0.75)
}

export function drawField(context: SceneContext, { lines, net }: FootballGoalsField, pull: NetPull): void {
  // A goal that stands alone has no pitch lines.
  if (lines) context.stroke(lines, inks.fg.opacity(0.16))
  drawNet(context, net, pull)
}

export function drawBall(context: SceneContext, at: CGPoint, radius = 3.2): void {
  context.fill(circle(at, radius), inks.fg)
}

export function drawSpot(context: SceneContext, at: CGPoint): void {
  context.fill(circle(at, 2), inks.fg.opacity(0.7))
}

/** Behind a ball that scores. */
export function drawTrail(context: SceneContext, trail: Path, colour: Color, opacity: number): void {
  // A trail that has faded out adds no mark at all.
  if (opacity > 0) context.stroke(trail, colour.opacity(opacity), roundLine(2))
}

/** The way of a ball that nobody celebrates. */
export function drawTrace(context: SceneContext, trace: Path): void {
  // `dash` is added to a copy of the round line's style.
  context.stroke(trace, inks.muted.opacity(0.7), { ...roundLine(1.2), dash: [2, 3] })
}
