import { appendFileSync, mkdirSync, renameSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { formatIso } from '../core/time/iso'

export const logFileLimitBytes = 524_288

/** The log on disk: the current file and the one before it. */
export class LogFile {
  readonly path: string
  readonly rotatedPath: string
  /** Unknown until the first write. */
  private size: number | undefined

  constructor(
    private readonly folder: string,
    private readonly clock: () => number,
    private readonly limit = logFileLimitBytes,
  ) {
    this.path = join(folder, 'tallyfin.log')
    this.rotatedPath = join(folder, 'tallyfin.1.log')
  }

  /** The line is on disk when this returns, so the last one survives whatever ends the process. */
  write(message: string): void {
    try {
      mkdirSync(this.folder, { recursive: true })
      this.size ??= statSync(this.path, { throwIfNoEntry: false })?.size ?? 0
      const line = `${formatIso(this.clock())} ${message}\n`
      appendFileSync(this.path, line)
      this.size += Buffer.byteLength(line)
      if (this.size <= this.limit) return
      // Where another program has it open, Windows refuses, and the next line tries again.
      renameSync(this.path, this.rotatedPath)
      this.size = 0
    } catch {
      // A failing log never fails what it tells of.
    }
  }
}
