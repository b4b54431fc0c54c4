/*
 * Draws the playing area faintly with a strong edge, presses a result onto it and shows the plaque
 * itself through `over`, at the same `t`.
 */
import { inks } from '../../kit/inks'
import type { Scene } from '../../Scene'
import { drawPress, ResultPlaque } from '../../signs/ResultPlaque'
import { wonByLine } from '../../signs/wonByLine'
import { areaScene, drawArea } from '../areaScene'
import { type TeamSportFrame, TeamSportFrames } from '../TeamSportFrames'

/** A plaque with the result is pressed onto the closed playing area. */
export const awardedResultScene = (frame: TeamSportFrame): Scene =>
  areaScene(frame, {
    name: 'awarded result stage',
    inset: 6,
    draw(context, area, t) {
      drawArea(context, frame, area, 0.45, 1.2)
      context.stroke(TeamSportFrames.boundary(frame, area), inks.fg, 2)
      // Takes no measures, just like the plaque in `over`; give them to both or to neither, so
      // that they agree.
      drawPress(context, area, t)
    },
    over: (t, presentation) => <ResultPlaque t={t} presentation={presentation} />,
    line: wonByLine,
  })
