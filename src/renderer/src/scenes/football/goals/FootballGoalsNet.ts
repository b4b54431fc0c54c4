import type { Side } from '../../../../../core/model/Incident'
import type { CGPoint } from '../../kit/CGPoint'
import type { CGRect } from '../../kit/CGRect'
import { mix } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { line } from '../../kit/shapes'
import { SceneGeometry } from '../SceneGeometry'
import { type Direction, moved, pieces } from './flight'

/** What stretches a net's back, in points. */
export interface NetPull {
  /** At the middle of the mouth; nothing at the posts. */
  readonly bulge?: number
  /** At `kink`, a fraction of the way from post A to post B. */
  readonly bend?: number
  readonly kink?: number
}

type Corners = readonly [postA: CGPoint, backA: CGPoint, backB: CGPoint, postB: CGPoint]

/** A goal seen from above, open toward play. */
export class FootballGoalsNet {
  private constructor(
    /** Round the frame, posts on the goal line. */
    private readonly corners: Corners,
    /** The way the netting gives. */
    readonly outward: Direction,
  ) {}

  /** The goal at a side's end of a pitch. */
  static atEnd(pitch: CGRect, side: Side): FootballGoalsNet {
    const corners = SceneGeometry.goalFrame(pitch, side).elements.flatMap((part) =>
      part.kind === 'close' ? [] : [part.to],
    )
    return new FootballGoalsNet(corners as [CGPoint, CGPoint, CGPoint, CGPoint], {
      dx: side === 'home' ? -1 : 1,
      dy: 0,
    })
  }

  /** A goal above its line, open downward. */
  static centred(midX: number, goalLine: number, mouth: number, depth: number): FootballGoalsNet {
    const [left, right, back] = [midX - mouth / 2, midX + mouth / 2, goalLine - depth]
    return new FootballGoalsNet(
      [
        { x: left, y: goalLine },
        { x: left, y: back },
        { x: right, y: back },
        { x: right, y: goalLine },
      ],
      { dx: 0, dy: -1 },
    )
  }

  /** The sides and the back. */
  get frame(): Path {
    return line(...this.corners)
  }

  get mouthMid(): CGPoint {
    return this.point(0.5, 0)
  }

  /** Fractions: across from post A to post B, and deep from the goal line to the back. */
  point(across: number, deep: number): CGPoint {
    const [postA, backA, backB, postB] = this.corners
    return mix(mix(postA, postB, across), mix(backA, backB, across), deep)
  }

  mesh({ bulge = 0, bend = 0, kink = 0.35 }: NetPull = {}): Path {
    const reach = Math.max(kink, 1 - kink)
    const strand = (points: [across: number, deep: number][]) =>
      points.map(([across, deep]) => {
        const pull =
          bulge * 4 * across * (1 - across) + bend * Math.max(0, 1 - Math.abs(across - kink) / reach)
        return moved(this.point(across, deep), this.outward, pull * deep)
      })
    return Path.build((path) => {
      for (const deep of strands.across) path.addLines(strand(pieces(8).map((across) => [across, deep])))
      for (const across of strands.deep) path.addLines(strand(pieces(4).map((deep) => [across, deep])))
    })
  }
}

const strands = { across: [0.35, 0.7, 1], deep: [0.25, 0.5, 0.75] }
