import type { ScenePack } from '../../Scene'
import { leadChangeScene } from './leadChangeScene'
import { scoreUpdateScene } from './scoreUpdateScene'

/** What looks alike in every team sport that has it, over the sport's own playing area. */
export const teamSportShared: ScenePack = {
  scenes: {
    'basketball.lead_change.v1': leadChangeScene('court'),
    'basketball.score_update.v1': scoreUpdateScene('court'),
    'american-football.lead_change.v1': leadChangeScene('field'),
    'american-football.score_update.v1': scoreUpdateScene('field'),
    'ice-hockey.lead_change.v1': leadChangeScene('rink'),
    'ice-hockey.score_update.v1': scoreUpdateScene('rink'),
    'rugby.lead_change.v1': leadChangeScene('rugbyPitch'),
    'rugby.score_update.v1': scoreUpdateScene('rugbyPitch'),
    'handball.lead_change.v1': leadChangeScene('handballCourt'),
  },
}
