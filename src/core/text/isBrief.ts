/**
 * The longest name or title that is taken from a page or a file, in UTF-16 code units. What is followed is stored
 * with its name and read at every start.
 */
export const longestName = 400

/** Whether no text in the record is longer than a name may be. */
export function isBrief(value: unknown): boolean {
  if (typeof value === 'string') return value.length <= longestName
  return typeof value !== 'object' || value === null || Object.values(value).every(isBrief)
}
