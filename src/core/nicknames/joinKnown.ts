/** "Football, #7, England": the parts that say something. */
export function joinKnown(...parts: (string | undefined)[]): string {
  return parts.filter((part) => part).join(', ')
}
