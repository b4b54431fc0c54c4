/*
 * Gathers the rugby scenes into one pack, keyed by recipe id. It holds no logic of its own:
 * whoever plays a moment looks its scene up by that id.
 */
import type { ScenePack } from '../../Scene'
import { RugbyConversionScene } from './RugbyConversionScene'
import { RugbyConvertedTryScene } from './RugbyConvertedTryScene'
import { RugbyExtraTimeStartScene } from './RugbyExtraTimeStartScene'
import { RugbyFinalAfterExtraTimeScene } from './RugbyFinalAfterExtraTimeScene'
import { RugbyFullTimeScene } from './RugbyFullTimeScene'
import { RugbyHalfTimeScene } from './RugbyHalfTimeScene'
import { RugbyKickoffScene } from './RugbyKickoffScene'
import { RugbySecondHalfScene } from './RugbySecondHalfScene'
import { RugbyThreePointsScene } from './RugbyThreePointsScene'
import { RugbyTryScene } from './RugbyTryScene'

/**
 * A key has to match the recipe id to the letter, version included, or the lookup yields
 * undefined. Rugby's lead change and score update are keyed in the shared team sport pack instead.
 */
export const rugby: ScenePack = {
  scenes: {
    'rugby.try.v1': RugbyTryScene,
    'rugby.converted_try.v1': RugbyConvertedTryScene,
    'rugby.conversion.v1': RugbyConversionScene,
    'rugby.three_points.v1': RugbyThreePointsScene,
    'rugby.kickoff.v1': RugbyKickoffScene,
    'rugby.half_time.v1': RugbyHalfTimeScene,
    'rugby.second_half.v1': RugbySecondHalfScene,
    'rugby.extra_time_start.v1': RugbyExtraTimeStartScene,
    'rugby.full_time.v1': RugbyFullTimeScene,
    'rugby.final_after_extra_time.v1': RugbyFinalAfterExtraTimeScene,
  },
}
