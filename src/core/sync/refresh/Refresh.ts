import { adding } from '../../base/instants'
import type { RefreshRun } from './RefreshRun'

/** Something that the service is asked about at its own pace. Its failures are its own affair. */
export interface Refresh {
  runIfDue(run: RefreshRun): Promise<void>
}

/** Seconds after which what failed is read again. */
export const retryDelay = 300

/** The time of a last run that makes a refresh of this period due again once the wait is over. */
export function retryStamp(now: number, period: number, wait = retryDelay): number {
  return adding(now, wait - period)
}
