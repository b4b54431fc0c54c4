import type { DigestScheduler } from '../digest/DigestScheduler'
import type { RewardScheduler } from '../rewards/RewardScheduler'
import type { ChangeNotices } from './changes/ChangeNotices'
import type { KnownMatches } from './KnownMatches'
import type { ServiceReader } from './refresh/ServiceReader'
import type { SyncDeps } from './SyncEngineOptions'

/** What the parts of a tick work with: the engine's options and what it builds from them. */
export interface SyncParts extends SyncDeps {
  readonly service: ServiceReader
  readonly matches: KnownMatches
  readonly changes: ChangeNotices
  readonly rewards: RewardScheduler
  readonly digests: DigestScheduler
}
