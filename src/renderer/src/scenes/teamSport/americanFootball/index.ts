import type { ScenePack } from '../../Scene'
import { finalOvertimeScene, finalScene } from '../phases/finalScenes'
import { halfTimeScene } from '../phases/halfTimeScene'
import { overtimeStartScene } from '../phases/overtimeStartScene'
import { closingPosts } from './closingPosts'
import { extraPointScene } from './extraPointScene'
import { fieldGoalScene } from './fieldGoalScene'
import { kickoffScene } from './kickoffScene'
import { periodEndScene } from './periodEndScene'
import { safetyScene } from './safetyScene'
import { touchdownScene } from './touchdownScene'
import { turnoverScene } from './turnoverScene'
import { twoPointConversionScene } from './twoPointConversionScene'

export const americanFootball: ScenePack = {
  scenes: {
    'american-football.touchdown.v1': touchdownScene,
    'american-football.extra_point.v1': extraPointScene,
    'american-football.two_point_conversion.v1': twoPointConversionScene,
    'american-football.field_goal.v1': fieldGoalScene,
    'american-football.safety.v1': safetyScene,
    'american-football.turnover.v1': turnoverScene,
    'american-football.kickoff.v1': kickoffScene,
    'american-football.period_end.v1': periodEndScene,
    'american-football.half_time.v1': halfTimeScene('field', { apart: 0.07, endZone: 0.09 }),
    'american-football.overtime_start.v1': overtimeStartScene('field'),
    'american-football.final.v1': finalScene(closingPosts),
    'american-football.final_overtime.v1': finalOvertimeScene(closingPosts),
  },
}
