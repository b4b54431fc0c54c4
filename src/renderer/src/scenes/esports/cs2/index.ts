import { CGRect } from '../../kit/CGRect'
import { DrawingSheet } from '../../kit/DrawingSheet'
import { type EsportsPack, esportsEmblem, smallEmblem } from '../EsportsPack'
import { CS2MapResultScene } from './CS2MapResultScene'
import { CS2MatchLiveScene } from './CS2MatchLiveScene'
import { CS2SeriesResultScene } from './CS2SeriesResultScene'
import { drawLanes, fullLanes, sheet, simpleLanes } from './lanes'

export const cs2: EsportsPack = {
  scenes: {
    'esports.cs-go.match_live.v1': CS2MatchLiveScene,
    'esports.cs-go.map_result.v1': CS2MapResultScene,
    'esports.cs-go.series_result.v1': CS2SeriesResultScene,
  },
  emblem: esportsEmblem('cs-go', (context, side, tint) => {
    const style = side <= smallEmblem ? simpleLanes(side) : fullLanes
    drawLanes(context, new DrawingSheet(new CGRect(0, 0, side, side), sheet), style, tint)
  }),
}
