/*
 * Gathers the nine scenes of a football match's phases into one pack, so a single import brings
 * them all; nothing is drawn here.
 */
import type { ScenePack } from '../../Scene'
import { FootballExtraTimeBreakScene } from './FootballExtraTimeBreakScene'
import { FootballExtraTimeStartScene } from './FootballExtraTimeStartScene'
import { FootballFinalAfterExtraTimeScene } from './FootballFinalAfterExtraTimeScene'
import { FootballFullTimeScene } from './FootballFullTimeScene'
import { FootballHalfTimeScene } from './FootballHalfTimeScene'
import { FootballKickoffScene } from './FootballKickoffScene'
import { FootballSecondHalfScene } from './FootballSecondHalfScene'
import { FootballShootoutFinalScene } from './FootballShootoutFinalScene'
import { FootballShootoutStartScene } from './FootballShootoutStartScene'

/**
 * Each key names the sport, the phase and a version. They are plain strings, so renaming a scene's
 * constant leaves its key alone. The three ways a match can end, in full time, after extra time or
 * by a shoot-out, have separate keys.
 */
export const footballPhases: ScenePack = {
  scenes: {
    'football.kickoff.v1': FootballKickoffScene,
    'football.half_time.v1': FootballHalfTimeScene,
    'football.second_half.v1': FootballSecondHalfScene,
    'football.extra_time_break.v1': FootballExtraTimeBreakScene,
    'football.extra_time_start.v1': FootballExtraTimeStartScene,
    'football.shootout_start.v1': FootballShootoutStartScene,
    'football.full_time.v1': FootballFullTimeScene,
    'football.final_after_extra_time.v1': FootballFinalAfterExtraTimeScene,
    'football.shootout_final.v1': FootballShootoutFinalScene,
  },
}
