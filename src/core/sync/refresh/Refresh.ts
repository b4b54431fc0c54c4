import { after } from '../../base/instants'
import type { SyncTask } from '../SyncTask'

/** The tick that a refresh is part of, as things stood before the first refresh. */
export interface RefreshRun {
  readonly task: SyncTask
  readonly now: number
  readonly membershipVersion: number
  /** Answers carry paths only for the kinds of artwork that were served when they were read. */
  readonly artworkKinds: readonly string[]
}

/** Something that the service is asked about at its own pace. Its failures are its own affair. */
export interface Refresh {
  runIfDue(run: RefreshRun): Promise<void>
}

/** Seconds. */
const retryDelay = 300

/** The time of a last run that makes a refresh of this period due again once the wait is over. */
export function retryStamp(now: number, period: number, wait = retryDelay): number {
  return after(now, wait - period)
}
