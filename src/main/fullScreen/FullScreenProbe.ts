/*
 * Asks the system which area a full-screen window fills, through native calls that may throw or
 * even end the process. A factory picks the reader for the platform, or gives a probe that is off
 * from the start. The guarded probe opens its reader at the first question and marks on disk how
 * far it came. A thrown error becomes a reason for being off, which holds for the rest of the run
 * and goes into the status line.
 */
import { type ForeignFunctions, loadForeignFunctions } from '../system/foreignFunctions'
import type { Rectangle } from '../windows/rectangles'
import { openLinuxReader } from './linuxReader'
import { ProbeCrashGuard } from './ProbeCrashGuard'
import { openWindowsReader } from './windowsReader'

export type ProbeStatus = { state: 'ready' } | { state: 'off'; reason: string }

/** Tells which part of the screen another application fills, in the system's own pixels. It never fails. */
export interface FullScreenProbe {
  readonly status: ProbeStatus
  fullScreenWindow(): Rectangle | undefined
}

/** Reads it from the system, and may fail. */
export interface FullScreenReader {
  read(): Rectangle | undefined
}

interface Options {
  platform: string
  dataFolder: string
  /** The program's. */
  version: string
  log: (line: string) => void
}

const readers: Readonly<Record<string, (native: ForeignFunctions) => FullScreenReader>> = {
  win32: openWindowsReader,
  linux: openLinuxReader,
}

export function createFullScreenProbe({ platform, dataFolder, version, log }: Options): FullScreenProbe {
  const open = readers[platform]
  if (!open) {
    const status = { state: 'off', reason: `there is no probe for ${platform}` } as const
    return { status, fullScreenWindow: () => undefined }
  }
  return new GuardedProbe({
    marker: new ProbeCrashGuard(dataFolder, version),
    // The libraries load inside this callback and not here, so a failed load is caught by the
    // probe and falls under its "trying" mark.
    open: () => open(loadForeignFunctions()),
    log,
  })
}

export function statusLine(status: ProbeStatus): string {
  return `full-screen probe: ${status.state === 'ready' ? 'ready' : `off (${status.reason})`}`
}

interface Guard {
  marker: ProbeCrashGuard
  /** Loads the native libraries. */
  open: () => FullScreenReader
  log: (line: string) => void
}

/** A failure turns it off for the rest of the run, and a run that died inside a native call for all runs to come. */
export class GuardedProbe implements FullScreenProbe {
  /**
   * Set by the first question and cleared by a failure.
   */
  private reader: FullScreenReader | undefined
  private hasAnswered = false
  /**
   * Undefined means ready. Once set it is never cleared, so the probe can't come back within a
   * run.
   */
  private offReason: string | undefined

  constructor(private readonly guard: Guard) {
    // This has to be read before the first question, which overwrites the mark of the earlier run.
    if (guard.marker.diedEarlier) this.offReason = 'an earlier run of this version ended inside the probe'
  }

  /**
   * Also "ready" before the first question, when nothing has been opened yet.
   */
  get status(): ProbeStatus {
    return this.offReason === undefined ? { state: 'ready' } : { state: 'off', reason: this.offReason }
  }

  fullScreenWindow(): Rectangle | undefined {
    if (this.offReason !== undefined) return undefined
    try {
      this.reader ??= this.open()
      const window = this.reader.read()
      // Written after the read and not after the opening alone, since the first read is native too
      // and could end the process.
      if (!this.hasAnswered) this.guard.marker.write('ok')
      this.hasAnswered = true
      return window
    } catch (error) {
      this.turnOff(error)
      return undefined
    }
  }

  private open(): FullScreenReader {
    // The mark goes first: if the process dies in the opening, "trying" stays on disk. If the mark
    // can't be written, the error skips the opening.
    this.guard.marker.write('trying')
    return this.guard.open()
  }

  private turnOff(error: unknown): void {
    const { marker, log } = this.guard
    try {
      // Replaces "trying", so that an error which was caught doesn't keep the next run from
      // trying.
      marker.write('failed')
    } catch {
      // The next start tries again.
    }
    // The reader is still unset if the opening failed, so this must be decided before it is
    // cleared below.
    const what = this.reader ? 'a native call failed' : 'it could not start'
    this.offReason = `${what}: ${firstLine(error)}`
    this.reader = undefined
    // A failure before the first answer isn't logged here; it shows in the status alone.
    if (this.hasAnswered) log(statusLine(this.status))
  }
}

function firstLine(error: unknown): string {
  const message = error instanceof Error ? error.message : String(error)
  // "the X connection failed\n  at 1" gives "the X connection failed". An empty message leaves an
  // empty first line, and so the fallback.
  return message.trim().split('\n')[0]!.trim() || 'an error with no message'
}
