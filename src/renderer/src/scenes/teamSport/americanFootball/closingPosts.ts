import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import type { ClosingPosts } from '../phases/closing'

/** H-posts that draw the edge of the field behind them. */
export const closingPosts: ClosingPosts = {
  width: (field) => Math.max(8, 0.32 * field.height),
  shape: hPost,
  drawPassed(context, { minY, maxY }, { end, post }, colour) {
    const edge = line({ x: post, y: minY }, { x: end, y: minY }, { x: end, y: maxY }, { x: post, y: maxY })
    context.stroke(edge, inks.surface, roundLine(2.4))
    context.stroke(edge, colour, roundLine(2.4))
  },
}

/** Both legs and the bar between them. */
function hPost({ minX, maxX, minY, midY, width, height }: CGRect): Path {
  const leg = Math.max(2, 0.24 * width)
  return Path.build((path) => {
    for (const x of [minX, maxX - leg]) {
      path.addRoundedRect(new CGRect(x, minY, leg, height), { width: leg / 2, height: leg / 2 })
    }
    path.addRect(new CGRect(minX, midY - leg / 2, width, leg))
  })
}
