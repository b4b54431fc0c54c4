import { CGRect } from '../../kit/CGRect'
import { type EsportsPack, esportsEmblem, smallEmblem } from '../EsportsPack'
import { drawBanners } from './Banners'
import { KoGMatchLiveScene } from './KoGMatchLiveScene'
import { KoGSeriesResultScene } from './KoGSeriesResultScene'

export const kog: EsportsPack = {
  scenes: {
    'esports.kog.match_live.v1': KoGMatchLiveScene,
    'esports.kog.series_result.v1': KoGSeriesResultScene,
  },
  emblem: esportsEmblem('kog', (context, side, tint) => {
    drawBanners(context, new CGRect(0, 0, side, side), tint, side <= smallEmblem)
  }),
}
