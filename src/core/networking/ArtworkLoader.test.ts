/*
 * Checks how artwork travels between memory, disk and service, with a clock that the tests move by
 * hand. The loader is rebuilt by `restart`, while the disk map, the service and the time live on,
 * so a test can empty memory without losing what was stored. The memory, the cache header and the
 * image sniffing are then tested on their own.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { FakeService, hugeBody } from '../../testing/FakeService'
import type { ArtworkEntry } from '../desktop/ArtworkDiskCache'
import { ArtworkLoader, maxAgeOf } from './ArtworkLoader'
import { ArtworkMemory } from './ArtworkMemory'
import { sniffImageType } from './sniffImageType'

/**
 * One character becomes one byte, so the texts must stay below \x100.
 */
const bytes = (text: string) => Uint8Array.from(text, (character) => character.charCodeAt(0))
const png = bytes('\x89PNG\r\n')
const crest = '/v1/img/team/fb:tm:42'
const url = `https://a.example${crest}`

describe('artwork', () => {
  let now = 0
  let disk: Map<string, ArtworkEntry>
  let service: FakeService
  let loader: ArtworkLoader

  beforeEach(() => {
    now = Date.UTC(2026, 9, 17)
    disk = new Map()
    service = new FakeService()
    restart()
  })

  // A new loader also forgets its refusals and the loads under way.
  function restart() {
    loader = new ArtworkLoader('https://a.example/', service.fetch, {
      now: () => now,
      diskCache: {
        get: async (key) => disk.get(key),
        put: async (key, entry) => void disk.set(key, entry),
        clear: async () => disk.clear(),
      },
    })
  }

  // The type names no image, so the loader has to fall back on the one it sniffs.
  const cached = { 'Cache-Control': 'max-age=60', 'Content-Type': 'application/octet-stream', ETag: '"1"' }

  it('is loaded once for all who ask, then held', async () => {
    service.next({ body: png, headers: cached })
    // The second call comes while the first is loading and shares its promise, hence the very same
    // object and a single request.
    const [first, second] = await Promise.all([loader.image(crest), loader.image(crest)])
    expect(first).toEqual({ data: png, contentType: 'image/png' })
    expect(second).toBe(first)
    expect(loader.cachedArtwork(crest)).toBe(first)
    expect(service.requests).toEqual([{ url, headers: {} }])
  })

  it('comes from the disk while fresh, then asks whether it changed', async () => {
    service.next({ body: png, headers: cached }, { status: 304 }, { status: 503 })
    await loader.image(crest)
    // Each pair is the seconds that pass and the requests made by then. At 59 the copy is fresh,
    // at 60 it isn't; the 304 stamps it anew, so it lasts another 59. The last request meets a
    // 503, and the stale copy is used.
    for (const [seconds, requests] of [
      [59, 1],
      [1, 2],
      [59, 2],
      [1, 3],
    ] as const) {
      now += seconds * 1000
      restart()
      expect((await loader.image(crest))?.data).toEqual(png)
      expect(service.requests).toHaveLength(requests)
    }
    expect(service.requests[1]?.headers).toEqual({ 'If-None-Match': '"1"' })
  })

  it.each([{ status: 404 }, { body: '<html>' }])(
    'refused is not asked for again within the hour: %j',
    async (refusal) => {
      // A copy with no lifetime forces a request, and shows that a refusal doesn't fall back on
      // the disk as an unreachable service does.
      disk.set(url, { data: png, contentType: 'image/png', storedAt: 0, maxAge: 0 })
      service.next(refusal, { body: png })
      expect(await loader.image(crest)).toBeUndefined()
      now += 3_599_999
      // The image is already waiting at the service, so getting nothing proves that it wasn't
      // asked.
      expect(await loader.image(crest)).toBeUndefined()
      now += 1
      expect((await loader.image(crest))?.data).toEqual(png)
    },
  )

  it('of a huge size is read up to 8 MB, once', async () => {
    const { body, read } = hugeBody()
    service.next({ body })
    expect([await loader.image(crest), await loader.image(crest)]).toEqual([undefined, undefined])
    // Within half a megabyte, since reading stops only after a chunk has crossed the limit. A
    // second download would have doubled the figure.
    expect(read() / 2 ** 20).toBeCloseTo(8, 0)
  })

  it('out of reach is asked for again at once', async () => {
    // A failed connection and a 429 say nothing about the path, so neither is recorded as a
    // refusal.
    service.next(new Error('no route'), { status: 429 }, { body: png })
    for (let tries = 0; tries < 2; tries++) expect(await loader.image(crest)).toBeUndefined()
    expect(await loader.image(crest)).toBeDefined()
  })

  it('never leaves the image folder', async () => {
    for (const path of ['/v1/img/../live', '/v1/live', '/v1/img/.'])
      expect(await loader.image(path)).toBeUndefined()
    expect(service.requests).toEqual([])
  })

  it('of football is forgotten when its source changes', async () => {
    // The last segment of the path decides: `fb:tm:42` is football, `es:tm:1` isn't.
    const other = '/v1/img/team/es:tm:1'
    service.next({ body: png }, { body: png })
    await loader.image(crest)
    await loader.image(other)
    loader.forgetFootball()
    expect([loader.cachedArtwork(crest), loader.cachedArtwork(other)?.data]).toEqual([undefined, png])
  })
})

it('memory lets go of what was used longest ago, but never of the newest', () => {
  const memory = new ArtworkMemory(2, 10)
  const remember = (path: string, size: number) =>
    memory.remember({ data: new Uint8Array(size), contentType: '' }, path)
  // Looking is using: each call also renews what it finds, in the order a, b, c.
  const held = () => ['a', 'b', 'c'].filter((path) => memory.image(path))
  remember('a', 1)
  remember('b', 1)
  // This makes b the oldest, so c pushes it out.
  memory.image('a')
  remember('c', 1)
  expect(held()).toEqual(['a', 'c'])
  // 99 bytes exceed the limit of 10 by themselves: all others go, but the newest stays.
  remember('b', 99)
  expect(held()).toEqual(['b'])
  // The new size replaces the 99, so 9 + 1 just fits.
  remember('b', 9)
  remember('c', 1)
  expect(held()).toEqual(['b', 'c'])
})

// Zero and `undefined` differ: at 0 the image goes to disk and is checked on each load from there,
// at `undefined` it isn't written at all.
it.each([
  ['max-age=60, no-cache', 0],
  ['Max-Age=60, No-Store', undefined],
  ['public, max-age=x, max-age=60', 60],
  [null, 0],
])('a header of %j keeps an image for %s seconds', (header, seconds) =>
  expect(maxAgeOf(header)).toBe(seconds),
)

// The marks of WebP and AVIF stand behind the first bytes. An SVG may follow a byte order mark, a
// declaration, comments and a doctype, but must be the root element.
it.each([
  ['\xff\xd8\xff', 'image/jpeg'],
  ['RIFF....WEBP', 'image/webp'],
  ['....ftypavis', 'image/avif'],
  ['BM', 'image/bmp'],
  [
    '\xef\xbb\xbf <?xml version="1.0"?>\n<!-- a --><!-- b -->\n<!DOCTYPE svg PUBLIC "x">\n<SVG>',
    'image/svg+xml',
  ],
  ['<svgx>', undefined],
  ['<html><svg>', undefined],
  ['', undefined],
])('%j is %s', (start, type) => expect(sniffImageType(bytes(start))).toBe(type))
