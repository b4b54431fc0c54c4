/*
 * Plays an own goal as a slow drift into a net that is bent from the first frame. The ball first
 * rolls from `start` to `turn`, then follows a flight that begins at `turn`, and last eases to its
 * rest. The seed's lowest bit picks the flank for the start, the way in and the kink together.
 */
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { mix, quadratic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { sceneBeatOnce } from '../../kit/time/SceneBeat'
import { stageScene } from '../../stageScene'
import { FootballGoalsNet } from './FootballGoalsNet'
import { choice } from './flight'
import { drawBall, drawTrace } from './marks'

const beats = { away: [0, 0.25], drift: [0.25, 0.8], settle: [0.8, 1] } as const

/**
 * The ball rolls away from a bent net, turns round and floats in. Nobody's colour is drawn: the side of an own goal
 * may be the player's team or the one it counts for.
 */
export const FootballOwnGoalScene = stageScene({
  name: 'own goal stage',
  timing: sceneBeatOnce,
  draw(context, { width, height }, t, { seed }) {
    const flank = choice(seed)
    const midX = width / 2
    const mouth = Math.min(64, 0.42 * width)
    const depth = Math.max(8, 0.2 * height)
    const goalLine = 10 + depth
    const net = FootballGoalsNet.centred(midX, goalLine, mouth, depth)
    const start = { x: midX + 0.35 * flank * mouth, y: goalLine + Math.max(14, 0.3 * height) }
    // Farther out and lower than the start, so the ball moves away from the goal before it turns.
    const turn = { x: start.x + 6 * flank, y: start.y + 7 }
    const way = new Flight(
      turn,
      { x: midX + 0.6 * flank * mouth, y: goalLine + 4 },
      net.point(0.5 + 0.15 * flank, 0.6),
    )

    const drift = quadratic.inOut(segment(t, ...beats.drift))
    context.stroke(net.frame, inks.fg, roundLine(1.5))
    // The kink lies on the other half from where the ball enters: flank 1 bends the net at 0.35
    // while the ball comes in at 0.65.
    context.stroke(net.mesh({ bend: 6, kink: 0.5 - 0.15 * flank }), inks.fg.opacity(0.55), 0.85)
    if (drift > 0) drawTrace(context, way.trail(0, drift))
    drawBall(context, ball(), 3.4)

    function ball() {
      if (drift === 0) return mix(start, turn, quadratic.out(segment(t, ...beats.away)))
      const rest = net.point(0.5 + 0.1 * flank, 0.45)
      // Settling starts at 0.8, just as the drift ends, so the ball leaves from the end of its
      // flight.
      return mix(way.point(drift), rest, quadratic.out(segment(t, ...beats.settle)))
    }
  },
})
