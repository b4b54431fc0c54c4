/*
 * Translates between the choice of a display, told apart in memory by `kind`, and its stored form,
 * where the key itself names the kind: `{ display: { id, name } }` becomes `{ kind: 'display', id,
 * name }`.
 */
import { type Codec, codecApi, isObject, required, stringCodec, struct } from '../json/codec'
import { DecodingError } from '../json/DecodingError'

/** The display that the score bar stands on. */
export type IslandDisplayChoice = { kind: 'automatic' } | { kind: 'display'; id: string; name: string }

const displayCodec = struct({ id: required(stringCodec), name: required(stringCodec) })

/** In the file, an object whose one key is the kind. */
const codec: Codec<IslandDisplayChoice> = {
  decode(raw) {
    if (!isObject(raw)) throw new DecodingError('Expected an object for an island display choice')
    const isAutomatic = Object.hasOwn(raw, 'automatic')
    // Equal answers mean that neither key is there or both are, so the kind can't be told.
    if (isAutomatic === Object.hasOwn(raw, 'display')) {
      throw new DecodingError('Unable to decode the island display choice')
    }
    const value = isAutomatic ? raw.automatic : raw.display
    // The automatic choice needs an object too: `{ automatic: {} }` decodes, `{ automatic: true }`
    // throws.
    if (!isObject(value)) {
      throw new DecodingError("Expected an object for the island display choice's value")
    }
    return isAutomatic ? { kind: 'automatic' } : { kind: 'display', ...displayCodec.decode(value) }
  },
  encode: (choice) =>
    choice.kind === 'automatic' ? { automatic: {} } : { display: displayCodec.encode(choice) },
}

export const IslandDisplayChoice = codecApi(codec)
