/*
 * Gathers the goal scenes into one pack, keyed by the id of the recipe each one plays.
 */
import type { ScenePack } from '../../Scene'
import { FootballAssistScene } from './FootballAssistScene'
import { FootballCorrectionScene } from './FootballCorrectionScene'
import { FootballGoalDisallowedScene } from './FootballGoalDisallowedScene'
import { FootballGoalScene } from './FootballGoalScene'
import { FootballOwnGoalScene } from './FootballOwnGoalScene'
import { FootballPenaltyMissedScene } from './FootballPenaltyMissedScene'
import { FootballPenaltyScoredScene } from './FootballPenaltyScoredScene'
import { FootballScoreUpdateScene } from './FootballScoreUpdateScene'

/**
 * The goals test looks scenes up here by `look.recipe.id`, so a key must match its recipe's id to
 * the letter, version ending included. A new version of a recipe needs a key of its own, even if
 * it keeps the same scene.
 */
export const footballGoals: ScenePack = {
  scenes: {
    'football.goal.v1': FootballGoalScene,
    'football.assist.v1': FootballAssistScene,
    'football.penalty_scored.v1': FootballPenaltyScoredScene,
    'football.own_goal.v1': FootballOwnGoalScene,
    'football.penalty_missed.v1': FootballPenaltyMissedScene,
    'football.score_update.v1': FootballScoreUpdateScene,
    'football.goal_disallowed.v1': FootballGoalDisallowedScene,
    'football.correction.v1': FootballCorrectionScene,
  },
}
