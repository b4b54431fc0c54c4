import type { LogFile } from './LogFile'

let file: LogFile | undefined

/** The process's one log. Callers keep secrets and personal data out of it. */
export function log(message: string): void {
  console.log(`[tallyfin] ${message}`)
  file?.write(message)
}

/** Only the process that runs the program writes the file; one that hands its work on would disturb it. */
export function logTo(logFile: LogFile): void {
  file = logFile
}

/** An error with its stack, for the log. */
export function describeError(error: unknown): string {
  return error instanceof Error && error.stack ? error.stack : String(error)
}

/** An address as the log may show it: never its query or fragment, which can name a person. */
export function loggable(address: string): string {
  return address.split(/[?#]/, 1)[0]!.slice(0, 200)
}
