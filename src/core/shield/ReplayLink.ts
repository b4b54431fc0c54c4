import type { Replay } from '../model/Replay'
import { SECOND } from '../time/iso'
import { CatchUp } from './CatchUp'

/** A recording's link, held in memory for a while after it was read. */
export interface ReplayLink {
  replay: Replay
  fetchedAt: number
}

export const ReplayLink = {
  isHeld: ({ fetchedAt }: Pick<ReplayLink, 'fetchedAt'>, now: number): boolean =>
    now - fetchedAt < CatchUp.replayLifetime * SECOND,
}
