/*
 * Runs FileArtworkDiskCache on real temporary folders and looks at both its answers and the files
 * it leaves. A second cache on the same folder stands for the next run of the program, since the
 * index is read from the sidecars at first use. Files are damaged or removed between the two, to
 * see what the new index keeps and what a later read drops.
 */
import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import { expect, it } from 'vitest'
import { temporaryFolder } from '../../../testing/temporaryFolder'
import { FileArtworkDiskCache } from './FileArtworkDiskCache'

const crest = (id: number) => `https://service.example/v1/img/teams/${id}`

/**
 * An empty etag spreads to nothing, so the entry has no such property at all.
 */
function image(size: number, { storedAt = 1000, contentType = 'image/png', etag = '' } = {}) {
  return { data: Buffer.alloc(size, 7), contentType, storedAt, maxAge: 60, ...(etag && { etag }) }
}

it('gives back across runs what it was given, beside what it wrote of it', async () => {
  const folder = join(temporaryFolder(), 'artwork')
  const entry = image(5, { etag: '"a"', contentType: 'IMAGE/SVG+xml; charset=utf-8' })
  await new FileArtworkDiskCache(folder).put(crest(1), entry)
  const cache = new FileArtworkDiskCache(folder)
  expect(await cache.get(crest(1))).toEqual(entry)
  expect(await cache.get(crest(2))).toBeUndefined()

  const file = basename((await cache.filePath(crest(1)))!)
  // The extension comes from the media type in lower case without its parameters, while the
  // sidecar keeps the content type as it was given.
  expect(file).toMatch(/^[0-9a-f]{40}\.svg$/)
  expect(readFileSync(join(folder, file.replace('svg', 'json')), 'utf8')).toBe(
    `{"url":"${crest(1)}","contentType":"IMAGE/SVG+xml; charset=utf-8","storedAt":1000,"maxAge":60,"size":5,"file":"${file}","etag":"\\"a\\""}`,
  )
})

it('keeps one image for an address, whatever its type', async () => {
  const folder = temporaryFolder()
  const cache = new FileArtworkDiskCache(folder)
  const types = ['image/png', 'image/png', 'image/avif', 'image/jpeg']
  // Several at once, as at a start.
  await Promise.all(types.map((contentType, i) => cache.put(crest(1), image(5 + i, { contentType }))))
  // The puts wait for one another, so the last one wins: the jpeg of 5 + 3 = 8 bytes. Each change
  // of extension drops the file before it, the .bin of the unlisted avif type included.
  expect(readdirSync(folder).map((name) => name.split('.')[1])).toEqual(['jpg', 'json'])
  expect([await cache.size(), (await cache.get(crest(1)))?.data.length]).toEqual([8, 8])
})

it('lets the images go that were used least recently', async () => {
  const folder = temporaryFolder()
  const before = new FileArtworkDiskCache(folder)
  // They are stored at 9, 8 and 7, so after a restart the third image counts as the oldest.
  for (const id of [1, 2, 3]) await before.put(crest(id), image(10, { storedAt: 10 - id }))

  const cache = new FileArtworkDiskCache(folder, 30)
  const held = async () => {
    const paths = await Promise.all([1, 2, 3, 4, 5].map((id) => cache.filePath(crest(id))))
    return paths.flatMap((path, i) => (path ? [i + 1] : []))
  }
  // Reading gives the third image a tick later than any storedAt, which leaves the second, at 8,
  // as the least used. A fourth image makes 40 bytes of 30, so that one goes. Asking for filePath
  // doesn't count as a use.
  await cache.get(crest(3))
  await cache.put(crest(4), image(10))
  expect(await held()).toEqual([1, 3, 4])
  // The image just put is never evicted, even when it exceeds the capacity alone: the other three
  // go, and 31 bytes stay in one image and its sidecar.
  await cache.put(crest(5), image(31))
  expect([await held(), await cache.size(), readdirSync(folder).length]).toEqual([[5], 31, 2])
})

it('misses what is broken or gone, and never fails', async () => {
  const folder = temporaryFolder()
  const before = new FileArtworkDiskCache(folder)
  for (const id of [1, 2, 3, 4]) await before.put(crest(id), image(10))
  const files = await Promise.all([1, 2, 3, 4].map(async (id) => (await before.filePath(crest(id)))!))
  const sidecars = files.map((file) => file.replace('.png', '.json'))
  // Three kinds of damage: an image that is gone, a sidecar that isn't JSON, and one that names a
  // file outside the folder.
  rmSync(files[0]!)
  writeFileSync(sidecars[1]!, '{')
  writeFileSync(
    sidecars[2]!,
    readFileSync(sidecars[2]!, 'utf8').replace(basename(files[2]!), '../../secret.png'),
  )

  const lines: string[] = []
  const cache = new FileArtworkDiskCache(folder, undefined, (line) => lines.push(line))
  expect(await cache.size()).toBe(10)
  const left = readdirSync(folder)
  // The sidecars without a usable image are removed as the index is read. The one that can't be
  // parsed is skipped but stays on disk.
  expect(sidecars.map((path) => left.includes(basename(path)))).toEqual([false, true, false, true])
  // The index still lists this image, so get() finds it missing only when reading, and then drops
  // the entry and its size.
  rmSync(files[3]!)
  expect(await cache.get(crest(4))).toBeUndefined()
  expect(await cache.size()).toBe(0)

  await cache.clear()
  expect(() => readdirSync(folder)).toThrow('ENOENT')
  writeFileSync(folder, 'a file in its place')
  // With a file where the folder should be, mkdir fails. The failure is logged and put() still
  // resolves, so the queue goes on and the last put works once the file is gone.
  await cache.put(crest(1), image(10))
  expect(lines[0]).toMatch(/^Caching artwork failed: Error: EEXIST/)
  rmSync(folder)
  await cache.put(crest(1), image(10))
  expect(await cache.get(crest(1))).toBeDefined()
})
