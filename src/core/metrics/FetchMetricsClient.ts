/*
 * Posts a batch as JSON and turns the answer into one of three outcomes, by which the recorder
 * drops the events or keeps them for a later try.
 */
import type { Fetch } from '../desktop/Fetch'
import { writeSorted } from '../json/writeSorted'
import { requestTimeoutSeconds } from '../networking/exchange'
import { joinPath } from '../networking/requestURL'
import { SECOND } from '../time/iso'
import type { MetricsClient, SendOutcome } from './MetricsRecorder'
import { MetricsBatch } from './MetricsState'

/** Posts usage events to the service. */
export class FetchMetricsClient implements MetricsClient {
  constructor(
    private readonly baseURL: string,
    private readonly fetchFn: Fetch,
  ) {}

  async send(batch: MetricsBatch): Promise<SendOutcome> {
    try {
      const { status } = await this.fetchFn(joinPath(this.baseURL, 'v1/metrics'), {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: writeSorted(MetricsBatch.encode(batch)),
        cache: 'no-store',
        signal: AbortSignal.timeout(requestTimeoutSeconds * SECOND),
      })
      if (status >= 200 && status <= 299) return 'accepted'
      // Only 400 condemns the batch itself. Other failures, such as 404 or 500, leave it in the
      // queue.
      return status === 400 ? 'rejected' : 'retryLater'
    } catch {
      // A timeout lands here as well as a lost connection, which keeps the client's promise never
      // to reject.
      return 'retryLater'
    }
  }
}
