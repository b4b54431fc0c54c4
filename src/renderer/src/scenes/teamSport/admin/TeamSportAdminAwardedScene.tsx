/*
 * Strokes the playing area, draws a press on it and lays a React plaque over the stage. Drawing
 * and plaque follow the same `t`, and `wonByLine` supplies the scene's line.
 */
import { inks } from '../../kit/inks'
import type { Scene } from '../../Scene'
import { drawPress, ResultPlaque } from '../../signs/ResultPlaque'
import { wonByLine } from '../../signs/wonByLine'
import { areaScene } from '../areaScene'
import { type TeamSportFrame, TeamSportFrames } from '../TeamSportFrames'

/**
 * Shared by `drawPress` and `ResultPlaque`: change the measures here, or the two no longer match.
 */
const plaque = { minWidth: 60, minHeight: 30, spacing: 5, block: 11, bar: { width: 7, height: 2.5 } }

/** A plaque with the result is pressed onto the closed playing area. */
export const TeamSportAdminAwardedScene = (frame: TeamSportFrame): Scene =>
  areaScene(frame, {
    name: 'awarded result stage',
    inset: 6,
    draw(context, area, t) {
      context.stroke(TeamSportFrames.outline(frame, area), inks.muted, 1.25)
      // Stroked second, so that it covers the thinner muted edge that the outline includes.
      context.stroke(TeamSportFrames.boundary(frame, area), inks.fg, 2)
      drawPress(context, area, t, plaque)
    },
    over: (t, presentation) => <ResultPlaque {...plaque} t={t} presentation={presentation} />,
    line: wonByLine,
  })
