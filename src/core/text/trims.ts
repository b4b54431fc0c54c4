/*
 * Most rules trim all white space, line breaks and the byte-order mark included: that is `text.trim()`.
 * Names and labels that the service sends are trimmed of spaces and tabs only.
 */

/** As `trim`, except that the byte-order mark stays and the "next line" character goes. */
export function trimSeparators(text: string): string {
  return text.replace(/^[\p{Z}\t-\r\u0085]+|[\p{Z}\t-\r\u0085]+$/gu, '')
}

/** Without the space separators and tabs at both ends; line breaks stay. */
export function trimSpaces(text: string): string {
  return text.replace(/^[\p{Zs}\t]+|[\p{Zs}\t]+$/gu, '')
}
