/**
 * What crosses between the preload script and the page: plain values are copied, functions are called
 * through, and what has neither form is refused.
 */
export function copyAcross(value: unknown): unknown {
  if (typeof value === 'function') {
    return (...values: unknown[]) => copyAcross(value(...values.map(copyAcross)))
  }
  if (typeof value !== 'object' || value === null) return value
  if (value instanceof Promise) return value.then(copyAcross, (error) => Promise.reject(copyError(error)))
  if (Array.isArray(value)) return value.map(copyAcross)
  const shape = Object.getPrototypeOf(value)
  if (shape !== Object.prototype && shape !== null) return structuredClone(value)
  return Object.fromEntries(Object.entries(value).map(([key, held]) => [key, copyAcross(held)]))
}

function copyError(error: unknown): unknown {
  return error instanceof Error ? new Error(error.message) : copyAcross(error)
}
