import { webURLParts } from '../../base/webURLParts'

/** The web page of a match, which the service draws for whoever it is shared with. */
export const ShareLinks = {
  /** `shareId` is new for every share: the service counts each one's views by it. */
  matchURL: (base: string, matchId: string, shareId: string): string =>
    `${base.replace(/\/+$/, '')}/m/${encoded(matchId, '$&+,;=:@')}?s=${encoded(shareId, '$,/:;?@')}`,

  isShareable(base: string): boolean {
    const parts = webURLParts(base)
    return parts !== undefined && /^https?$/i.test(parts.scheme) && parts.host !== ''
  },
}

/** Percent-encoded but for the characters that its place in an address allows. */
function encoded(text: string, allowed: string): string {
  try {
    return encodeURIComponent(text).replace(/%[2-4][0-9A-F]/g, (code) => {
      const character = decodeURIComponent(code)
      return allowed.includes(character) ? character : code
    })
  } catch {
    // A text with half a character in it has no encoding.
    return text
  }
}
