import { CGRect } from '../../kit/CGRect'
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { Dota2MatchLiveScene } from './Dota2MatchLiveScene'
import { Dota2SeriesResultScene } from './Dota2SeriesResultScene'
import { bank, drawBank, drawCurrent } from './river'

export const dota2: EsportsPack = {
  scenes: {
    'esports.dota-2.match_live.v1': Dota2MatchLiveScene,
    'esports.dota-2.series_result.v1': Dota2SeriesResultScene,
  },
  emblem: esportsEmblem('dota-2', (context, side, tint) => {
    const square = new CGRect(0, 0, side, side)
    drawBank(context, square, bank.offset, tint)
    drawBank(context, square, -bank.offset, tint)
    drawCurrent(context, square, tint)
  }),
}
