import { CGRect } from '../../kit/CGRect'
import { roundLine } from '../../kit/roundLine'
import { circle } from '../../kit/shapes'
import { type EsportsPack, esportsEmblem, smallEmblem } from '../EsportsPack'
import { arenaIn, flightIn, horizon, simpleArena } from './arena'
import { RocketLeagueMatchLiveScene } from './RocketLeagueMatchLiveScene'
import { RocketLeagueSeriesResultScene } from './RocketLeagueSeriesResultScene'

export const rocketLeague: EsportsPack = {
  scenes: {
    'esports.rl.match_live.v1': RocketLeagueMatchLiveScene,
    'esports.rl.series_result.v1': RocketLeagueSeriesResultScene,
  },
  emblem: esportsEmblem('rl', (context, side, tint) => {
    const small = side <= smallEmblem
    const arena = small ? simpleArena(side) : arenaIn(new CGRect(0, 0, side, side))
    if (!small) {
      const dash = Math.max(2, 0.06 * side)
      context.stroke(flightIn(arena).trail(0, 1), tint.opacity(0.45), {
        lineWidth: Math.max(1, 0.03 * side),
        lineCap: 'round',
        dash: [dash, dash],
      })
    }
    context.stroke(horizon(arena), tint, roundLine(arena.lineWidth))
    context.fill(circle(arena.rest, arena.ball), tint)
  }),
}
