/*
 * A plain table from six versioned football keys to the scenes that play them. A second yellow
 * card has a key and scene of its own, apart from the plain yellow and the red, and unlike the
 * esports packs this one carries no emblem.
 */
import type { ScenePack } from '../../Scene'
import { FootballPenaltyAwardedScene } from './FootballPenaltyAwardedScene'
import { FootballRedCardScene } from './FootballRedCardScene'
import { FootballSecondYellowScene } from './FootballSecondYellowScene'
import { FootballSubstitutionScene } from './FootballSubstitutionScene'
import { FootballVarDecisionScene } from './FootballVarDecisionScene'
import { FootballYellowCardScene } from './FootballYellowCardScene'

export const footballCards: ScenePack = {
  scenes: {
    'football.yellow_card.v1': FootballYellowCardScene,
    'football.red_card.v1': FootballRedCardScene,
    'football.second_yellow.v1': FootballSecondYellowScene,
    'football.substitution.v1': FootballSubstitutionScene,
    'football.var_decision.v1': FootballVarDecisionScene,
    'football.penalty_awarded.v1': FootballPenaltyAwardedScene,
  },
}
