/*
 * Ties two versioned scene keys to their scenes and takes the emblem ready-made from the gate
 * module, whose outline the live scene also uses.
 */
import type { EsportsPack } from '../EsportsPack'
import { ValorantEmblem } from './gate'
import { ValorantMatchLiveScene } from './ValorantMatchLiveScene'
import { ValorantSeriesResultScene } from './ValorantSeriesResultScene'

export const valorant: EsportsPack = {
  scenes: {
    'esports.valorant.match_live.v1': ValorantMatchLiveScene,
    'esports.valorant.series_result.v1': ValorantSeriesResultScene,
  },
  emblem: ValorantEmblem,
}
