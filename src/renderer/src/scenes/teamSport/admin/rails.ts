import { CGRect, type CGSize } from '../../kit/CGRect'
import { mix } from '../../kit/motion'
import { Path } from '../../kit/Path'

/**
 * The two rails that hold a suspended match: at the stage's edges when `closed` is 0, at the ends of the playing area
 * when it is 1, and `pressed` points further in.
 */
export function rails(area: CGRect, { width }: CGSize, closed: number, pressed = 0): Path {
  const left = mix(1, area.minX - 9, closed) + pressed
  const right = mix(width - 6, area.maxX + 4, closed) - pressed
  return Path.build((path) => {
    for (const x of [left, right]) {
      path.addRoundedRect(new CGRect(x, area.minY - 9, 5, area.height + 18), { width: 2, height: 2 })
    }
  })
}
