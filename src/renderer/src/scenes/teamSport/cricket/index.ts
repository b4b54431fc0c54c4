import type { ScenePack } from '../../Scene'
import { drawScene } from './drawScene'
import { firstBallScene } from './firstBallScene'
import { inningsEndScene } from './inningsEndScene'
import { resultScene } from './resultScene'
import { runsMilestoneScene } from './runsMilestoneScene'
import { stumpsScene } from './stumpsScene'
import { tieScene } from './tieScene'
import { wicketScene } from './wicketScene'

export const cricket: ScenePack = {
  scenes: {
    'cricket.wicket.v1': wicketScene,
    'cricket.runs_milestone.v1': runsMilestoneScene,
    'cricket.first_ball.v1': firstBallScene,
    'cricket.innings_end.v1': inningsEndScene,
    'cricket.stumps.v1': stumpsScene,
    'cricket.result.v1': resultScene,
    'cricket.draw.v1': drawScene,
    'cricket.tie.v1': tieScene,
  },
}
