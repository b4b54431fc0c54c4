import { CGRect } from '../../kit/CGRect'
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { EAFCMatchLiveScene } from './EAFCMatchLiveScene'
import { EAFCSeriesResultScene } from './EAFCSeriesResultScene'
import { Pitch } from './Pitch'

/** The smallest side at which the pitch's markings can be made out. */
const mediumEmblem = 29

export const eafc: EsportsPack = {
  scenes: {
    'esports.fifa.match_live.v1': EAFCMatchLiveScene,
    'esports.fifa.series_result.v1': EAFCSeriesResultScene,
  },
  emblem: esportsEmblem('fifa', (context, side, tint) => {
    const square = new CGRect(0, 0, side, side)
    const pitch = side >= mediumEmblem ? Pitch.medium(square) : Pitch.simple(square)
    for (const tile of pitch.tiles) pitch.drawTile(context, tile, 1, tint)
    pitch.drawMarkings(context)
    pitch.drawGoal(context, 'home', tint)
    pitch.drawGoal(context, 'away', tint)
  }),
}
