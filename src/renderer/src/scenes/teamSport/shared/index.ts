import type { ScenePack } from '../../Scene'
import { TeamSportLeadChangeScene } from './TeamSportLeadChangeScene'
import { TeamSportScoreUpdateScene } from './TeamSportScoreUpdateScene'

/** What looks alike in every team sport that has it, over the sport's own playing area. */
export const teamSportShared: ScenePack = {
  scenes: {
    'basketball.lead_change.v1': TeamSportLeadChangeScene('court'),
    'basketball.score_update.v1': TeamSportScoreUpdateScene('court'),
    'american-football.lead_change.v1': TeamSportLeadChangeScene('field'),
    'american-football.score_update.v1': TeamSportScoreUpdateScene('field'),
    'ice-hockey.lead_change.v1': TeamSportLeadChangeScene('rink'),
    'ice-hockey.score_update.v1': TeamSportScoreUpdateScene('rink'),
    'rugby.lead_change.v1': TeamSportLeadChangeScene('rugbyPitch'),
    'rugby.score_update.v1': TeamSportScoreUpdateScene('rugbyPitch'),
    'handball.lead_change.v1': TeamSportLeadChangeScene('handballCourt'),
  },
}
