import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import type { Side } from '../../../../../core/model/Incident'
import { Theme } from '../../../../../core/theme/Theme'
import type { CGPoint } from '../../kit/CGPoint'
import type { CGRect } from '../../kit/CGRect'
import { Color, color } from '../../kit/Color'
import { mix, pulse } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { bracket, circle } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { clearOf } from '../clearOf'
import { handballSurface } from '../frameLines'
import { placed } from '../shapes'
import { TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'

export const ink = color(Theme.fg)

/** A scene on the court seen from above. Where that would be too small to read, nothing is drawn. */
export function courtScene(scene: {
  readonly name: string
  /** Points left free round the court. */
  readonly inset?: number
  /** The share of the stage that the court keeps to, from the left. */
  readonly room?: number
  readonly draw: (context: SceneContext, court: CGRect, t: number, presentation: ScenePresentation) => void
}): Scene {
  const { name, inset = 10, room = 1, draw } = scene
  return teamScene({
    name,
    draw(context, { width, height }, t, presentation) {
      const court = TeamSportFrames.rect('handballCourt', { width: room * width, height }, inset)
      if (court.width > 30 && court.height > 16) draw(context, court, t, presentation)
    },
  })
}

/** The ball with the seams of its panels, turned clockwise in radians. */
export function drawBall(context: SceneContext, centre: CGPoint, r: number, colour: Color, turn = 0): void {
  const seams = Path.build((path) => {
    for (const half of [r, -r]) {
      path.move({ x: -0.75 * r, y: -0.66 * half })
      path.addQuadCurve({ x: 0.75 * r, y: -0.66 * half }, { x: 0, y: 0.06 * half })
    }
  })
  context.fill(circle(centre, r), colour)
  context.stroke(placed(seams, centre, turn), Color.black.opacity(0.4), roundLine(Math.max(0.5, 0.16 * r)))
}

/** The goals slide in from their ends until they face each other, and the edge of the court closes round them. */
export function drawClosingCourt(
  context: SceneContext,
  court: CGRect,
  { slid, closed }: { slid: number; closed: number },
  colours: Record<Side, Color>,
): void {
  const { minX, midX, maxX, midY, width } = handballSurface(court)
  const height = 0.3 * court.height
  const goals = {
    home: bracket({ x: mix(minX, midX - 0.15 * width, slid), y: midY }, height, 1, 0.4 * height),
    away: bracket({ x: mix(maxX, midX + 0.15 * width, slid), y: midY }, height, -1, 0.4 * height),
  }
  const lines = clearOf(
    clearOf(context, goals.home.strokedPath(roundLine(6))),
    goals.away.strokedPath(roundLine(6)),
  )
  lines.stroke(TeamSportFrames.outline('handballCourt', court), ink.opacity(0.22), 1.1)
  const edge = TeamSportFrames.boundary('handballCourt', court).trimmedPath(0, mix(0.68, 1, closed))
  lines.stroke(edge, ink.opacity(0.8), roundLine(1.6 + 0.8 * pulse(closed, 0.6, 1)))
  for (const side of ['home', 'away'] as const) context.stroke(goals[side], colours[side], roundLine(2.8))
}
