/*
 * Most rules trim all white space, line breaks and the byte-order mark included: that is `text.trim()`.
 * Names and labels that the service sends are trimmed of spaces and tabs only.
 */

/** Without the space separators and tabs at both ends; line breaks stay. */
export function trimSpaces(text: string): string {
  return text.replace(/^[\p{Zs}\t]+|[\p{Zs}\t]+$/gu, '')
}
