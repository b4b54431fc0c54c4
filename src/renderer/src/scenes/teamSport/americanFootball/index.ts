/*
 * Gathers the American football scenes into one pack that links animation ids to what draws them.
 * Eight scenes come finished from this folder, while four are made here by calling the shared
 * functions in phases. Those calls run while this module loads, so what they are given, such as
 * closingPosts, has to be ready by then.
 */
import type { ScenePack } from '../../Scene'
import { finalOvertimeScene, finalScene } from '../phases/finalScenes'
import { halfTimeScene } from '../phases/halfTimeScene'
import { overtimeStartScene } from '../phases/overtimeStartScene'
import { AmericanFootballExtraPointScene } from './AmericanFootballExtraPointScene'
import { AmericanFootballFieldGoalScene } from './AmericanFootballFieldGoalScene'
import { AmericanFootballKickoffScene } from './AmericanFootballKickoffScene'
import { AmericanFootballPeriodEndScene } from './AmericanFootballPeriodEndScene'
import { AmericanFootballSafetyScene } from './AmericanFootballSafetyScene'
import { AmericanFootballTouchdownScene } from './AmericanFootballTouchdownScene'
import { AmericanFootballTurnoverScene } from './AmericanFootballTurnoverScene'
import { AmericanFootballTwoPointConversionScene } from './AmericanFootballTwoPointConversionScene'
import { closingPosts } from './closingPosts'

/**
 * finalScene and finalOvertimeScene get the same closingPosts object, so a change to it reaches
 * both endings. The half-time and overtime start scenes are given the same 'field' frame that
 * closingPosts names.
 */
export const americanFootball: ScenePack = {
  scenes: {
    'american-football.touchdown.v1': AmericanFootballTouchdownScene,
    'american-football.extra_point.v1': AmericanFootballExtraPointScene,
    'american-football.two_point_conversion.v1': AmericanFootballTwoPointConversionScene,
    'american-football.field_goal.v1': AmericanFootballFieldGoalScene,
    'american-football.safety.v1': AmericanFootballSafetyScene,
    'american-football.turnover.v1': AmericanFootballTurnoverScene,
    'american-football.kickoff.v1': AmericanFootballKickoffScene,
    'american-football.period_end.v1': AmericanFootballPeriodEndScene,
    'american-football.half_time.v1': halfTimeScene('field', { apart: 0.07, endZone: 0.09 }),
    'american-football.overtime_start.v1': overtimeStartScene('field'),
    'american-football.final.v1': finalScene(closingPosts),
    'american-football.final_overtime.v1': finalOvertimeScene(closingPosts),
  },
}
