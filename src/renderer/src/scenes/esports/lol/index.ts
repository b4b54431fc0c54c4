/*
 * Gathers three scenes under their versioned event ids with the emblem, which arrives ready made
 * from the lane map that the live scene also draws.
 */
import type { EsportsPack } from '../EsportsPack'
import { LoLMapResultScene } from './LoLMapResultScene'
import { LoLMatchLiveScene } from './LoLMatchLiveScene'
import { LoLSeriesResultScene } from './LoLSeriesResultScene'
import { LoLEmblem } from './laneMap'

export const lol: EsportsPack = {
  scenes: {
    'esports.league-of-legends.match_live.v1': LoLMatchLiveScene,
    'esports.league-of-legends.map_result.v1': LoLMapResultScene,
    'esports.league-of-legends.series_result.v1': LoLSeriesResultScene,
  },
  emblem: LoLEmblem,
}
