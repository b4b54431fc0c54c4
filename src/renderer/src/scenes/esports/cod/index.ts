/*
 * Maps two recipe ids to the scenes that draw them, and takes the emblem from the same radar that
 * the live scene turns.
 */
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { CoDMatchLiveScene } from './CoDMatchLiveScene'
import { CoDSeriesResultScene } from './CoDSeriesResultScene'
import { drawCoDEmblem } from './Radar'

export const cod: EsportsPack = {
  scenes: {
    'esports.cod-mw.match_live.v1': CoDMatchLiveScene,
    'esports.cod-mw.series_result.v1': CoDSeriesResultScene,
  },
  emblem: esportsEmblem('cod-mw', drawCoDEmblem),
}
