/*
 * Gathers what the stage needs for this title: two scenes keyed by versioned event id, and an
 * emblem built from its drawing function.
 */
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { drawKoGEmblem } from './KoGBanners'
import { KoGMatchLiveScene } from './KoGMatchLiveScene'
import { KoGSeriesResultScene } from './KoGSeriesResultScene'

export const kog: EsportsPack = {
  scenes: {
    'esports.kog.match_live.v1': KoGMatchLiveScene,
    'esports.kog.series_result.v1': KoGSeriesResultScene,
  },
  emblem: esportsEmblem('kog', drawKoGEmblem),
}
