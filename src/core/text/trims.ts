/*
 * Most rules trim all white space, line breaks and the byte-order mark included: that is `text.trim()`.
 * Names and labels that the service sends are trimmed of spaces and tabs only.
 */

/** As `trim`, except that the byte-order mark stays and the "next line" character goes. */
export function trimSeparators(text: string): string {
  return trimmed(text, /[\p{Z}\t-\r\u0085]/u)
}

/** Without the space separators and tabs at both ends; line breaks stay. */
export function trimSpaces(text: string): string {
  return trimmed(text, /[\p{Zs}\t]/u)
}

/** From both ends inwards: a pattern for the end would try every blank inside the text. */
function trimmed(text: string, blank: RegExp): string {
  let start = 0
  let end = text.length
  while (start < end && blank.test(text[start]!)) start += 1
  while (end > start && blank.test(text[end - 1]!)) end -= 1
  return text.slice(start, end)
}
