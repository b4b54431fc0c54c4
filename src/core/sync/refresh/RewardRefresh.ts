/*
 * Fetches the reward campaigns when the cadence calls for it, judged by the time of the last run
 * and the version of the follows, and keeps the earlier campaigns after a failure.
 */
import { Cadence } from '../Cadence'
import { describe } from '../failures'
import type { SyncParts } from '../SyncParts'
import { type Refresh, retryStamp } from './Refresh'
import type { RefreshRun } from './RefreshRun'

/** Reads the viewing-reward campaigns. */
export class RewardRefresh implements Refresh {
  private lastRun?: number
  private followsVersion?: number

  constructor(private readonly parts: SyncParts) {}

  async runIfDue(run: RefreshRun): Promise<void> {
    const { now, membershipVersion } = run
    if (!Cadence.needsRewardsRefresh(this.lastRun, this.followsVersion, membershipVersion, now)) return
    const { state, log } = this.parts
    const campaigns = await run.read(
      (client) => client.rewards(),
      (error) => log(`Rewards read skipped: ${describe(error)}`),
    )
    if (campaigns) {
      state.rewards = campaigns
      state.rewardsLoaded = true
    }
    this.lastRun = campaigns ? now : retryStamp(now, Cadence.rewardsRefresh)
    // Noted after a failure too. It is the version from the start of the run, so follows changed
    // during the read still differ from it next time.
    this.followsVersion = membershipVersion
  }
}
