import type { ScenePack } from '../Scene'
import { NeutralUpdateScene } from './NeutralUpdateScene'

/** The sports that have scenes, each with its neutral update. */
export const shared: ScenePack = {
  scenes: {
    'football.update.v1': NeutralUpdateScene,
    'esports.update.v1': NeutralUpdateScene,
    'basketball.update.v1': NeutralUpdateScene,
    'american-football.update.v1': NeutralUpdateScene,
    'ice-hockey.update.v1': NeutralUpdateScene,
    'cricket.update.v1': NeutralUpdateScene,
    'rugby.update.v1': NeutralUpdateScene,
    'handball.update.v1': NeutralUpdateScene,
  },
}
