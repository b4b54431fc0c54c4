import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { Theme } from '../../../../../core/theme/Theme'
import type { CGRect, CGSize } from '../../kit/CGRect'
import { color } from '../../kit/Color'
import type { SceneContext } from '../../kit/SceneContext'
import type { Scene } from '../../Scene'
import type { StageDrawing } from '../../stageScene'
import { type TeamSportFrame, TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'

/** What a sign is drawn on: a sport's playing area and the stage round it. */
export interface SignPlace {
  readonly frame: TeamSportFrame
  readonly area: CGRect
  readonly size: CGSize
}

/** What befalls a match, told over the playing area of whichever sport it is. */
export type SignScene = (frame: TeamSportFrame) => Scene

/** A sign over the area that leaves `inset` points free round it. Where too little is left, nothing is drawn. */
export function signScene(
  sign: Omit<StageDrawing, 'timing' | 'draw'> & {
    readonly inset: number
    readonly draw: (
      context: SceneContext,
      place: SignPlace,
      t: number,
      presentation: ScenePresentation,
    ) => void
  },
): SignScene {
  const { inset, draw, ...rest } = sign
  return (frame) =>
    teamScene({
      ...rest,
      draw(context, size, t, presentation) {
        const area = TeamSportFrames.rect(frame, size, inset)
        if (area.width > 20 && area.height > 10) draw(context, { frame, area, size }, t, presentation)
      },
    })
}

export const ink = color(Theme.fg)
export const muted = color(Theme.muted)
