import { CGRect, type CGSize } from '../kit/CGRect'
import { Path } from '../kit/Path'
import { frameLines, handballSurface } from './frameLines'

/** The playing area of a sport, seen from above with its length along x. */
export type TeamSportFrame = keyof typeof aspects

/** Depth by length. */
const aspects = {
  court: 0.53,
  field: 0.45,
  rink: 0.43,
  cricketOval: 0.72,
  rugbyPitch: 0.58,
  handballCourt: 0.5,
}

export const TeamSportFrames = {
  /** The largest place for the frame that leaves `inset` free on every side, in the middle. */
  rect(frame: TeamSportFrame, size: CGSize, inset = 8): CGRect {
    const aspect = aspects[frame]
    const width = Math.max(0, size.width - 2 * inset)
    const height = Math.max(0, size.height - 2 * inset)
    const length = Math.min(width, height / aspect)
    const depth = length * aspect
    return new CGRect((size.width - length) / 2, (size.height - depth) / 2, length, depth)
  },

  /** The edge alone, clockwise: from the top left, but from the middle of the right end on the rink and the oval. */
  boundary(frame: TeamSportFrame, rect: CGRect): Path {
    if (frame === 'rink') return Path.roundedRect(rect, 0.3 * rect.height)
    if (frame === 'cricketOval') return Path.ellipseIn(rect)
    return Path.rect(frame === 'handballCourt' ? handballSurface(rect) : rect)
  },

  /** The edge with every line of the playing area, to be stroked. */
  outline(frame: TeamSportFrame, rect: CGRect): Path {
    if (rect.isEmpty) return new Path()
    const path = TeamSportFrames.boundary(frame, rect)
    for (const lines of frameLines[frame](rect)) path.addPath(lines)
    return path
  },
}
