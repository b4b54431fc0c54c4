/*
 * Draws a faint pitch and hands the score blocks to the shared `drawScoreUpdate`, with measures
 * that follow the height of the stage.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { quadratic } from '../../kit/motion'
import { drawScoreUpdate } from '../../signs/scoreUpdate'
import { stageScene } from '../../stageScene'
import { SceneGeometry } from '../SceneGeometry'

/** The score blocks slide into one line over the pitch. */
export const FootballScoreUpdateScene = stageScene({
  name: 'score update stage',
  draw(context, size, t, presentation) {
    const { width, height } = size
    const pitch = new CGRect(0, 0, width, height).insetBy(3, 3)
    context.stroke(SceneGeometry.pitch(pitch), inks.fg.opacity(0.12))
    // The pitch goes first, so the blocks lie over it. The goals test reads the marks in this
    // order and measures the tick against `hop`, so both are tied to it.
    drawScoreUpdate(context, size, t, presentation, {
      height: Math.min(32, 0.42 * height),
      apart: 0.14 * height,
      hop: 0.06 * height,
      aboveLine: 7,
      ease: quadratic.out,
    })
  },
})
