import { CGRect } from '../../kit/CGRect'
import { Path } from '../../kit/Path'
import { type EsportsPack, esportsEmblem } from '../EsportsPack'
import { gate } from './gate'
import { ValorantMatchLiveScene } from './ValorantMatchLiveScene'
import { ValorantSeriesResultScene } from './ValorantSeriesResultScene'

export const valorant: EsportsPack = {
  scenes: {
    'esports.valorant.match_live.v1': ValorantMatchLiveScene,
    'esports.valorant.series_result.v1': ValorantSeriesResultScene,
  },
  emblem: esportsEmblem('valorant', (context, side, tint) => {
    const { left, right } = gate(new CGRect(0, 0, side, side))
    const leaves = Path.build((path) => {
      path.addPath(left)
      path.addPath(right)
    })
    context.fill(leaves, tint)
  }),
}
