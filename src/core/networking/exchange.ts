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
