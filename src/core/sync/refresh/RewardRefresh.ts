import { Cadence } from '../Cadence'
import { describe } from '../failures'
import type { SyncParts } from '../SyncParts'
import { type Refresh, type RefreshRun, retryStamp } from './Refresh'

/** Reads the viewing-reward campaigns. */
export class RewardRefresh implements Refresh {
  private lastRun?: number
  private followsVersion?: number

  constructor(private readonly parts: SyncParts) {}

  async runIfDue({ task, now, membershipVersion }: RefreshRun): Promise<void> {
    if (!Cadence.needsRewardsRefresh(this.lastRun, this.followsVersion, membershipVersion, now)) return
    const { service, state, log } = this.parts
    const campaigns = await service.read(
      task,
      (client) => client.rewards(),
      (error) => log(`Rewards read skipped: ${describe(error)}`),
    )
    if (campaigns) {
      state.rewards = campaigns
      state.rewardsLoaded = true
    }
    this.lastRun = campaigns ? now : retryStamp(now, Cadence.rewardsRefresh)
    this.followsVersion = membershipVersion
  }
}
