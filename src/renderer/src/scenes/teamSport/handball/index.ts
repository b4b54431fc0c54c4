import type { ScenePack } from '../../Scene'
import { extraTimeStartScene } from './extraTimeStartScene'
import { finalAfterExtraTimeScene } from './finalAfterExtraTimeScene'
import { fullTimeScene } from './fullTimeScene'
import { halfTimeScene } from './halfTimeScene'
import { scoringRunScene } from './scoringRunScene'
import { secondHalfScene } from './secondHalfScene'
import { shootoutFinalScene } from './shootoutFinalScene'
import { shootoutStartScene } from './shootoutStartScene'
import { throwOffScene } from './throwOffScene'

export const handball: ScenePack = {
  scenes: {
    'handball.scoring_run.v1': scoringRunScene,
    'handball.throw_off.v1': throwOffScene,
    'handball.half_time.v1': halfTimeScene,
    'handball.second_half.v1': secondHalfScene,
    'handball.extra_time_start.v1': extraTimeStartScene,
    'handball.shootout_start.v1': shootoutStartScene,
    'handball.full_time.v1': fullTimeScene,
    'handball.final_after_extra_time.v1': finalAfterExtraTimeScene,
    'handball.shootout_final.v1': shootoutFinalScene,
  },
}
