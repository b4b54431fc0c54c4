import { randomUUID } from 'node:crypto'
import { mkdir, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { ArtworkDiskCache, ArtworkEntry } from '../../../core/desktop/ArtworkDiskCache'
import { ArtworkLoader } from '../../../core/networking/ArtworkLoader'
import { ArtworkSidecar } from './ArtworkSidecar'

interface Indexed {
  readonly sidecar: ArtworkSidecar
  /** Orders the images by their last use: the instant when it was stored, or a tick of this run. */
  usedAt: number
}

type Index = Map<string, Indexed>

/** Later than any instant that an image was stored at. */
const firstTick = 100_000_000_000_000

/** Images in one folder, each beside what is known of it. When there are too many, the least used go first. */
export class FileArtworkDiskCache implements ArtworkDiskCache {
  /** Read from the folder once, at the first use. */
  private index: Promise<Index> | undefined
  private uses = 0
  /** The last change to the folder; the next one waits for it. */
  private change: Promise<void> = Promise.resolve()

  constructor(
    private readonly folder: string,
    private readonly capacity: number = ArtworkLoader.diskCapacity,
    private readonly log: (line: string) => void = () => {},
  ) {}

  async get(url: string): Promise<ArtworkEntry | undefined> {
    const found = await this.find(url)
    if (!found) return undefined
    const { contentType, storedAt, maxAge, etag, file } = found.sidecar
    try {
      const data = await readFile(join(this.folder, file))
      found.usedAt = this.tick()
      return { data, contentType, storedAt, maxAge, ...(etag !== undefined && { etag }) }
    } catch {
      // Another image may have taken its place meanwhile.
      if ((await this.find(url)) === found) await this.drop(ArtworkSidecar.key(url))
      return undefined
    }
  }

  put(url: string, entry: ArtworkEntry): Promise<void> {
    return this.inTurn('Caching artwork failed', () => this.store(url, entry))
  }

  clear(): Promise<void> {
    this.index = Promise.resolve(new Map())
    return this.inTurn('Emptying the artwork cache failed', async () => {
      this.index = Promise.resolve(new Map())
      await rm(this.folder, { recursive: true, force: true })
    })
  }

  /** The image as a file of its own, for other programs. */
  async filePath(url: string): Promise<string | undefined> {
    const found = await this.find(url)
    return found && join(this.folder, found.sidecar.file)
  }

  /** In bytes, of the images alone. */
  async size(): Promise<number> {
    return sizeOf(await this.entries())
  }

  private async store(url: string, { data, contentType, storedAt, maxAge, etag }: ArtworkEntry) {
    const key = ArtworkSidecar.key(url)
    const file = ArtworkSidecar.dataFileName(key, contentType)
    const known = { url, contentType, storedAt, maxAge, size: data.length, file }
    const sidecar = { ...known, ...(etag !== undefined && { etag }) }
    await mkdir(this.folder, { recursive: true })
    const before = (await this.entries()).get(key)
    if (before && before.sidecar.file !== file) await this.drop(key)
    await this.write(file, data)
    await this.write(ArtworkSidecar.fileName(key), JSON.stringify(sidecar))
    const entries = await this.entries()
    entries.set(key, { sidecar, usedAt: this.tick() })
    await this.evict(entries, key)
  }

  /** Whoever reads sees the old file or the new one, never a part. */
  private async write(name: string, data: Uint8Array | string): Promise<void> {
    const path = join(this.folder, name)
    const temporary = `${path}.tmp-${randomUUID().slice(0, 8)}`
    try {
      await writeFile(temporary, data)
      await rename(temporary, path)
    } catch (error) {
      await remove(temporary)
      throw error
    }
  }

  private async evict(entries: Index, kept: string): Promise<void> {
    let size = sizeOf(entries)
    if (size <= this.capacity) return
    const others = [...entries].filter(([key]) => key !== kept).sort(([, a], [, b]) => a.usedAt - b.usedAt)
    for (const [key, { sidecar }] of others) {
      if (size <= this.capacity) return
      size -= sidecar.size
      await this.drop(key)
    }
  }

  private async drop(key: string): Promise<void> {
    const entries = await this.entries()
    const entry = entries.get(key)
    if (!entry) return
    entries.delete(key)
    await remove(join(this.folder, entry.sidecar.file))
    await remove(join(this.folder, ArtworkSidecar.fileName(key)))
  }

  /** Two addresses may share a key. */
  private async find(url: string): Promise<Indexed | undefined> {
    const entry = (await this.entries()).get(ArtworkSidecar.key(url))
    return entry?.sidecar.url === url ? entry : undefined
  }

  private entries(): Promise<Index> {
    this.index ??= readIndex(this.folder)
    return this.index
  }

  private tick(): number {
    this.uses += 1
    return firstTick + this.uses
  }

  private inTurn(failure: string, run: () => Promise<void>): Promise<void> {
    this.change = this.change.then(run).catch((error) => this.log(`${failure}: ${error}`))
    return this.change
  }
}

async function readIndex(folder: string): Promise<Index> {
  const names = await readdir(folder).catch(() => [])
  const files = new Set(names)
  const read = async (name: string): Promise<[string, Indexed] | undefined> => {
    const key = name.slice(0, -'.json'.length)
    const path = join(folder, name)
    let sidecar: ArtworkSidecar | undefined
    try {
      sidecar = ArtworkSidecar.parse(key, await readFile(path, 'utf8'))
    } catch {
      return undefined
    }
    if (sidecar && files.has(sidecar.file)) return [key, { sidecar, usedAt: sidecar.storedAt }]
    await remove(path)
    return undefined
  }
  const entries = await Promise.all(names.filter((name) => name.endsWith('.json')).map(read))
  return new Map(entries.filter((entry) => entry !== undefined))
}

function sizeOf(entries: Index): number {
  let size = 0
  for (const { sidecar } of entries.values()) size += sidecar.size
  return size
}

function remove(path: string): Promise<void> {
  return rm(path, { force: true }).catch(() => {})
}
