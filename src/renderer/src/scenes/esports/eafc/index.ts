import { CGRect } from '../../kit/CGRect'
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { EAFCMatchLiveScene } from './EAFCMatchLiveScene'
import { EAFCSeriesResultScene } from './EAFCSeriesResultScene'
import { Pitch } from './Pitch'

/** The smallest side at which the full pitch with its markings can be made out. */
const fullEmblem = 29

/** Every other column is mown the other way. */
const mown = 0.74

export const eafc: EsportsPack = {
  scenes: {
    'esports.fifa.match_live.v1': EAFCMatchLiveScene,
    'esports.fifa.series_result.v1': EAFCSeriesResultScene,
  },
  emblem: esportsEmblem('fifa', (context, side, tint) => {
    const square = new CGRect(0, 0, side, side)
    const isFull = side >= fullEmblem
    const pitch = isFull ? Pitch.full(square) : Pitch.simple(square)
    for (const tile of pitch.tiles) {
      pitch.drawTile(context, tile, 1, isFull && tile.column % 2 === 1 ? tint.opacity(mown) : tint)
    }
    pitch.drawGoal(context, 'home', tint)
    pitch.drawGoal(context, 'away', tint)
  }),
}
