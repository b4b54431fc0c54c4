/** A well-formed address in its parts, or nothing. */
export function parseAddress(text: string): URL | undefined {
  return URL.canParse(text) ? new URL(text) : undefined
}
