/*
 * Gathers the ice hockey scenes into one pack, keyed by ids made of sport, moment and version. All
 * but one are finished constants from this folder. The overtime start comes from a factory shared
 * between sports, called with 'rink' once when the module loads, so its key holds the same scene
 * object from then on.
 */
import type { ScenePack } from '../../Scene'
import { overtimeStartScene } from '../phases/overtimeStartScene'
import { IceHockeyFaceOffScene } from './IceHockeyFaceOffScene'
import { IceHockeyFinalOvertimeScene } from './IceHockeyFinalOvertimeScene'
import { IceHockeyFinalScene } from './IceHockeyFinalScene'
import { IceHockeyFinalShootoutScene } from './IceHockeyFinalShootoutScene'
import { IceHockeyGoalScene } from './IceHockeyGoalScene'
import { IceHockeyIntermissionScene } from './IceHockeyIntermissionScene'
import { IceHockeyPeriodEndScene } from './IceHockeyPeriodEndScene'
import { IceHockeyShootoutGoalScene } from './IceHockeyShootoutGoalScene'
import { IceHockeyShootoutStartScene } from './IceHockeyShootoutStartScene'

/**
 * In the keys the sport is written with a hyphen and the moment with underscores, as in
 * 'ice-hockey.shootout_goal.v1'.
 */
export const iceHockey: ScenePack = {
  scenes: {
    'ice-hockey.goal.v1': IceHockeyGoalScene,
    'ice-hockey.shootout_goal.v1': IceHockeyShootoutGoalScene,
    'ice-hockey.face_off.v1': IceHockeyFaceOffScene,
    'ice-hockey.period_end.v1': IceHockeyPeriodEndScene,
    'ice-hockey.intermission.v1': IceHockeyIntermissionScene,
    'ice-hockey.overtime_start.v1': overtimeStartScene('rink'),
    'ice-hockey.shootout_start.v1': IceHockeyShootoutStartScene,
    'ice-hockey.final.v1': IceHockeyFinalScene,
    'ice-hockey.final_overtime.v1': IceHockeyFinalOvertimeScene,
    'ice-hockey.final_shootout.v1': IceHockeyFinalShootoutScene,
  },
}
