/** With line feeds for line breaks, and without the control characters of a pasted log. */
export function plain(text: string): string {
  return text.replace(/\r\n?/g, '\n').replace(/[^\P{Cc}\n\t]/gu, '')
}

/** As `trim`, except that the byte-order mark stays and the "next line" character goes. */
export function trimSeparators(text: string): string {
  return text.replace(/^[\p{Z}\t-\r\u0085]+/u, '').replace(/[\p{Z}\t-\r\u0085]+$/u, '')
}
