/*
 * Draws a track with a tick at its top and a bolder line, led by a dot, that runs round it as `t`
 * grows, while the caller's `drawMatch` fills the middle.
 */
import type { CGPoint } from '../kit/CGPoint'
import type { CGSize } from '../kit/CGRect'
import { inks } from '../kit/inks'
import { segment } from '../kit/motion'
import { roundLine } from '../kit/roundLine'
import type { SceneContext } from '../kit/SceneContext'
import { circle, line, ring } from '../kit/shapes'

const lap = [0.12, 0.85] as const

/** A match waits inside a track, and one lap round it runs out. `drawMatch` draws it within the track's radius. */
export function drawCountdown(
  context: SceneContext,
  { width, height }: CGSize,
  t: number,
  drawMatch: (centre: CGPoint, radius: number) => void,
): void {
  const centre = { x: width / 2, y: height / 2 }
  const radius = 0.42 * Math.min(width, height)
  // The shorter side decides: 88 points give a radius of 36.96. Below about 19 points nothing is
  // drawn, not even the match.
  if (radius <= 8) return
  drawMatch(centre, radius)

  context.stroke(circle(centre, radius), inks.muted.opacity(0.45), 1.5)
  const top = centre.y - radius
  context.stroke(line({ x: centre.x, y: top + 2 }, { x: centre.x, y: top + 7 }), inks.muted, roundLine(2))
  const run = ring(centre, radius, 0, segment(t, ...lap))
  context.stroke(run, inks.fg, roundLine(3))
  context.fill(circle(run.currentPoint!, 3.5), inks.fg)
}
