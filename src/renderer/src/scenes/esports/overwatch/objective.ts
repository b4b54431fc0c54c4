import type { CGPoint } from '../../kit/CGPoint'
import type { Color } from '../../kit/Color'
import type { SceneContext } from '../../kit/SceneContext'
import { arc, pointAround } from '../../kit/shapes'
import { smallEmblem } from '../EsportsPack'

/** A ring of two arcs that face each other. */
export interface Objective {
  readonly centre: CGPoint
  readonly radius: number
  readonly stroke: number
  /** The angle that each arc spans. */
  readonly span: number
  /** How far each arc has moved outward. */
  readonly offset: number
  /** Where the second arc lies: 0 for the right, a quarter turn for the bottom. */
  readonly axis: number
}

/** Closed, the arcs make a ring; open, they read as two arcs and never as a ring. */
export const spans = { closed: Math.PI, open: (110 * Math.PI) / 180 }

export function openObjective(centre: CGPoint, radius: number): Objective {
  return { centre, radius, stroke: 0.24 * radius, span: spans.open, offset: 0.1 * radius, axis: 0 }
}

/** Two heavy strokes for an emblem of few points a side. */
function simpleObjective(centre: CGPoint, side: number): Objective {
  return {
    centre,
    radius: 0.33 * side,
    stroke: side / 6,
    span: spans.open,
    offset: 0.03 * side,
    axis: 0,
  }
}

export function strokeObjective(
  context: SceneContext,
  objective: Objective,
  first: Color,
  second: Color,
): void {
  const { centre, radius, stroke, span, offset, axis } = objective
  for (const [ink, middle] of [
    [first, axis + Math.PI],
    [second, axis],
  ] as const) {
    const way = arc(pointAround(centre, offset, middle), radius, middle - span / 2, middle + span / 2)
    context.stroke(way, ink, { lineWidth: stroke, lineJoin: 'round' })
  }
}

/** The open ring in one colour. */
export function drawOverwatchEmblem(context: SceneContext, side: number, tint: Color): void {
  const centre = { x: side / 2, y: side / 2 }
  const objective = side <= smallEmblem ? simpleObjective(centre, side) : openObjective(centre, 0.37 * side)
  strokeObjective(context, objective, tint, tint)
}
