import { CGRect } from '../../kit/CGRect'
import { type EsportsPack, esportsEmblem, smallEmblem } from '../EsportsPack'
import { MLBBMatchLiveScene } from './MLBBMatchLiveScene'
import { MLBBSeriesResultScene } from './MLBBSeriesResultScene'
import { drawSwirl, fullSwirl, simpleSwirl } from './swirl'

export const mlbb: EsportsPack = {
  scenes: {
    'esports.mlbb.match_live.v1': MLBBMatchLiveScene,
    'esports.mlbb.series_result.v1': MLBBSeriesResultScene,
  },
  emblem: esportsEmblem('mlbb', (context, side, tint) => {
    const style = side <= smallEmblem ? simpleSwirl : fullSwirl
    drawSwirl(context, new CGRect(0, 0, side, side), style, tint)
  }),
}
