import type { Fetch, FetchAnswer } from '../desktop/Fetch'

/** From sending to the last byte of the answer. */
export const requestTimeoutSeconds = 20

/** Sends one GET and reads its answer, past every cache of the platform's own. */
export async function exchange<T>(
  fetchFn: Fetch,
  url: string,
  headers: Record<string, string>,
  read: (answer: FetchAnswer) => Promise<T>,
): Promise<T> {
  const signal = AbortSignal.timeout(requestTimeoutSeconds * 1000)
  try {
    return await read(await fetchFn(url, { method: 'GET', headers, cache: 'no-store', signal }))
  } catch (failure) {
    // Some platforms report the time limit as though the request had been given up.
    throw signal.aborted ? signal.reason : failure
  }
}

/** The whole body, or nothing where it is larger than the limit: then the rest is never read. */
export async function bodyWithin(limit: number, { body }: FetchAnswer): Promise<Uint8Array | undefined> {
  const parts: Uint8Array[] = []
  let size = 0
  for await (const part of body ?? []) {
    size += part.length
    if (size > limit) return undefined
    parts.push(part)
  }
  const whole = new Uint8Array(size)
  let filled = 0
  for (const part of parts) {
    whole.set(part, filled)
    filled += part.length
  }
  return whole
}
