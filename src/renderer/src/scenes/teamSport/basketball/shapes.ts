import type { CGPoint } from '../../kit/CGPoint'
import { Color } from '../../kit/Color'
import type { DrawingSheet } from '../../kit/DrawingSheet'
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { type Beat, cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, line } from '../../kit/shapes'

/** How the hoop gives way to a ball. */
export interface Give {
  /** The push of a ball through the net, up to 1. */
  readonly compress?: number
  /** Units that the bottom of the net swings to the right. */
  readonly sway?: number
  /** Units that the open end of the rim is pressed down. */
  readonly bend?: number
}

/** The hoop from the side, with the ball behind its net and its rim. */
export function drawHoop(
  context: SceneContext,
  box: DrawingSheet,
  ball: CGPoint,
  colour: Color,
  give: Give = {},
) {
  const { front, back, height, board } = hoop
  const backboard = Path.build((path) => {
    path.addLines([box.point(board.x, board.top), box.point(board.x, board.bottom)])
    path.addLines([box.point(back, height), box.point(board.x, height)])
  })
  context.stroke(backboard, inks.fg.opacity(0.7), 2)
  drawBall(context, ball, box.length(ballRadius), colour)
  context.stroke(net(box, give), inks.fg.opacity(0.55))
  context.stroke(
    line(box.point(front, height + (give.bend ?? 0)), box.point(back, height)),
    inks.fg,
    roundLine(2.5),
  )
}

/** A shot through the air that drops into the net, on the sheet. */
export interface Shot {
  readonly start: readonly [x: number, y: number]
  /** Pulls the way up: the control point of its curve. */
  readonly over: readonly [x: number, y: number]
  /** The share of the way that the trail covers. */
  readonly trail: number
  readonly beats: Readonly<Record<'fly' | 'land' | 'fade', Beat>>
}

export function flightOf(box: DrawingSheet, { start, over }: Shot): Flight {
  return new Flight(box.point(...start), box.point(...over), box.point(110, 30))
}

/** The ball dips in the shooter's hands, flies with its trail behind it and drops into the net. */
export function drawShot(
  context: SceneContext,
  box: DrawingSheet,
  t: number,
  shot: Shot,
  colour: Color,
  give?: Give,
): void {
  const { beats, trail } = shot
  const flight = flightOf(box, shot)
  const flown = cubic.inOut(segment(t, ...beats.fly))
  const left = 1 - segment(t, ...beats.fade)
  context.stroke(flight.trail(flown - trail, flown), colour.opacity(left), roundLine(2))

  const { x, y } = mix(flight.point(flown), box.point(110, 46.1), cubic.out(segment(t, ...beats.land)))
  drawHoop(context, box, { x, y: y + box.length(3 * pulse(t, 0, 0.2)) }, colour, give)
}

export function drawBall(context: SceneContext, centre: CGPoint, radius: number, colour: Color): void {
  const { x, y } = centre
  context.fill(circle(centre, radius), colour)
  const seams = Path.build((path) => {
    path.addLines([
      { x: x - radius, y },
      { x: x + radius, y },
    ])
    path.addLines([
      { x, y: y - radius },
      { x, y: y + radius },
    ])
    for (const side of [-radius, radius]) {
      path.move({ x: x + 0.62 * side, y: y - 0.78 * radius })
      path.addQuadCurve({ x: x + 0.62 * side, y: y + 0.78 * radius }, { x: x + 0.12 * side, y })
    }
  })
  context.stroke(seams, Color.black.opacity(0.5), Math.max(0.6, 0.14 * radius))
}

/** Units of the sheet. The shots come from the left. */
const hoop = { front: 96, back: 124, height: 34, net: 22, board: { x: 128, top: 12, bottom: 44 } }
const ballRadius = 6

function net(box: DrawingSheet, { compress = 0, sway = 0, bend = 0 }: Give): Path {
  const { front, back, height } = hoop
  const width = (back - front) * (0.6 + 0.25 * compress)
  const left = (front + back - width) / 2 + sway
  const depth = hoop.net * (1 - 0.35 * compress)
  const knots = [0, 1, 2, 3].map((knot) => ({
    top: mix(box.point(front, height + bend), box.point(back, height), knot / 3),
    bottom: box.point(left + (width * knot) / 3, height + bend / 2 + depth),
  }))
  return Path.build((path) => {
    path.addLines([knots[0]!.top, ...knots.map(({ bottom }) => bottom), knots[3]!.top])
    for (const [index, { top, bottom }] of knots.slice(1).entries()) {
      path.addLines([knots[index]!.top, bottom])
      path.addLines([top, knots[index]!.bottom])
    }
  })
}
