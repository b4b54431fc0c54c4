import type { ScenePack } from '../../Scene'
import { conversionScene } from './conversionScene'
import { convertedTryScene } from './convertedTryScene'
import { extraTimeStartScene } from './extraTimeStartScene'
import { finalAfterExtraTimeScene } from './finalAfterExtraTimeScene'
import { fullTimeScene } from './fullTimeScene'
import { halfTimeScene } from './halfTimeScene'
import { kickoffScene } from './kickoffScene'
import { secondHalfScene } from './secondHalfScene'
import { threePointsScene } from './threePointsScene'
import { tryScene } from './tryScene'

export const rugby: ScenePack = {
  scenes: {
    'rugby.try.v1': tryScene,
    'rugby.converted_try.v1': convertedTryScene,
    'rugby.conversion.v1': conversionScene,
    'rugby.three_points.v1': threePointsScene,
    'rugby.kickoff.v1': kickoffScene,
    'rugby.half_time.v1': halfTimeScene,
    'rugby.second_half.v1': secondHalfScene,
    'rugby.extra_time_start.v1': extraTimeStartScene,
    'rugby.full_time.v1': fullTimeScene,
    'rugby.final_after_extra_time.v1': finalAfterExtraTimeScene,
  },
}
