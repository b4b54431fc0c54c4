import type { Scene, ScenePack } from '../../Scene'
import type { TeamSportFrame } from '../TeamSportFrames'
import { abandonedScene } from './abandonedScene'
import { awardedResultScene } from './awardedResultScene'
import { cancelledScene } from './cancelledScene'
import { correctionScene } from './correctionScene'
import { interruptedScene } from './interruptedScene'
import { postponedScene } from './postponedScene'
import { resumedScene } from './resumedScene'
import { startingSoonScene } from './startingSoonScene'
import { suspendedScene } from './suspendedScene'

const frames: Record<string, TeamSportFrame> = {
  basketball: 'court',
  'american-football': 'field',
  'ice-hockey': 'rink',
  cricket: 'cricketOval',
  rugby: 'rugbyPitch',
  handball: 'handballCourt',
}

const signs: Record<string, (frame: TeamSportFrame) => Scene> = {
  starting_soon: startingSoonScene,
  postponed: postponedScene,
  cancelled: cancelledScene,
  suspended: suspendedScene,
  interrupted: interruptedScene,
  resumed: resumedScene,
  abandoned: abandonedScene,
  awarded_result: awardedResultScene,
  correction: correctionScene,
}

/** What befalls a match of any team sport, over the playing area of its own. */
export const teamSportAdmin: ScenePack = {
  scenes: Object.fromEntries(
    Object.entries(frames).flatMap(([sport, frame]) =>
      Object.entries(signs).map(([kind, sign]): [string, Scene] => [`${sport}.${kind}.v1`, sign(frame)]),
    ),
  ),
}
