import { randomBytes } from 'node:crypto'
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { basename, join } from 'node:path'
import type { CodecApi } from '../json/codec'
import { LostEntries } from '../json/LostEntries'
import { writeSorted } from '../json/writeSorted'
import { formatIso } from '../time/iso'
import { HeldFileError, isMissing, patiently } from './heldFiles'

interface Options<T> {
  directory: string
  fileName: string
  codec: Pick<CodecApi<T>, 'decode' | 'encode'>
  log?: (line: string) => void
  /** The program runs without what the file holds, should others hold it for long. */
  isDispensable?: boolean
}

/**
 * One JSON document of the data folder. A broken file is kept beside it and never stops the program, but one that
 * others hold is whole: nothing is ever written over it. A save replaces the file in one step, so it holds the old
 * value or the new one, whole.
 */
export class JSONFileStore<T> {
  private readonly path: string
  /** Why the file could not be read, though nothing may be wrong with it. */
  private held: HeldFileError | undefined
  /** When the file at the target was found unreadable, while it could not be moved aside. */
  private strandedAt: number | undefined
  /** What could not be written, as on a full disk. */
  private unsaved: { readonly value: T } | undefined

  constructor(private readonly options: Options<T>) {
    this.path = join(options.directory, options.fileName)
  }

  /** The stored value, or nothing where there is no readable file. `now` names the backup of an unreadable one. */
  load(now: number): T | undefined {
    try {
      const raw: unknown = JSON.parse(patiently(this.path, () => readFileSync(this.path, 'utf8')))
      const { value, lost } = LostEntries.during(() => this.options.codec.decode(raw))
      if (value === undefined) throw new Error('the file does not hold the expected value')
      if (lost.length > 0) this.replace(value, lost, now)
      return value
    } catch (error) {
      if (isMissing(error)) return undefined
      if (error instanceof HeldFileError) {
        this.held = error
        if (!this.options.isDispensable) throw error
        this.log(`${this.options.fileName} stays as it is: ${error.message}`)
        return undefined
      }
      const backup = this.backupURL(now)
      this.log(`${this.options.fileName} unreadable, moving it to ${basename(backup)}: ${error}`)
      try {
        renameSync(this.path, backup)
      } catch {
        this.strandedAt = now
      }
      return undefined
    }
  }

  save(value: T): void {
    if (this.held) throw this.held
    this.unsaved = undefined
    mkdirSync(this.options.directory, { recursive: true })
    const temporary = `${this.path}.tmp-${eightDigits()}`
    try {
      // Flushed, since a power cut could otherwise leave the renamed file empty.
      writeFileSync(temporary, writeSorted(this.options.codec.encode(value)), { flush: true })
      this.keepStranded()
      renameSync(temporary, this.path)
    } catch (error) {
      discard(temporary)
      throw error
    }
  }

  /** Whether the value was written. A failure is logged; the next save writes the whole value again. */
  saveLogged(value: T): boolean {
    // The log knows of it since the start.
    if (this.held) return false
    try {
      this.save(value)
      return true
    } catch (error) {
      this.unsaved = { value }
      this.log(`Saving ${this.options.fileName} failed: ${error}`)
      return false
    }
  }

  /** Whether something waits that could not be written. */
  get isUnsaved(): boolean {
    return this.unsaved !== undefined
  }

  /** Tries once more to write what could not be written, if anything could not. The log knows of it already. */
  saveAgain(): void {
    const { unsaved } = this
    try {
      if (unsaved) this.save(unsaved.value)
    } catch {
      this.unsaved = unsaved
    }
  }

  /** Where an unreadable file goes. An earlier backup is never replaced. */
  backupURL(now: number): string {
    const stamp = formatIso(now).replace(/\.\d+|[-:]/g, '')
    const path = `${this.path}.corrupt-${stamp}`
    return existsSync(path) ? `${path}-${eightDigits()}` : path
  }

  /** Keeps the file that held more than the value, and writes the value, so that no later start keeps it again. */
  private replace(value: T, lost: readonly string[], now: number): void {
    const backup = this.backupURL(now)
    this.log(
      `${this.options.fileName} lost what can't be read, and stays as ${basename(backup)}: ${lost.join('; ')}`,
    )
    try {
      copyWhole(this.path, backup)
    } catch {
      this.strandedAt = now
    }
    this.saveLogged(value)
  }

  /** A file that could be neither read nor moved holds the person's data: no save replaces the only copy. */
  private keepStranded(): void {
    if (this.strandedAt === undefined) return
    if (existsSync(this.path)) {
      const backup = this.backupURL(this.strandedAt)
      try {
        renameSync(this.path, backup)
      } catch {
        copyWhole(this.path, backup)
      }
    }
    this.strandedAt = undefined
  }

  private log(line: string): void {
    this.options.log?.(line)
  }
}

/** Takes away what killed saves left in a folder that nobody else is saving to. */
export function clearKilledSaves(directory: string): void {
  for (const name of namesIn(directory)) {
    if (/\.json\.tmp-[0-9a-f]{8}$/.test(name)) discard(join(directory, name))
  }
}

/** Over a folder that can't be listed the program would start as if it were new, so it says so and ends. */
function namesIn(directory: string): string[] {
  try {
    return patiently(directory, () => (existsSync(directory) ? readdirSync(directory) : []))
  } catch (error) {
    throw error instanceof HeldFileError ? error : new HeldFileError(directory, error)
  }
}

function copyWhole(from: string, to: string): void {
  try {
    copyFileSync(from, to)
  } catch (error) {
    discard(to)
    throw error
  }
}

/** Nobody reads what stays behind, and the failure to tell is the earlier one. */
function discard(path: string): void {
  try {
    rmSync(path, { force: true })
  } catch {
    // It stays.
  }
}

function eightDigits(): string {
  return randomBytes(4).toString('hex')
}
