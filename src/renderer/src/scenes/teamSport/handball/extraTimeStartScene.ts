/*
 * Lights up the end line at maxX, then grows two bands beyond the court, the upper one first, with
 * `arrival` setting how far each is out.
 */
import { CGRect } from '../../kit/CGRect'
import { pulse } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { line } from '../../kit/shapes'
import { arrival } from '../arrival'
import { handballSurface } from '../frameLines'
import { TeamSportFrames } from '../TeamSportFrames'
import { courtScene, ink } from './shapes'

/** Two short halves more: two bands that snap out beyond the end of the court, one after the other. */
export const extraTimeStartScene = courtScene({
  name: 'extra time start stage',
  room: 0.82,
  draw(context, court, t) {
    context.stroke(TeamSportFrames.outline('handballCourt', court), ink.opacity(0.45), 1.2)
    const { maxX: x, minY, midY, maxY } = handballSurface(court)
    const glint = pulse(t, ...beats.glint)
    if (glint > 0) {
      context.stroke(line({ x, y: minY }, { x, y: maxY }), ink.opacity(0.9 * glint), 1.2 + 1.6 * glint)
    }

    // On a court 60 high with midY at 30, the bands span 1.2 to 28.2 and 31.8 to 58.8.
    const height = 0.45 * court.height
    const gap = 0.03 * court.height
    for (const [y, [start, end]] of [
      [midY - gap - height, beats.first],
      [midY + gap, beats.second],
    ] as const) {
      const width = 0.1 * court.width * arrival(t, start, end, 0.15)
      // Skips bands too thin to see, including those whose beat has not begun.
      if (width > 0.2) {
        context.fill(Path.roundedRect(new CGRect(court.maxX + 3, y, width, height), 0.5), ink.opacity(0.92))
      }
    }
  },
})

/**
 * May stand below the scene because `draw` reads it when called, once the module has loaded.
 */
const beats = { glint: [0, 0.2], first: [0.25, 0.48], second: [0.5, 0.73] } as const
