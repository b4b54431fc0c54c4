/** A page's own trouble goes to its console, never to the log file. */
export function warn(error: unknown, what = ''): void {
  console.warn(`[tallyfin] ${what}${error instanceof Error ? error.message : String(error)}`)
}
