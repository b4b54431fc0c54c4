/** The parts of a text that there are, an empty one included. */
export function joined(separator: string, ...parts: (string | undefined)[]): string {
  return parts.filter((part) => part !== undefined).join(separator)
}
