/*
 * Ties this game's two scenes to their versioned keys and adds the emblem, with no logic of its
 * own.
 */
import type { EsportsPack } from '../EsportsPack'
import { Dota2MatchLiveScene } from './Dota2MatchLiveScene'
import { Dota2SeriesResultScene } from './Dota2SeriesResultScene'
import { Dota2Emblem } from './river'

export const dota2: EsportsPack = {
  scenes: {
    'esports.dota-2.match_live.v1': Dota2MatchLiveScene,
    'esports.dota-2.series_result.v1': Dota2SeriesResultScene,
  },
  emblem: Dota2Emblem,
}
