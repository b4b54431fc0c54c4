import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

type Mark = 'trying' | 'ok' | 'failed'

/**
 * How far this version came with its first native call. A wrong one ends the process, which nothing can catch, and
 * leaves "trying" behind.
 */
export class ProbeCrashGuard {
  static readonly fileName = 'full-screen-probe.txt'

  constructor(
    private readonly folder: string,
    private readonly version: string,
  ) {}

  get diedEarlier(): boolean {
    return this.read()?.trim() === `trying ${this.version}`
  }

  write(mark: Mark): void {
    mkdirSync(this.folder, { recursive: true })
    writeFileSync(this.path, `${mark} ${this.version}\n`)
  }

  private read(): string | undefined {
    try {
      return readFileSync(this.path, 'utf8')
    } catch {
      return undefined
    }
  }

  private get path(): string {
    return join(this.folder, ProbeCrashGuard.fileName)
  }
}
