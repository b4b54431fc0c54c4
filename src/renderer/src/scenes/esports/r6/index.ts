import { CGRect } from '../../kit/CGRect'
import { type EsportsPack, esportsEmblem, smallEmblem } from '../EsportsPack'
import { barricade, fullBarricade, simpleBarricade } from './barricade'
import { R6MatchLiveScene } from './R6MatchLiveScene'
import { R6SeriesResultScene } from './R6SeriesResultScene'

export const r6: EsportsPack = {
  scenes: {
    'esports.r6-siege.match_live.v1': R6MatchLiveScene,
    'esports.r6-siege.series_result.v1': R6SeriesResultScene,
  },
  emblem: esportsEmblem('r6-siege', (context, side, tint) => {
    const style = side <= smallEmblem ? simpleBarricade : fullBarricade
    const { doorway, slats } = barricade(new CGRect(0, 0, side, side), style)
    // As one shape: two fills would leave a hairline between a slat and its post.
    doorway.addPath(slats)
    context.fill(doorway, tint)
  }),
}
