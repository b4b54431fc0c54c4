/*
 * Ties this game's two scenes to their versioned keys and wraps its drawing function as an emblem
 * under 'fifa'.
 */
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { EAFCMatchLiveScene } from './EAFCMatchLiveScene'
import { drawEAFCEmblem } from './EAFCPitch'
import { EAFCSeriesResultScene } from './EAFCSeriesResultScene'

export const eafc: EsportsPack = {
  scenes: {
    'esports.fifa.match_live.v1': EAFCMatchLiveScene,
    'esports.fifa.series_result.v1': EAFCSeriesResultScene,
  },
  emblem: esportsEmblem('fifa', drawEAFCEmblem),
}
