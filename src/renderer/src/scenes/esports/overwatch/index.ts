/*
 * Ties two Overwatch recipe ids to the scenes that draw them, and pairs the key `ow` with the
 * emblem's drawing function.
 */
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { OverwatchMatchLiveScene } from './OverwatchMatchLiveScene'
import { OverwatchSeriesResultScene } from './OverwatchSeriesResultScene'
import { drawOverwatchEmblem } from './objective'

export const overwatch: EsportsPack = {
  scenes: {
    'esports.ow.match_live.v1': OverwatchMatchLiveScene,
    'esports.ow.series_result.v1': OverwatchSeriesResultScene,
  },
  emblem: esportsEmblem('ow', drawOverwatchEmblem),
}
