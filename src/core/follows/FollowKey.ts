import { type Codec, codecApi } from '../json/codec'
import { DecodingError } from '../json/DecodingError'

export const allFollowKind = ['team', 'player', 'competition', 'moment'] as const
export type FollowKind = (typeof allFollowKind)[number]

/** Names a follow everywhere else: settings, the shield and alarms key their entries by it. */
export interface FollowKey {
  kind: FollowKind
  id: string
}

/** Stored as one text, "team:fb:tm:42". The id may hold colons of its own. */
export const followKeyCodec: Codec<FollowKey> = {
  decode(raw) {
    if (typeof raw !== 'string') throw new DecodingError('Expected a string for a follow key')
    const colon = raw.indexOf(':')
    if (colon < 0) throw new DecodingError(`Follow key without a kind: ${raw}`)
    const kind = allFollowKind.find((known) => known === raw.slice(0, colon))
    if (!kind) throw new DecodingError(`Unknown follow kind: ${raw}`)
    return { kind, id: raw.slice(colon + 1) }
  },
  encode: (key) => FollowKey.string(key),
}

export const FollowKey = {
  ...codecApi(followKeyCodec),
  equals: (a: FollowKey, b: FollowKey): boolean => a.kind === b.kind && a.id === b.id,
  string: ({ kind, id }: FollowKey): string => `${kind}:${id}`,
}
