import { CGRect } from '../../kit/CGRect'
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { LoLMapResultScene } from './LoLMapResultScene'
import { LoLMatchLiveScene } from './LoLMatchLiveScene'
import { LoLSeriesResultScene } from './LoLSeriesResultScene'
import { drawLaneMap } from './laneMap'

export const lol: EsportsPack = {
  scenes: {
    'esports.league-of-legends.match_live.v1': LoLMatchLiveScene,
    'esports.league-of-legends.map_result.v1': LoLMapResultScene,
    'esports.league-of-legends.series_result.v1': LoLSeriesResultScene,
  },
  emblem: esportsEmblem('league-of-legends', (context, side, tint) => {
    drawLaneMap(context, new CGRect(0, 0, side, side), tint)
  }),
}
