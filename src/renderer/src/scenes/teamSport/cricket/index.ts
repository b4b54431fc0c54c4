/*
 * Ties each cricket moment's key to the scene that draws it. All eight scenes come ready-made from
 * this folder; none is built here.
 */
import type { ScenePack } from '../../Scene'
import { CricketDrawScene } from './CricketDrawScene'
import { CricketFirstBallScene } from './CricketFirstBallScene'
import { CricketInningsEndScene } from './CricketInningsEndScene'
import { CricketResultScene } from './CricketResultScene'
import { CricketRunsMilestoneScene } from './CricketRunsMilestoneScene'
import { CricketStumpsScene } from './CricketStumpsScene'
import { CricketTieScene } from './CricketTieScene'
import { CricketWicketScene } from './CricketWicketScene'

/**
 * The keys end in a version, and each maps to its own scene, so one can be exchanged without
 * touching the others.
 */
export const cricket: ScenePack = {
  scenes: {
    'cricket.wicket.v1': CricketWicketScene,
    'cricket.runs_milestone.v1': CricketRunsMilestoneScene,
    'cricket.first_ball.v1': CricketFirstBallScene,
    'cricket.innings_end.v1': CricketInningsEndScene,
    'cricket.stumps.v1': CricketStumpsScene,
    'cricket.result.v1': CricketResultScene,
    'cricket.draw.v1': CricketDrawScene,
    'cricket.tie.v1': CricketTieScene,
  },
}
