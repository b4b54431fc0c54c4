/*
 * Gathers the live and the result scene under their versioned event ids, with an emblem drawn from
 * the same swirl as the live scene.
 */
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { MLBBMatchLiveScene } from './MLBBMatchLiveScene'
import { MLBBSeriesResultScene } from './MLBBSeriesResultScene'
import { drawMLBBEmblem } from './swirl'

export const mlbb: EsportsPack = {
  scenes: {
    'esports.mlbb.match_live.v1': MLBBMatchLiveScene,
    'esports.mlbb.series_result.v1': MLBBSeriesResultScene,
  },
  emblem: esportsEmblem('mlbb', drawMLBBEmblem),
}
