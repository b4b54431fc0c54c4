/*
 * Collects the interruption scenes into one pack, keyed by versioned strings such as
 * `football.walkover.v1`. Callers can then choose a scene by its key without importing its module,
 * as the walkover test does. A new scene can be found through the pack only once it has an entry
 * here.
 */
import type { ScenePack } from '../../Scene'
import { FootballAbandonedScene } from './FootballAbandonedScene'
import { FootballAwardedResultScene } from './FootballAwardedResultScene'
import { FootballCancelledScene } from './FootballCancelledScene'
import { FootballInterruptedScene } from './FootballInterruptedScene'
import { FootballPostponedScene } from './FootballPostponedScene'
import { FootballResumedScene } from './FootballResumedScene'
import { FootballSuspendedScene } from './FootballSuspendedScene'
import { FootballWalkoverScene } from './FootballWalkoverScene'

export const footballInterruptions: ScenePack = {
  scenes: {
    'football.suspended.v1': FootballSuspendedScene,
    'football.interrupted.v1': FootballInterruptedScene,
    'football.resumed.v1': FootballResumedScene,
    'football.postponed.v1': FootballPostponedScene,
    'football.cancelled.v1': FootballCancelledScene,
    'football.abandoned.v1': FootballAbandonedScene,
    'football.awarded_result.v1': FootballAwardedResultScene,
    'football.walkover.v1': FootballWalkoverScene,
  },
}
