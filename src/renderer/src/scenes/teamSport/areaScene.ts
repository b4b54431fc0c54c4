import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import type { CGRect, CGSize } from '../kit/CGRect'
import { inks } from '../kit/inks'
import type { SceneContext } from '../kit/SceneContext'
import type { Scene } from '../Scene'
import type { StageDrawing } from '../stageScene'
import { type TeamSportFrame, TeamSportFrames } from './TeamSportFrames'
import { teamScene } from './teamScene'

/** A scene over a sport's playing area, seen from above. Where that would be too small to read, nothing is drawn. */
export function areaScene(
  frame: TeamSportFrame,
  scene: Omit<StageDrawing, 'timing' | 'draw'> & {
    /** Points left free round the area. */
    readonly inset?: number
    /** The share of the stage that the area keeps to, from the left. */
    readonly room?: number
    readonly draw: (
      context: SceneContext,
      area: CGRect,
      t: number,
      presentation: ScenePresentation,
      size: CGSize,
    ) => void
  },
): Scene {
  const { inset = 12, room = 1, draw, ...rest } = scene
  return teamScene({
    ...rest,
    draw(context, size, t, presentation) {
      const area = TeamSportFrames.rect(frame, { width: room * size.width, height: size.height }, inset)
      if (area.width > 30 && area.height > 14) draw(context, area, t, presentation, size)
    },
  })
}

/** The lines of a playing area, as strong and as wide as the scene wants them. */
export function drawArea(
  context: SceneContext,
  frame: TeamSportFrame,
  area: CGRect,
  strength: number,
  lineWidth: number,
): void {
  context.stroke(TeamSportFrames.outline(frame, area), inks.fg.opacity(strength), lineWidth)
}
