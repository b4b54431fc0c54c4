import { createHash } from 'node:crypto'
import {
  codecApi,
  doubleCodec,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../../../core/json/codec'

const api = codecApi(
  struct({
    url: required(stringCodec),
    contentType: required(stringCodec),
    storedAt: required(doubleCodec),
    maxAge: required(doubleCodec),
    size: required(doubleCodec),
    file: required(stringCodec),
    etag: optional(stringCodec),
  }),
)

/** What is known of an image on disk, kept in a small file beside it. */
export type ArtworkSidecar = TypeOf<typeof api>

export const ArtworkSidecar = {
  /** What the files of a web address are named by. */
  key: (url: string): string => createHash('sha256').update(url).digest('hex').slice(0, 40),

  fileName: (key: string): string => `${key}.json`,

  /** The image's own type is its extension, so other programs can open it. */
  dataFileName(key: string, contentType: string): string {
    const mediaType = contentType.split(';', 1)[0]!.trim().toLowerCase()
    return `${key}.${extensions.get(mediaType) ?? 'bin'}`
  },

  /** The sidecar under this key; nothing when it says anything that it may not. */
  parse(key: string, text: string): ArtworkSidecar | undefined {
    const sidecar = api.decode(JSON.parse(text))
    const isIts = sidecar && /^[0-9a-f]{40}\.[a-z]{2,4}$/.test(sidecar.file) && sidecar.file.startsWith(key)
    return isIts ? sidecar : undefined
  },
}

const extensions: ReadonlyMap<string, string> = new Map([
  ['image/png', 'png'],
  ['image/jpeg', 'jpg'],
  ['image/gif', 'gif'],
  ['image/webp', 'webp'],
  ['image/svg+xml', 'svg'],
])
