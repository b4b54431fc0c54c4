/*
 * Ties two Rocket League recipe ids to their scenes, and pairs the key `rl` with the drawing of
 * the ball at rest over the horizon.
 */
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { drawRocketLeagueEmblem } from './arena'
import { RocketLeagueMatchLiveScene } from './RocketLeagueMatchLiveScene'
import { RocketLeagueSeriesResultScene } from './RocketLeagueSeriesResultScene'

export const rocketLeague: EsportsPack = {
  scenes: {
    'esports.rl.match_live.v1': RocketLeagueMatchLiveScene,
    'esports.rl.series_result.v1': RocketLeagueSeriesResultScene,
  },
  emblem: esportsEmblem('rl', drawRocketLeagueEmblem),
}
