/*
 * Posts a person's feedback and reports plain success or failure. send builds the post with
 * request and hands it to the client's transport, which live backs with fetch; another transport
 * can be given to make instead.
 */
import type { Fetch } from '../../desktop/Fetch'
import { joinPath } from '../../networking/requestURL'
import { SECOND } from '../../time/iso'
import { FeedbackRequest } from './FeedbackRequest'

export interface FeedbackPost {
  method: 'POST'
  url: string
  headers: Record<string, string>
  body: string
  /** Seconds for the whole exchange. */
  timeout: number
}

/** Answers the status alone. */
export type FeedbackTransport = (post: FeedbackPost) => Promise<number>

export interface FeedbackClient {
  readonly baseURL: string
  readonly transport: FeedbackTransport
}

export const FeedbackClient = {
  make: (baseURL: string, transport: FeedbackTransport): FeedbackClient => ({ baseURL, transport }),

  live: (baseURL: string, fetchFn: Fetch): FeedbackClient =>
    FeedbackClient.make(baseURL, async ({ url, timeout, ...post }) => {
      // Turns the post's seconds into the milliseconds that AbortSignal expects. When time runs
      // out the fetch rejects, and send answers false.
      const signal = AbortSignal.timeout(timeout * SECOND)
      const { status } = await fetchFn(url, { ...post, cache: 'no-store', signal })
      return status
    }),

  request: ({ baseURL }: FeedbackClient, body: string): FeedbackPost => ({
    method: 'POST',
    url: joinPath(baseURL, 'v1/feedback'),
    headers: { 'Content-Type': 'application/json' },
    body,
    timeout: 20,
  }),

  /** Whether the service took it. */
  async send(client: FeedbackClient, request: FeedbackRequest): Promise<boolean> {
    try {
      // Only 204 counts as taken, so even a 200 gives false. Building the body inside the try
      // means a failure there is caught too.
      return (await client.transport(FeedbackClient.request(client, FeedbackRequest.body(request)))) === 204
    } catch {
      return false
    }
  },
}
