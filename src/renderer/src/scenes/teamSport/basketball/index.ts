/*
 * Ties each basketball moment's key to the scene that draws it. Seven scenes come ready-made from
 * this folder. The other four are built here by factories from the phases folder, which get the
 * court or the closing rails to fit them to basketball.
 */
import type { ScenePack } from '../../Scene'
import { finalOvertimeScene, finalScene } from '../phases/finalScenes'
import { halfTimeScene } from '../phases/halfTimeScene'
import { overtimeStartScene } from '../phases/overtimeStartScene'
import { BasketballBuzzerBeaterScene } from './BasketballBuzzerBeaterScene'
import { BasketballDunkScene } from './BasketballDunkScene'
import { BasketballFreeThrowScene } from './BasketballFreeThrowScene'
import { BasketballPeriodEndScene } from './BasketballPeriodEndScene'
import { BasketballThreePointerScene } from './BasketballThreePointerScene'
import { BasketballTipOffScene } from './BasketballTipOffScene'
import { BasketballTwoPointerScene } from './BasketballTwoPointerScene'
import { closingRails } from './closingRails'

/**
 * The factories run once, as the module loads, so each key holds one scene object. Both finals
 * share the same rails, so a change to closingRails shows in regular and overtime endings alike.
 */
export const basketball: ScenePack = {
  scenes: {
    'basketball.free_throw.v1': BasketballFreeThrowScene,
    'basketball.two_pointer.v1': BasketballTwoPointerScene,
    'basketball.three_pointer.v1': BasketballThreePointerScene,
    'basketball.dunk.v1': BasketballDunkScene,
    'basketball.buzzer_beater.v1': BasketballBuzzerBeaterScene,
    'basketball.tip_off.v1': BasketballTipOffScene,
    'basketball.period_end.v1': BasketballPeriodEndScene,
    'basketball.half_time.v1': halfTimeScene('court', { apart: 0.075 }),
    'basketball.overtime_start.v1': overtimeStartScene('court'),
    'basketball.final.v1': finalScene(closingRails),
    'basketball.final_overtime.v1': finalOvertimeScene(closingRails),
  },
}
