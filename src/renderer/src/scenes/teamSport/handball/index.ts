/*
 * Maps nine string keys to the handball scenes, so that a scene can be found by the id of a
 * presentation's recipe, as the tests do.
 */
import type { ScenePack } from '../../Scene'
import { HandballExtraTimeStartScene } from './HandballExtraTimeStartScene'
import { HandballFinalAfterExtraTimeScene } from './HandballFinalAfterExtraTimeScene'
import { HandballFullTimeScene } from './HandballFullTimeScene'
import { HandballHalfTimeScene } from './HandballHalfTimeScene'
import { HandballScoringRunScene } from './HandballScoringRunScene'
import { HandballSecondHalfScene } from './HandballSecondHalfScene'
import { HandballShootoutFinalScene } from './HandballShootoutFinalScene'
import { HandballShootoutStartScene } from './HandballShootoutStartScene'
import { HandballThrowOffScene } from './HandballThrowOffScene'

/**
 * A key has to equal the recipe id exactly, version suffix included. Otherwise the lookup gives
 * undefined, and reading `stages` from it throws. The order of the entries makes no difference to
 * a lookup.
 */
export const handball: ScenePack = {
  scenes: {
    'handball.scoring_run.v1': HandballScoringRunScene,
    'handball.throw_off.v1': HandballThrowOffScene,
    'handball.half_time.v1': HandballHalfTimeScene,
    'handball.second_half.v1': HandballSecondHalfScene,
    'handball.extra_time_start.v1': HandballExtraTimeStartScene,
    'handball.shootout_start.v1': HandballShootoutStartScene,
    'handball.full_time.v1': HandballFullTimeScene,
    'handball.final_after_extra_time.v1': HandballFinalAfterExtraTimeScene,
    'handball.shootout_final.v1': HandballShootoutFinalScene,
  },
}
