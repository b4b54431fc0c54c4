import type { CGPoint } from '../../kit/CGPoint'
import type { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'
import type { EsportsEmblem } from '../EsportsPack'
import { inks } from '../inks'

interface EmblemPlace {
  readonly centre: CGPoint
  readonly side: number
  /** Of the emblem as a whole. */
  readonly opacity?: number
  /** Kept clear of the emblem, for what the scene lays over it. */
  readonly moat?: Path
}

export function drawEmblem(context: SceneContext, emblem: EsportsEmblem, place: EmblemPlace): void {
  const { centre, side, opacity = 1, moat } = place
  const own = context.copy()
  own.opacity = opacity
  if (moat) own.clip(moat, {}, { inverse: true })
  own.translateBy(centre.x - side / 2, centre.y - side / 2)
  own.drawLayer((layer) => emblem.draw(layer, side, inks.fg))
}
