/*
 * Maps three recipe ids to the scenes that draw them, and adds the emblem, which is built from the
 * same lanes as the live scene.
 */
import type { EsportsPack } from '../EsportsPack'
import { CS2MapResultScene } from './CS2MapResultScene'
import { CS2MatchLiveScene } from './CS2MatchLiveScene'
import { CS2SeriesResultScene } from './CS2SeriesResultScene'
import { CS2Emblem } from './lanes'

export const cs2: EsportsPack = {
  scenes: {
    'esports.cs-go.match_live.v1': CS2MatchLiveScene,
    'esports.cs-go.map_result.v1': CS2MapResultScene,
    'esports.cs-go.series_result.v1': CS2SeriesResultScene,
  },
  emblem: CS2Emblem,
}
