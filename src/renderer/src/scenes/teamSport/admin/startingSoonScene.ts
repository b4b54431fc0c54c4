/*
 * Draws the playing area inside a circular track and runs a lap along it with a dot at its head.
 * It builds on `teamScene` directly, because the area is sized by the track and not by an inset
 * from the stage.
 */
import { segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { trace } from '../shapes'
import { TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'
import { ink, muted, type SignScene } from './signScene'

/** The playing area waits inside a track, and one lap round it runs out. */
export const startingSoonScene: SignScene = (frame) =>
  teamScene({
    name: 'starting soon stage',
    draw(context, { width, height }, t) {
      const centre = { x: width / 2, y: height / 2 }
      const radius = 0.42 * Math.min(width, height)
      // A stage whose shorter side is 19 points or less gives at most 7.98 and stays empty.
      if (radius <= 8) return

      const side = 1.45 * radius
      const area = TeamSportFrames.rect(frame, { width: side, height: side }, 0)
      // On a 200 × 100 stage the radius is 42 and the side 60.9, so the square starts at (69.55,
      // 19.55).
      const inside = area.offsetBy(centre.x - side / 2, centre.y - side / 2)
      context.stroke(TeamSportFrames.outline(frame, inside), ink.opacity(0.7), 1.25)

      context.stroke(circle(centre, radius), muted.opacity(0.45), 1.5)
      const top = centre.y - radius
      context.stroke(line({ x: centre.x, y: top + 2 }, { x: centre.x, y: top + 7 }), muted, roundLine(2))

      const lap = trace(centre, radius, segment(t, ...beats.lap))
      context.stroke(lap, ink, roundLine(3))
      // Drawn last, so that the dot covers the end of the lap.
      context.fill(circle(lap.currentPoint ?? centre, 3.5), ink)
    },
  })

const beats = { lap: [0.12, 0.85] } as const
