import { CancellationError } from '../desktop/timers'
import { JSONCoding } from '../json/JSONCoding'
import { APIError } from '../networking/APIError'
import { fitsPath } from '../networking/requestURL'

/** What the person, or the log, is told of a failure. */
export function describe(error: unknown): string {
  if (APIError.is(error)) return APIError.userMessage(error)
  return error instanceof Error ? error.message : String(error)
}

export function isCancellation(error: unknown): boolean {
  return error instanceof CancellationError
}

/** Whether the same request about this id may succeed later. */
export function isTransientRecoveryError(error: unknown, id: string): boolean {
  if (!fitsPath(id)) return false
  if (!APIError.is(error)) return true
  if (error.kind === 'http') return isPassing(error.status)
  // What isn't even JSON was cut off, or is the login page of a hotel.
  return error.kind !== 'decoding' || error.detail === JSONCoding.notJSON
}

/** The service doesn't know what is followed: it won't be back in five minutes. */
export function isQuietReferenceMiss(error: unknown, id: string): boolean {
  return statusOf(error) === 404 || !fitsPath(id)
}

/** The service takes the moment for none of its own. */
export function isRefusedMoment(error: unknown): boolean {
  const status = statusOf(error)
  return status !== undefined && status >= 400 && !isPassing(status)
}

export function statusOf(error: unknown): number | undefined {
  return APIError.is(error) && error.kind === 'http' ? error.status : undefined
}

function isPassing(status: number): boolean {
  return status >= 500 || status === 408 || status === 429
}
