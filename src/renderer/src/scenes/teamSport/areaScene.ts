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

/** How much the lines of a playing area say: behind large marks, under what moves on them, or as the scene's subject. */
const looks = {
  backdrop: { ink: inks.fg.opacity(0.22), lineWidth: 1 },
  ground: { ink: inks.fg.opacity(0.45), lineWidth: 1.2 },
  subject: { ink: inks.fg.opacity(0.8), lineWidth: 1.4 },
}

export function drawArea(
  context: SceneContext,
  frame: TeamSportFrame,
  area: CGRect,
  look: keyof typeof looks,
): void {
  const { ink, lineWidth } = looks[look]
  context.stroke(TeamSportFrames.outline(frame, area), ink, lineWidth)
}
