/** The platform's client for web requests: the little of `fetch` that the system relies on. */
export type Fetch = (
  url: string,
  options: {
    method: 'GET' | 'POST'
    headers: Record<string, string>
    body?: string
    cache: 'no-store'
    signal: AbortSignal
  },
) => Promise<FetchAnswer>

export interface FetchAnswer {
  readonly status: number
  readonly headers: { get(name: string): string | null }
  /** Unpacked, as it arrives. */
  readonly body: AsyncIterable<Uint8Array> | null
}
