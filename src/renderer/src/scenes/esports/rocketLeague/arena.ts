import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { DrawingSheet } from '../../kit/DrawingSheet'
import { Flight } from '../../kit/Flight'
import { mix } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, line } from '../../kit/shapes'
import { smallEmblem } from '../EsportsPack'

/** A horizon that dips into a bowl with curved walls, and a ball that flies over it. */
export interface RocketLeagueArena {
  readonly lineWidth: number
  readonly middle: number
  readonly rimY: number
  readonly floorY: number
  /** How far the level floor, the walls and the horizon reach from the middle. */
  readonly floor: number
  readonly wall: number
  readonly reach: number
  readonly ball: number
  /** Where the ball starts from the floor, and where it stays. */
  readonly launch: CGPoint
  readonly rest: CGPoint
}

export function arenaIn({ x, y, width, height, midX, maxY }: CGRect): RocketLeagueArena {
  const short = Math.min(width, height)
  const lineWidth = Math.max(1.5, 0.045 * short)
  const ball = Math.max(1, 0.13 * short)
  const rimY = y + 0.5 * height
  const floorY = maxY - 0.14 * height
  const wall = 0.36 * width
  return {
    lineWidth,
    middle: midX,
    rimY,
    floorY,
    floor: Math.max(0, wall - (floorY - rimY)),
    wall,
    reach: width / 2,
    ball,
    launch: { x: x + 0.63 * width, y: floorY - lineWidth / 2 - ball },
    rest: { x: x + 0.37 * width, y: y + 0.25 * height },
  }
}

/** For an emblem of few points a side: heavier, on a sheet of its own. */
function simpleArena(side: number): RocketLeagueArena {
  const grid = new DrawingSheet(new CGRect(0, 0, side, side), 18)
  return {
    lineWidth: Math.max(1.1, 0.11 * side),
    middle: side / 2,
    rimY: grid.length(9.4),
    floorY: grid.length(15.4),
    floor: grid.length(1.8),
    wall: grid.length(5.6),
    reach: grid.length(7.8),
    ball: grid.length(2.7),
    launch: grid.point(9, 12.7),
    rest: grid.point(6, 4.9),
  }
}

/** Both halves, each drawn so far from the middle of the floor. */
export function horizon({ middle, rimY, floorY, floor, wall, reach }: RocketLeagueArena, drawn = 1): Path {
  return Path.build((path) => {
    for (const way of [-1, 1]) {
      const half = line({ x: middle, y: floorY }, { x: middle + way * floor, y: floorY })
      half.addQuadCurve({ x: middle + way * wall, y: rimY }, { x: middle + way * wall, y: floorY })
      half.addLine({ x: middle + way * reach, y: rimY })
      path.addPath(half.trimmedPath(0, drawn))
    }
  })
}

/** The way of the ball: steeply up from the floor, over the top and down onto its place. */
export function flightIn({ launch, rest }: RocketLeagueArena): Flight {
  const top = { x: mix(launch.x, rest.x, 0.25), y: rest.y - 0.55 * (launch.y - rest.y) }
  return new Flight(launch, top, rest)
}

/** The ball at rest over the horizon, with the way it came where there is room for it. */
export function drawRocketLeagueEmblem(context: SceneContext, side: number, tint: Color): void {
  const small = side <= smallEmblem
  const arena = small ? simpleArena(side) : arenaIn(new CGRect(0, 0, side, side))
  if (!small) {
    const dash = Math.max(2, 0.06 * side)
    context.stroke(flightIn(arena).trail(0, 1), tint.opacity(0.45), {
      lineWidth: Math.max(1, 0.03 * side),
      lineCap: 'round',
      dash: [dash, dash],
    })
  }
  context.stroke(horizon(arena), tint, roundLine(arena.lineWidth))
  context.fill(circle(arena.rest, arena.ball), tint)
}
