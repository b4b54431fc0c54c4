/*
 * Pairs each sport with each kind of event and builds a scene for every pair as the module loads.
 * The first table gives the playing area, the second the function that makes a scene from it, and
 * the key joins both names: `ice-hockey` and `postponed` make `ice-hockey.postponed.v1`, drawn on
 * the rink. Six sports and nine kinds give 54 scenes.
 */
import type { Scene, ScenePack } from '../../Scene'
import type { TeamSportFrame } from '../TeamSportFrames'
import { TeamSportAdminAbandonedScene } from './TeamSportAdminAbandonedScene'
import { TeamSportAdminAwardedScene } from './TeamSportAdminAwardedScene'
import { TeamSportAdminCancelledScene } from './TeamSportAdminCancelledScene'
import { TeamSportAdminCorrectionScene } from './TeamSportAdminCorrectionScene'
import { TeamSportAdminInterruptedScene } from './TeamSportAdminInterruptedScene'
import { TeamSportAdminPostponedScene } from './TeamSportAdminPostponedScene'
import { TeamSportAdminResumedScene } from './TeamSportAdminResumedScene'
import { TeamSportAdminStartingSoonScene } from './TeamSportAdminStartingSoonScene'
import { TeamSportAdminSuspendedScene } from './TeamSportAdminSuspendedScene'

/**
 * The keys become the first part of a scene's key, so renaming one renames nine scenes. A sport
 * without an entry gets no scene in this pack.
 */
const frames: Record<string, TeamSportFrame> = {
  basketball: 'court',
  'american-football': 'field',
  'ice-hockey': 'rink',
  cricket: 'cricketOval',
  rugby: 'rugbyPitch',
  handball: 'handballCourt',
}

/**
 * Holds builders, not scenes, since each is called once per sport with that sport's frame.
 */
const signs: Record<string, (frame: TeamSportFrame) => Scene> = {
  starting_soon: TeamSportAdminStartingSoonScene,
  postponed: TeamSportAdminPostponedScene,
  cancelled: TeamSportAdminCancelledScene,
  suspended: TeamSportAdminSuspendedScene,
  interrupted: TeamSportAdminInterruptedScene,
  resumed: TeamSportAdminResumedScene,
  abandoned: TeamSportAdminAbandonedScene,
  awarded_result: TeamSportAdminAwardedScene,
  correction: TeamSportAdminCorrectionScene,
}

/** What befalls a match of any team sport, over the playing area of its own. */
export const teamSportAdmin: ScenePack = {
  scenes: Object.fromEntries(
    Object.entries(frames).flatMap(([sport, frame]) =>
      Object.entries(signs).map(([kind, sign]): [string, Scene] => [`${sport}.${kind}.v1`, sign(frame)]),
    ),
  ),
}
