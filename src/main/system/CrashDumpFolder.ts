/*
 * Finds the dump files of crashes, looks into the newest and turns those of the main process into
 * crash reports. `files` lists the platform's folders, sorts what they hold by time, has
 * inspectDump judge each of the newest and names a report after the executable, the time and the
 * file. Failures stay local: a folder, file or dump that cannot be read is logged or left out, and
 * the rest goes on. Nothing is remembered between calls.
 */
import { closeSync, openSync, readdirSync, readSync, statSync } from 'node:fs'
import { join } from 'node:path'
import type { CrashReport, CrashReportFolder } from '../../core/app/CrashReports'
import { type DumpSource, inspectDump } from './minidump'

interface DumpFile {
  path: string
  name: string
  size: number
  /** When it was written, with its fraction of a millisecond. */
  date: number
}

/** Only so many dumps are looked into: the scan runs while the program loads. */
const newestRead = 10

/** The dumps that crashes of the main process left, as crash reports without a text. */
export class CrashDumpFolder implements CrashReportFolder {
  constructor(
    private readonly crashDumps: string,
    private readonly executable: string,
    private readonly log: (message: string) => void,
    private readonly platform: string,
  ) {}

  /**
   * Undefined means that no folder could be read; an empty list means that at least one was, but
   * held nothing to offer.
   */
  files(): CrashReport[] | undefined {
    const notes: string[] = []
    const dumps = crashDumpsFoldersFor(this.crashDumps, this.platform).flatMap((folder) => {
      const listed = dumpsIn(folder)
      if (listed) {
        const { entries, dumps } = listed
        notes.push(`${folder} holds ${entries} entries, ${dumps.length} of them dump files (.dmp)`)
        return dumps
      }
      this.log(`Crash dumps: the folder ${folder} could not be read (it is missing until a first crash)`)
      return []
    })
    if (notes.length === 0) return undefined
    // The limit applies before any dump is opened: of 25 dumps 10 are inspected, and if 3 of those
    // are of the main process, 3 reports come back.
    const newest = dumps.sort((a, b) => b.date - a.date).slice(0, newestRead)
    for (const note of notes) this.log(`Crash dumps: ${note}; the newest ${newest.length} are read`)
    return newest.filter((dump) => this.isMainProcessCrash(dump)).map((dump) => this.reportOf(dump))
  }

  /** A dump holds the memory of the process: nothing of it is handed on. */
  read(): undefined {
    return undefined
  }

  private isMainProcessCrash({ path, name, size }: DumpFile): boolean {
    try {
      const { processType, isMainProcessCrash, reason } = withFileSource(path, size, inspectDump)
      const type = processType === undefined ? 'not read' : JSON.stringify(processType)
      const verdict = isMainProcessCrash ? 'of the main process, offered' : 'not offered'
      const why = reason ? `: ${reason}` : ''
      const line = `Crash dump ${name}: ${size} bytes, process type ${type}, ${verdict}${why}`
      // The type comes out of the dump, and must not pass for a line of the log.
      this.log(line.replace(/\p{Cc}+/gu, ' '))
      return isMainProcessCrash
    } catch (error) {
      this.log(`Crash dump ${name}: ${size} bytes, the dump could not be read: ${error}, not offered`)
      return false
    }
  }

  private reportOf({ name, date }: DumpFile): CrashReport {
    // The cut takes four characters, so it fits ".DMP" too, which dumpsIn also accepts. For the
    // executable "app", "a b.1.dmp" written at 1700000000123.7 becomes
    // "app-1700000000123-a_b_1.crash", while `date` keeps its fraction.
    const stem = name.slice(0, -'.dmp'.length).replace(/[^A-Za-z0-9-]/gu, '_')
    return { name: `${this.executable}-${Math.floor(date)}-${stem}.crash`, date }
  }
}

function crashDumpsFoldersFor(crashDumps: string, platform: string): string[] {
  const names = platform === 'linux' ? ['completed', 'pending'] : ['reports']
  return names.map((name) => join(crashDumps, name))
}

function dumpsIn(folder: string): { entries: number; dumps: DumpFile[] } | undefined {
  try {
    const entries = readdirSync(folder, { withFileTypes: true })
    const names = entries.filter((entry) => entry.isFile() && /\.dmp$/i.test(entry.name))
    // A file that vanishes between the listing and its stat gives undefined and is dropped, though
    // `entries` still counts it.
    return { entries: entries.length, dumps: names.flatMap(({ name }) => dumpFile(folder, name) ?? []) }
  } catch {
    return undefined
  }
}

function dumpFile(folder: string, name: string): DumpFile | undefined {
  const path = join(folder, name)
  try {
    const { size, mtimeMs } = statSync(path)
    return { path, name, size, date: mtimeMs }
  } catch {
    return undefined
  }
}

/**
 * The file is closed as soon as `run` returns or throws, so `run` has to be synchronous and must
 * not keep the source for later.
 */
function withFileSource<T>(path: string, size: number, run: (source: DumpSource) => T): T {
  const file = openSync(path, 'r')
  try {
    return run({ size, read: (offset, length) => readAt(file, offset, length) })
  } finally {
    closeSync(file)
  }
}

function readAt(file: number, offset: number, length: number): Buffer {
  const buffer = Buffer.allocUnsafe(length)
  let done = 0
  // One read may bring fewer bytes than asked for, so reading goes on until the length is reached
  // or the file ends.
  while (done < length) {
    const read = readSync(file, buffer, done, length - done, offset + done)
    if (read === 0) break
    done += read
  }
  // The buffer was not cleared when it was allocated, so only the filled part is handed out: 100
  // bytes asked for 40 before the end give 40.
  return buffer.subarray(0, done)
}
