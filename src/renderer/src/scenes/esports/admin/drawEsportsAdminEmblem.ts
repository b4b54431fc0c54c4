/*
 * Draws an emblem centred on a point, in the foreground ink dimmed by the given opacity.
 */
import type { CGPoint } from '../../kit/CGPoint'
import { inks } from '../../kit/inks'
import type { SceneContext } from '../../kit/SceneContext'
import type { EsportsEmblem } from '../EsportsPack'

interface EmblemPlace {
  readonly centre: CGPoint
  readonly side: number
  /** Of the emblem as a whole. */
  readonly opacity?: number
}

export function drawEsportsAdminEmblem(
  context: SceneContext,
  emblem: EsportsEmblem,
  { centre, side, opacity = 1 }: EmblemPlace,
): void {
  // Emblems draw from (0, 0), so the origin moves to the square's corner, on a copy that leaves
  // the caller's context unmoved.
  const own = context.copy()
  own.translateBy(centre.x - side / 2, centre.y - side / 2)
  emblem.draw(own, side, inks.fg.dimmed(opacity))
}
