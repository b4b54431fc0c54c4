import { createHash, randomUUID } from 'node:crypto'
import { mkdir, rename, stat, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { ArtworkImage } from '../../core/networking/ArtworkMemory'
import { sniffImageType } from '../../core/networking/sniffImageType'

interface Options {
  folder: string
  load: (path: string) => Promise<ArtworkImage | undefined>
  /** An image of another type as a PNG, or nothing where it can't be read. */
  convert: (data: Uint8Array) => Uint8Array | undefined
  log: (line: string) => void
}

/** The types that a notification can draw, by their extension. */
const drawable: ReadonlyMap<string, string> = new Map([
  ['image/png', 'png'],
  ['image/jpeg', 'jpg'],
])

/** Lays crests down as files that notifications can draw. A file once there serves for good. */
export function crestFileMaker({ folder, load, convert, log }: Options) {
  const underway = new Map<string, Promise<string | undefined>>()

  /** The alerts of one moment wait for the same file, so that they are shown in their order. */
  return (path: string): Promise<string | undefined> => {
    const file = underway.get(path) ?? make(path).finally(() => underway.delete(path))
    underway.set(path, file)
    return file
  }

  async function make(path: string): Promise<string | undefined> {
    const key = createHash('sha256').update(path).digest('hex').slice(0, 32)
    for (const extension of drawable.values()) {
      const file = join(folder, `${key}.${extension}`)
      if (await holdsSomething(file)) return file
    }
    const image = await load(path)
    if (!image) return undefined
    const extension = drawable.get(typeOf(image))
    const data = extension ? image.data : convert(image.data)
    if (!data?.length) {
      log(`The crest ${path} is ${image.contentType}, which a toast cannot draw; the toast has none`)
      return undefined
    }
    const file = join(folder, `${key}.${extension ?? 'png'}`)
    const temporary = `${file}.${randomUUID()}.tmp`
    await mkdir(folder, { recursive: true })
    await writeFile(temporary, data)
    await rename(temporary, file)
    return file
  }
}

function typeOf({ data, contentType }: ArtworkImage): string {
  return sniffImageType(data) ?? contentType.split(';', 1)[0]!.trim().toLowerCase()
}

async function holdsSomething(file: string): Promise<boolean> {
  try {
    return (await stat(file)).size > 0
  } catch {
    return false
  }
}
