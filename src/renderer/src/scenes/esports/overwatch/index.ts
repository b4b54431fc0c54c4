import { type EsportsPack, esportsEmblem, smallEmblem } from '../EsportsPack'
import { OverwatchMatchLiveScene } from './OverwatchMatchLiveScene'
import { OverwatchSeriesResultScene } from './OverwatchSeriesResultScene'
import { openObjective, simpleObjective, strokeObjective } from './objective'

export const overwatch: EsportsPack = {
  scenes: {
    'esports.ow.match_live.v1': OverwatchMatchLiveScene,
    'esports.ow.series_result.v1': OverwatchSeriesResultScene,
  },
  emblem: esportsEmblem('ow', (context, side, tint) => {
    const centre = { x: side / 2, y: side / 2 }
    const objective = side <= smallEmblem ? simpleObjective(centre, side) : openObjective(centre, 0.37 * side)
    strokeObjective(context, objective, tint, tint)
  }),
}
