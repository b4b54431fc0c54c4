import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import type { Closing } from '../phases/finalScenes'

/** H-posts that draw the edge of the field behind them. */
export const closingPosts: Closing = {
  frame: 'field',
  inset: 14,
  lines: 0.45,
  postWidth: (field) => Math.max(8, 0.32 * field.height),
  draw(context, { minY, maxY }, post, end, colour) {
    const x = post.midX
    const edge = line({ x, y: minY }, { x: end, y: minY }, { x: end, y: maxY }, { x, y: maxY })
    context.stroke(edge, colour, roundLine(2.4))
    // Among the field's lines an H can't be made out.
    context.fill(Path.rect(post.insetBy(-1.5, 0)), inks.surface)
    context.fill(hPost(post), colour)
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
