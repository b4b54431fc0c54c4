import { vi } from 'vitest'

/** Waits until the check holds: on a busy machine a window or a page may take seconds to follow. */
export function eventually<Result>(check: () => Result | Promise<Result>): Promise<Result> {
  return vi.waitFor(check, { timeout: 60_000, interval: 20 })
}
