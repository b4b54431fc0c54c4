/*
 * Ties two Siege recipe ids to their scenes, and pairs the key `r6-siege` with the drawing of the
 * open doorway.
 */
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { drawR6Emblem } from './barricade'
import { R6MatchLiveScene } from './R6MatchLiveScene'
import { R6SeriesResultScene } from './R6SeriesResultScene'

export const r6: EsportsPack = {
  scenes: {
    'esports.r6-siege.match_live.v1': R6MatchLiveScene,
    'esports.r6-siege.series_result.v1': R6SeriesResultScene,
  },
  emblem: esportsEmblem('r6-siege', drawR6Emblem),
}
