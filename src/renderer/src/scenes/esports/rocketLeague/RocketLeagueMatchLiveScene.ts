/*
 * Draws one frame of a ball's launch for the moment `t`, and keeps nothing between frames. The
 * arena is fitted into the stage less its margins, and horizon and flight both derive from it, so
 * line, path and ball agree at every size. The ball is painted last, over its trace, streak and
 * ring.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { circle } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { arenaIn, flightIn, horizon } from './arena'

const beats = {
  horizon: [0, 0.4],
  ball: [0.28, 0.4],
  crouch: [0.38, 0.5],
  fly: [0.48, 0.86],
  ring: [0.48, 0.66],
  streakFades: [0.78, 0.9],
  settle: [0.86, 1],
} as const

/** What hangs on the ball is measured in fractions of its radius. */
const marks = {
  margin: { x: 6, y: 8 },
  shownAtFirst: 0.04,
  trace: { width: 1.5, dash: [3, 4], opacity: 0.6 },
  streak: { length: 0.28, width: 0.7, opacity: 0.7 },
  ring: { grows: 0.9, width: 1.5, opacity: 0.6 },
  crouch: 0.16,
  dip: 0.2,
}

/** The arena's horizon draws itself out, and the ball launches from the floor and flies over it. */
export const RocketLeagueMatchLiveScene = stageScene({
  name: 'arena',
  draw(context, { width, height }, t) {
    const { margin, trace, streak, ring } = marks
    if (width <= 2 * margin.x || height <= 2 * margin.y) return
    const arena = arenaIn(new CGRect(0, 0, width, height).insetBy(margin.x, margin.y))

    // Starts from 0.04 rather than 0, so that even the first frame shows a short piece of the
    // horizon.
    const drawn = marks.shownAtFirst + (1 - marks.shownAtFirst) * cubic.out(segment(t, ...beats.horizon))
    context.stroke(horizon(arena, drawn), inks.fg, roundLine(arena.lineWidth))
    const shown = segment(t, ...beats.ball)
    if (shown === 0) return

    const flight = flightIn(arena)
    const flown = cubic.out(segment(t, ...beats.fly))
    if (flown > 0) {
      const dashed = { lineWidth: trace.width, lineCap: 'round', dash: trace.dash } as const
      context.stroke(flight.trail(0, flown), inks.muted.opacity(trace.opacity), dashed)
      const left = 1 - segment(t, ...beats.streakFades)
      if (left > 0) {
        // The start lies below 0 until `flown` reaches 0.28: at 0.1 it is -0.18, so `trail` has to
        // cope with that.
        const boost = flight.trail(flown - streak.length, flown)
        context.stroke(boost, inks.fg.opacity(streak.opacity * left), roundLine(streak.width * arena.ball))
      }
    }

    const spread = segment(t, ...beats.ring)
    if (spread > 0 && spread < 1) {
      const wave = circle(arena.launch, arena.ball * (1 + ring.grows * spread))
      context.stroke(wave, inks.fg.opacity(ring.opacity * (1 - spread)), ring.width)
    }

    const crouch = marks.crouch * pulse(t, ...beats.crouch)
    const { x, y } = flight.point(flown)
    // The centre sinks by just what the crouch takes off the half height: at 0.16 it sinks by 0.16
    // of the radius and 0.84 remains below it, so the foot stays on the floor. The dip comes on
    // top of that.
    const lower = arena.ball * (crouch + marks.dip * pulse(t, ...beats.settle))
    const [across, down] = [arena.ball * (1 + crouch), arena.ball * (1 - crouch)]
    const ball = new CGRect(x - across, y + lower - down, 2 * across, 2 * down)
    context.fill(Path.ellipseIn(ball), inks.fg.opacity(shown))
  },
})
