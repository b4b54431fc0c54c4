/*
 * Reads and writes a shortcut's name together with the moment it runs, refusing blank names and
 * unknown moments when decoding.
 */
import { type Codec, codecApi, enumCodec, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { DecodingError } from '../json/DecodingError'

export const allShortcutMoment = ['reminder', 'kickOff'] as const

export const ShortcutMoment = codecApi(enumCodec(allShortcutMoment))
export type ShortcutMoment = TypeOf<typeof ShortcutMoment>

const nameCodec: Codec<string> = {
  decode(raw) {
    const name = stringCodec.decode(raw)
    // Trimming serves the test only: a name with outer spaces is returned with them.
    if (name.trim() === '') throw new DecodingError('no Shortcut name')
    return name
  },
  encode: (name) => name,
}

const action = codecApi(struct({ name: required(nameCodec), at: required(ShortcutMoment.codec) }))

/** A named automation of the person's, and when a rule runs it. */
export type ShortcutAction = TypeOf<typeof action>

export const ShortcutAction = {
  ...action,
  // Doesn't go through `nameCodec`, so the blank check isn't applied here.
  make: (name: string, at: ShortcutMoment): ShortcutAction => ({ name, at }),
}
