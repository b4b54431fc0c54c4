import type { Codec } from './codec'
import { WrittenJSON, writeSorted } from './writeSorted'

/** For records that are saved again and again: the text of each is kept for as long as the record lives. */
export function writtenOnce<T extends object>(codec: Codec<T>): Codec<T> {
  const texts = new WeakMap<T, WrittenJSON>()
  return {
    decode: codec.decode,
    encode(value) {
      const known = texts.get(value)
      if (known) return known
      const written = new WrittenJSON(writeSorted(codec.encode(value)))
      texts.set(value, written)
      return written
    },
  }
}
