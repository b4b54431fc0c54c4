/** The one error every decoder raises. Its message names the innermost failure and no path. */
export class DecodingError extends Error {
  override readonly name = 'DecodingError'
}

/** How a refused value reads in a message: `null`, `an array`, `number 2.5`, `string "yes"`. */
export function found(value: unknown): string {
  if (value === null || value === undefined) return 'null'
  if (Array.isArray(value)) return 'an array'
  if (typeof value === 'object') return 'an object'
  return `${typeof value} ${JSON.stringify(value)}`
}
