import type { CGPoint } from '../../kit/CGPoint'
import type { CGRect } from '../../kit/CGRect'
import { Path } from '../../kit/Path'
import { circle } from '../../kit/shapes'

/** From the goalkeeper at the foot to the front three. */
const rows = [
  { players: 1, down: 0.88 },
  { players: 4, down: 0.64 },
  { players: 3, down: 0.4 },
  { players: 3, down: 0.16 },
]

/** The eleven places of a team, the goalkeeper's first. */
export function formation({ minX, minY, width, height }: CGRect): CGPoint[] {
  return rows.flatMap(({ players, down }) =>
    Array.from({ length: players }, (_, index) => ({
      x: minX + (width * (index + 1)) / (players + 1),
      y: minY + height * down,
    })),
  )
}

export function dots(centres: readonly CGPoint[], radius: number): Path {
  return Path.build((path) => {
    for (const centre of centres) path.addPath(circle(centre, radius))
  })
}
