import type { Side } from '../../../../core/model/Incident'
import { CGRect } from '../kit/CGRect'
import { Path } from '../kit/Path'

/** What several football scenes draw, seen from above and fitted into a rectangle. */
export const SceneGeometry = {
  /** The outline, the halfway line and the penalty areas. */
  pitch(rect: CGRect): Path {
    const { minX, midX, maxX, minY, midY, maxY } = rect
    const width = 0.14 * rect.width
    const height = 0.5 * rect.height
    return Path.build((path) => {
      path.addRect(rect)
      path.move({ x: midX, y: minY })
      path.addLine({ x: midX, y: maxY })
      path.addRect(new CGRect(minX, midY - height / 2, width, height))
      path.addRect(new CGRect(maxX - width, midY - height / 2, width, height))
    })
  },

  /** The goal at a side's end, open toward the centre of the pitch. */
  goalFrame(rect: CGRect, side: Side): Path {
    const depth = 0.06 * rect.width
    const mouth = 0.36 * rect.height
    const [top, bottom] = [rect.midY - mouth / 2, rect.midY + mouth / 2]
    const [back, line] = side === 'home' ? [rect.minX, rect.minX + depth] : [rect.maxX, rect.maxX - depth]
    return Path.build((path) =>
      path.addLines([
        { x: line, y: top },
        { x: back, y: top },
        { x: back, y: bottom },
        { x: line, y: bottom },
      ]),
    )
  },

  /** The referee's card, upright or lying on its side. */
  card(rect: CGRect, tall: boolean): Path {
    const aspect = tall ? 3 / 4 : 4 / 3
    const width = Math.min(rect.width, rect.height * aspect)
    const height = width / aspect
    const card = new CGRect(rect.midX - width / 2, rect.midY - height / 2, width, height)
    return Path.roundedRect(card, 0.12 * Math.min(width, height))
  },

  centreCircle(rect: CGRect): Path {
    const radius = 0.15 * Math.min(rect.width, rect.height)
    return Path.ellipseIn(new CGRect(rect.midX - radius, rect.midY - radius, 2 * radius, 2 * radius))
  },
}
