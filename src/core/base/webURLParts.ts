export interface WebURLParts {
  /** As written in the address, case kept. */
  scheme: string
  host: string
  hasUserOrPassword: boolean
}

const opening = /^([A-Za-z][A-Za-z0-9+.-]*):\/\/[^\s\\/?#]/
// biome-ignore lint/suspicious/noControlCharactersInRegex: control characters are what is refused
const forbidden = /[\s\u0000-\u001f\u007f<>"{}|\\^`]/

/** The parts of a well-formed web address, or nothing. Callers decide which schemes and hosts they accept. */
export function webURLParts(text: string): WebURLParts | undefined {
  const scheme = opening.exec(text)?.[1]
  if (scheme === undefined || forbidden.test(text)) return undefined
  let url: URL
  try {
    url = new URL(text)
  } catch {
    return undefined
  }
  return { scheme, host: url.hostname, hasUserOrPassword: url.username !== '' || url.password !== '' }
}
