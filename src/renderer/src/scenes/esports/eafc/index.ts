import { CGRect } from '../../kit/CGRect'
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { EAFCMatchLiveScene } from './EAFCMatchLiveScene'
import { EAFCSeriesResultScene } from './EAFCSeriesResultScene'
import { Pitch } from './Pitch'

/** The smallest side at which the pitch's lines can be made out. */
const fullEmblem = 29

export const eafc: EsportsPack = {
  scenes: {
    'esports.fifa.match_live.v1': EAFCMatchLiveScene,
    'esports.fifa.series_result.v1': EAFCSeriesResultScene,
  },
  emblem: esportsEmblem('fifa', (context, side, tint) => {
    const square = new CGRect(0, 0, side, side)
    const pitch = side >= fullEmblem ? Pitch.full(square) : Pitch.simple(square)
    pitch.drawLit(context, tint)
  }),
}
