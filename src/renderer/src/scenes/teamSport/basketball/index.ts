import type { ScenePack } from '../../Scene'
import { finalOvertimeScene, finalScene } from '../phases/finalScenes'
import { halfTimeScene } from '../phases/halfTimeScene'
import { overtimeStartScene } from '../phases/overtimeStartScene'
import { buzzerBeaterScene } from './buzzerBeaterScene'
import { closingRails } from './closingRails'
import { dunkScene } from './dunkScene'
import { freeThrowScene } from './freeThrowScene'
import { periodEndScene } from './periodEndScene'
import { threePointerScene } from './threePointerScene'
import { tipOffScene } from './tipOffScene'
import { twoPointerScene } from './twoPointerScene'

export const basketball: ScenePack = {
  scenes: {
    'basketball.free_throw.v1': freeThrowScene,
    'basketball.two_pointer.v1': twoPointerScene,
    'basketball.three_pointer.v1': threePointerScene,
    'basketball.dunk.v1': dunkScene,
    'basketball.buzzer_beater.v1': buzzerBeaterScene,
    'basketball.tip_off.v1': tipOffScene,
    'basketball.period_end.v1': periodEndScene,
    'basketball.half_time.v1': halfTimeScene('court', { apart: 0.075 }),
    'basketball.overtime_start.v1': overtimeStartScene('court'),
    'basketball.final.v1': finalScene(closingRails),
    'basketball.final_overtime.v1': finalOvertimeScene(closingRails),
  },
}
