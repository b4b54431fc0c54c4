import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import { DrawingSheet } from '../../kit/DrawingSheet'
import { Flight } from '../../kit/Flight'
import { mix } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { line } from '../../kit/shapes'

/** A horizon that dips into a bowl with curved walls, and a ball that flies over it. */
export interface Arena {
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

export function arenaIn({ x, y, width, height, midX, maxY }: CGRect): Arena {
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
export function simpleArena(side: number): Arena {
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
export function horizon({ middle, rimY, floorY, floor, wall, reach }: Arena, drawn = 1): Path {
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
export function flightIn({ launch, rest }: Arena): Flight {
  const top = { x: mix(launch.x, rest.x, 0.25), y: rest.y - 0.55 * (launch.y - rest.y) }
  return new Flight(launch, top, rest)
}
