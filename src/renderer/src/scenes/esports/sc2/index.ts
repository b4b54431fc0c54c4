/*
 * Ties three versioned scene keys to the scenes that play them, and passes on drawSC2Emblem, which
 * draws the fully grown figure in one tint for the emblem.
 */
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { drawSC2Emblem } from './branches'
import { SC2MapResultScene } from './SC2MapResultScene'
import { SC2MatchLiveScene } from './SC2MatchLiveScene'
import { SC2SeriesResultScene } from './SC2SeriesResultScene'

export const sc2: EsportsPack = {
  scenes: {
    'esports.starcraft-2.match_live.v1': SC2MatchLiveScene,
    'esports.starcraft-2.map_result.v1': SC2MapResultScene,
    'esports.starcraft-2.series_result.v1': SC2SeriesResultScene,
  },
  emblem: esportsEmblem('starcraft-2', drawSC2Emblem),
}
