import type { Color } from '../kit/Color'
import type { SceneContext } from '../kit/SceneContext'
import type { ScenePack } from '../Scene'

/** The scenes of one title, with the emblem that stands for the title in the scenes that all of them share. */
export interface EsportsPack extends ScenePack {
  readonly emblem: EsportsEmblem
}

/** What the title's "live" scene comes to rest as, in one colour. */
export interface EsportsEmblem {
  /** The title as recipe ids name it, such as "cs-go". */
  readonly title: string
  /** Fills the square from (0, 0) to (`side`, `side`), and nothing when that has no area. */
  draw(context: SceneContext, side: number, tint: Color): void
}

export function esportsEmblem(title: string, draw: EsportsEmblem['draw']): EsportsEmblem {
  return {
    title,
    draw: (context, side, tint) => {
      if (side > 0) draw(context, side, tint)
    },
  }
}

/** Up to this side an emblem is drawn with fewer and heavier marks, where its title has such a form. */
export const smallEmblem = 18
