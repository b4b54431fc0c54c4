import type { ArtworkDiskCache, ArtworkEntry } from '../desktop/ArtworkDiskCache'
import type { Fetch } from '../desktop/Fetch'
import { EntityID } from '../model/EntityID'
import { type ArtworkImage, ArtworkMemory } from './ArtworkMemory'
import { bodyWithin, exchange } from './exchange'
import { NegativeCache } from './NegativeCache'
import { joinPath } from './requestURL'
import { sniffImageType } from './sniffImageType'

/** What became of a load: the service refused the path, or there is no usable answer now. */
type Outcome = { kind: 'image'; image: ArtworkImage } | { kind: 'rejected' } | { kind: 'unreachable' }

interface Options {
  now: () => number
  diskCache?: ArtworkDiskCache
  /** How many images memory holds. */
  memoryLimit?: number
}

const mebibyte = 1024 * 1024

/** Loads the crests, logos and photos that the main process draws itself. It never fails: there is an image or none. */
export class ArtworkLoader {
  static readonly memoryLimit = 300
  static readonly memoryBytes = 48 * mebibyte
  /** No crest, logo or photo is that large. */
  static readonly imageBytes = 8 * mebibyte
  /** The bytes that the disk cache may hold. */
  static readonly diskCapacity = 50 * mebibyte

  private readonly memory: ArtworkMemory
  private readonly refused = new NegativeCache()
  /** Whoever asks for a path while it is being loaded waits for the same answer. */
  private readonly loads = new Map<string, Promise<ArtworkImage | undefined>>()

  constructor(
    private readonly baseURL: string,
    private readonly fetchFn: Fetch,
    private readonly options: Options,
  ) {
    this.memory = new ArtworkMemory(
      options.memoryLimit ?? ArtworkLoader.memoryLimit,
      ArtworkLoader.memoryBytes,
    )
  }

  /** The address of an artwork path, or nothing for any other path. */
  static request(baseURL: string, path: string): string | undefined {
    const climbs = path.split('/').some((segment) => segment === '.' || segment === '..')
    return path.startsWith('/v1/img/') && !climbs ? joinPath(baseURL, path) : undefined
  }

  static isFootball(path: string): boolean {
    return EntityID.isFootball(path.split('/').findLast((segment) => segment !== '') ?? '')
  }

  async image(path: string): Promise<ArtworkImage | undefined> {
    const held = this.memory.image(path)
    if (held) return held
    if (this.refused.contains(path, this.options.now())) return undefined
    const underWay = this.loads.get(path)
    if (underWay) return underWay
    const url = ArtworkLoader.request(this.baseURL, path)
    if (url === undefined) return undefined
    const load = this.load(url)
      .then((outcome) => this.remember(outcome, path))
      .finally(() => this.loads.delete(path))
    this.loads.set(path, load)
    return load
  }

  /** What memory holds, without loading anything. */
  cachedArtwork(path: string): ArtworkImage | undefined {
    return this.memory.image(path)
  }

  /** After a change of the football source the same paths show other clubs. */
  forgetFootball(): void {
    this.memory.removeAll(ArtworkLoader.isFootball)
    this.refused.removeAll(ArtworkLoader.isFootball)
  }

  private remember(outcome: Outcome, path: string): ArtworkImage | undefined {
    if (outcome.kind === 'image') {
      this.memory.remember(outcome.image, path)
      return outcome.image
    }
    if (outcome.kind === 'rejected') {
      this.refused.prune(this.options.now())
      this.refused.record(path, this.options.now())
    }
    return undefined
  }

  private async load(url: string): Promise<Outcome> {
    const entry = await this.options.diskCache?.get(url).catch(() => undefined)
    if (entry && (this.options.now() - entry.storedAt) / 1000 < entry.maxAge) return imageOf(entry)
    const outcome = await this.loadFromNetwork(url, entry)
    // A stale copy beats none.
    return outcome.kind === 'unreachable' && entry ? imageOf(entry) : outcome
  }

  private async loadFromNetwork(url: string, entry: ArtworkEntry | undefined): Promise<Outcome> {
    const headers: Record<string, string> = entry?.etag ? { 'If-None-Match': entry.etag } : {}
    const answer = await exchange(this.fetchFn, url, headers, async (response) => ({
      status: response.status,
      headers: response.headers,
      data: response.status === 200 ? await bodyWithin(ArtworkLoader.imageBytes, response) : undefined,
    })).catch(() => undefined)
    if (!answer) return { kind: 'unreachable' }

    const { status, data } = answer
    if (status === 200) {
      const sniffed = data && sniffImageType(data)
      if (!data || !sniffed) return { kind: 'rejected' }
      const named = answer.headers.get('Content-Type') ?? ''
      const image = { data, contentType: /^image\//i.test(named) ? named : sniffed }
      const etag = answer.headers.get('ETag')
      const maxAge = maxAgeOf(answer.headers.get('Cache-Control'))
      if (maxAge !== undefined) this.keep(url, { ...image, ...(etag && { etag }), maxAge })
      return { kind: 'image', image }
    }
    if (status === 304 && entry) {
      this.keep(url, entry)
      return imageOf(entry)
    }
    const isRefusal = status >= 400 && status <= 499 && status !== 429
    return { kind: isRefusal ? 'rejected' : 'unreachable' }
  }

  /** Nobody waits for the disk, and an image that can't be kept is loaded again one day. */
  private keep(url: string, entry: Omit<ArtworkEntry, 'storedAt'>): void {
    this.options.diskCache?.put(url, { ...entry, storedAt: this.options.now() }).catch(() => {})
  }
}

/** The seconds a "Cache-Control" header allows, or nothing where the image must not be kept. */
export function maxAgeOf(cacheControl: string | null | undefined): number | undefined {
  const header = cacheControl?.toLowerCase() ?? ''
  if (header.includes('no-store')) return undefined
  if (header.includes('no-cache')) return 0
  return Number(/max-age=(\d+)/.exec(header)?.[1] ?? 0)
}

function imageOf({ data, contentType }: ArtworkEntry): Outcome {
  return { kind: 'image', image: { data, contentType } }
}
