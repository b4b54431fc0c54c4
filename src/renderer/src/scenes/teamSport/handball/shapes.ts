/*
 * Holds the drawing that several handball scenes share: a ball with turning seams, and the ending
 * in which the goals slide inward and the court's edge closes. Both work from their arguments
 * alone, so the caller sets the timing through `t` and `beats`.
 */
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import type { CGPoint } from '../../kit/CGPoint'
import type { CGRect } from '../../kit/CGRect'
import { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { type Beat, cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { bracket, circle } from '../../kit/shapes'
import { drawArea } from '../areaScene'
import { handballSurface } from '../frameLines'
import { placed } from '../shapes'
import { finalColours } from '../sideColours'
import { TeamSportFrames } from '../TeamSportFrames'

/** The ball with the seams of its panels, turned clockwise in radians. */
export function drawBall(context: SceneContext, centre: CGPoint, r: number, colour: Color, turn = 0): void {
  // Built round the origin, since `placed` is given the centre and the turn separately.
  const seams = Path.build((path) => {
    for (const half of [r, -r]) {
      path.move({ x: -0.92 * r, y: -0.3 * half })
      // With r = 10, the first seam runs from (-9.2, -3) through (0, 1) to (9.2, -3). The second
      // mirrors it, so the two cross.
      path.addQuadCurve({ x: 0.92 * r, y: -0.3 * half }, { x: 0, y: 0.5 * half })
    }
  })
  context.fill(circle(centre, r), colour)
  context.stroke(placed(seams, centre, turn), Color.black.opacity(0.4), roundLine(Math.max(0.5, 0.16 * r)))
}

/** The goals slide in from their ends until they face each other, and the edge of the court closes round them. */
export function drawClosingCourt(
  context: SceneContext,
  court: CGRect,
  t: number,
  beats: Readonly<Record<'slide' | 'close', Beat>>,
  presentation: ScenePresentation,
): void {
  const slid = cubic.inOut(segment(t, ...beats.slide))
  const closed = cubic.out(segment(t, ...beats.close))
  const colours = finalColours(presentation)
  const { minX, midX, maxX, midY, width } = handballSurface(court)
  const height = 0.3 * court.height
  // The goals stop 0.15 of the width short of the middle: on a surface from 0 to 200, at 70 and
  // 130.
  const home = bracket({ x: mix(minX, midX - 0.15 * width, slid), y: midY }, height, 1, 0.4 * height)
  const away = bracket({ x: mix(maxX, midX + 0.15 * width, slid), y: midY }, height, -1, 0.4 * height)
  drawArea(context, 'handballCourt', court, 0.22, 1.1)
  // 68% of the edge shows from the start, and closing adds the rest: halfway, 84% is drawn.
  const edge = TeamSportFrames.boundary('handballCourt', court).trimmedPath(0, mix(0.68, 1, closed))
  // The swell follows `closed` rather than `t`, so it falls in the last part of the closing
  // whichever beats are passed.
  context.stroke(edge, inks.fg.opacity(0.8), roundLine(1.6 + 0.8 * pulse(closed, 0.6, 1)))
  context.stroke(home, colours.home, roundLine(2.8))
  context.stroke(away, colours.away, roundLine(2.8))
}
