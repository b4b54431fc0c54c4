import type { ScenePack } from '../../Scene'
import { overtimeStartScene } from '../phases/overtimeStartScene'
import { faceOffScene } from './faceOffScene'
import { finalOvertimeScene } from './finalOvertimeScene'
import { finalScene } from './finalScene'
import { finalShootoutScene } from './finalShootoutScene'
import { goalScene } from './goalScene'
import { intermissionScene } from './intermissionScene'
import { periodEndScene } from './periodEndScene'
import { shootoutGoalScene } from './shootoutGoalScene'
import { shootoutStartScene } from './shootoutStartScene'

export const iceHockey: ScenePack = {
  scenes: {
    'ice-hockey.goal.v1': goalScene,
    'ice-hockey.shootout_goal.v1': shootoutGoalScene,
    'ice-hockey.face_off.v1': faceOffScene,
    'ice-hockey.period_end.v1': periodEndScene,
    'ice-hockey.intermission.v1': intermissionScene,
    'ice-hockey.overtime_start.v1': overtimeStartScene('rink'),
    'ice-hockey.shootout_start.v1': shootoutStartScene,
    'ice-hockey.final.v1': finalScene,
    'ice-hockey.final_overtime.v1': finalOvertimeScene,
    'ice-hockey.final_shootout.v1': finalShootoutScene,
  },
}
