/** A crash dump, read where its own locations point. The whole may be tens of megabytes. */
export interface DumpSource {
  readonly size: number
  /** Fewer bytes than asked for at the end of the file. */
  read(offset: number, length: number): Buffer
}

export interface DumpInspection {
  /** "browser" is the main process. */
  processType?: string
  isMainProcessCrash: boolean
  reason?: string
}

/** Whether a dump is of a real crash of the main process. A page or a helper recovers from its own. */
export function inspectDump(source: DumpSource): DumpInspection {
  const keys = annotationsOf(source)
  if (!keys) return refused('the dump could not be read: it is not a Crashpad minidump')
  const { isSoft, stoppedBy } = keys
  const processType = keys.values.get('ptype') ?? keys.values.get('process_type')
  if (isSoft) {
    const partly = stoppedBy ? ` (its crash keys were read only in part: ${stoppedBy})` : ''
    return refused(`a DumpWithoutCrashing dump${partly}`, processType)
  }
  if (processType === undefined) {
    const missing = 'process type not found'
    return refused(stoppedBy ? `the dump could not be read: ${missing}, ${stoppedBy}` : missing)
  }
  if (processType !== 'browser') return refused(`a ${processType} process, not the main process`, processType)
  const reason = stoppedBy && `offered although its crash keys were read only in part: ${stoppedBy}`
  return { processType, isMainProcessCrash: true, ...(reason && { reason }) }
}

function refused(reason: string, processType?: string): DumpInspection {
  return { isMainProcessCrash: false, reason, ...(processType !== undefined && { processType }) }
}

interface CrashKeys {
  /** Of the wanted keys only: a dump holds the memory of the process, and nothing else of it is ever read. */
  values: Map<string, string>
  /** The process wrote the dump and carried on. */
  isSoft: boolean
  /** Why the walk ended early. */
  stoppedBy?: string
}

const wantedKeys = new Set(['ptype', 'process_type'])
const softKeys = new Set(['DumpWithoutCrashing-file', 'DumpWithoutCrashing-line'])
const crashpadStreamType = 0x43500001

const maxReadBytes = 65_536
export const maxTotalReadBytes = 4_194_304
const maxStringLength = 1024
const maxEntries = 1000

/** The crash keys of a dump, or nothing where there is no telling that it is one. */
export function annotationsOf(source: DumpSource, budget = maxTotalReadBytes): CrashKeys | undefined {
  const reads = new Reads(source, budget)
  let stream: Buffer | undefined
  try {
    stream = findCrashpadStream(reads)
  } catch {
    return undefined
  }
  if (!stream) return undefined
  const keys: CrashKeys = { values: new Map(), isSoft: false }
  const [size, location] = [stream.readUInt32LE(4), stream.readUInt32LE(8)]
  if (size < 52 || location + size > source.size) {
    return { ...keys, stoppedBy: 'the Crashpad stream is damaged' }
  }
  try {
    readSimpleAnnotations(reads, location, keys)
    readModuleAnnotations(reads, location, keys)
  } catch (error) {
    keys.stoppedBy = (error instanceof Error && error.message) || 'a read failed'
  }
  return keys
}

/** The stream's entry in the directory: its type, its size and its location. */
function findCrashpadStream(reads: Reads): Buffer | undefined {
  const header = reads.bytes(0, 32)
  if (header.toString('latin1', 0, 4) !== 'MDMP') return undefined
  const directory = header.readUInt32LE(12)
  for (let i = 0; i < Math.min(header.readUInt32LE(8), maxEntries); i++) {
    const entry = reads.bytes(directory + i * 12, 12)
    if (entry.readUInt32LE(0) === crashpadStreamType) return entry
  }
  return undefined
}

function readSimpleAnnotations(reads: Reads, stream: number, keys: CrashKeys): void {
  const [size, location] = reads.sizeAndLocation(stream + 36)
  if (size < 4) return
  for (const entry of reads.entries(location, 8)) {
    readEntry(reads, reads.u32(entry), reads.u32(entry + 4), keys)
  }
}

function readModuleAnnotations(reads: Reads, stream: number, keys: CrashKeys): void {
  const [size, location] = reads.sizeAndLocation(stream + 44)
  if (size < 4) return
  for (const link of reads.entries(location, 12)) {
    const [moduleSize, module] = reads.sizeAndLocation(link + 4)
    if (moduleSize < 28) continue
    const [listSize, list] = reads.sizeAndLocation(module + 20)
    if (listSize < 4) continue
    for (const annotation of reads.entries(list, 12)) {
      const isText = reads.u16(annotation + 4) === 1
      if (isText) readEntry(reads, reads.u32(annotation), reads.u32(annotation + 8), keys)
    }
  }
}

/** An entry that can't be read is passed over: a real dump holds keys that are too long to read. */
function readEntry(reads: Reads, name: number, value: number, keys: CrashKeys): void {
  try {
    const key = reads.text(name)
    if (key === undefined) return
    if (softKeys.has(key)) keys.isSoft = true
    if (!wantedKeys.has(key)) return
    const text = reads.text(value)
    if (text !== undefined) keys.values.set(key, text)
  } catch (error) {
    if (error instanceof CapReached) throw error
  }
}

class CapReached extends Error {
  constructor() {
    super('the total read cap was reached')
  }
}

/** Every read of one dump: each within the file and small, and all together bounded. */
class Reads {
  private total = 0

  constructor(
    private readonly source: DumpSource,
    private readonly budget: number,
  ) {}

  bytes(offset: number, length: number): Buffer {
    if (length > maxReadBytes || offset + length > this.source.size)
      throw new Error('a read is out of bounds')
    this.total += length
    if (this.total > this.budget) throw new CapReached()
    const bytes = this.source.read(offset, length)
    if (bytes.length < length) throw new Error('a read came back short')
    return bytes
  }

  u32(offset: number): number {
    return this.bytes(offset, 4).readUInt32LE()
  }

  u16(offset: number): number {
    return this.bytes(offset, 2).readUInt16LE()
  }

  sizeAndLocation(offset: number): [size: number, location: number] {
    return [this.u32(offset), this.u32(offset + 4)]
  }

  /** Nothing for a text that is too long, which is then not read. */
  text(offset: number): string | undefined {
    const length = this.u32(offset)
    return length > maxStringLength ? undefined : this.bytes(offset + 4, length).toString('utf8')
  }

  /** The locations of the entries of a counted list. */
  *entries(list: number, entrySize: number): Generator<number> {
    const count = Math.min(this.u32(list), maxEntries)
    for (let i = 0; i < count; i++) yield list + 4 + i * entrySize
  }
}
