/*
 * Collects the line-up scenes and the one before the start into a pack keyed by versioned strings.
 * The line-up tests look a scene up here by the recipe id of a presentation.
 */
import type { ScenePack } from '../../Scene'
import { FootballLineupAbsentScene } from './FootballLineupAbsentScene'
import { FootballLineupBenchScene } from './FootballLineupBenchScene'
import { FootballLineupStartingScene } from './FootballLineupStartingScene'
import { FootballStartingSoonScene } from './FootballStartingSoonScene'

export const footballLineups: ScenePack = {
  scenes: {
    'football.starting_soon.v1': FootballStartingSoonScene,
    'football.player_lineup_starting.v1': FootballLineupStartingScene,
    'football.player_lineup_bench.v1': FootballLineupBenchScene,
    'football.player_lineup_absent.v1': FootballLineupAbsentScene,
  },
}
