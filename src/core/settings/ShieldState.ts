import { FollowKey } from '../follows/FollowKey'
import { type Codec, codecApi, lenientDefault, stringCodec, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { LenientArray } from '../model/lists'
import { dictCodec, setCodec } from '../store/valueCodecs'
import { SECOND } from '../time/iso'

const keyRows = LenientArray.codec(FollowKey.codec)
const keysCodec: Codec<FollowKey[]> = { ...keyRows, decode: (raw) => withoutRepeats(keyRows.decode(raw)) }

const shield = codecApi(
  struct({
    /** In the order in which hiding was turned on, each key once. */
    follows: lenientDefault(keysCodec, () => []),
    /** The matches hidden one by one; every match of `catchUp` is among them. */
    events: lenientDefault(setCodec(stringCodec), () => new Set()),
    /** When the person marked each match watched. */
    watched: lenientDefault(dictCodec(isoCodec), (): Record<string, number> => ({})),
    /** The matches that "Watch this" sent to the catch-up list. */
    catchUp: lenientDefault(setCodec(stringCodec), () => new Set()),
  }),
)

/** What the person hides until they have watched the recording. */
export type ShieldState = TypeOf<typeof shield>

/** 30 days, in seconds: how long a watched match is remembered. */
const historyRetention = 2_592_000

export const ShieldState = {
  ...shield,
  historyRetention,

  make(fields: Partial<ShieldState> = {}): ShieldState {
    return {
      follows: withoutRepeats(fields.follows ?? []),
      events: new Set(fields.events),
      watched: { ...fields.watched },
      catchUp: new Set(fields.catchUp),
    }
  },

  /** Most people hide nothing, and then no match has to be looked at. */
  isEmpty: ({ follows, events, watched }: ShieldState): boolean =>
    follows.length === 0 && events.size === 0 && Object.keys(watched).length === 0,

  hasFollow: (state: ShieldState, key: FollowKey): boolean =>
    state.follows.some((held) => FollowKey.equals(held, key)),

  /** Forgets, in place, every match watched more than 30 days ago. */
  pruneWatched(state: ShieldState, now: number): void {
    const cutoff = now - historyRetention * SECOND
    for (const [id, at] of Object.entries(state.watched)) if (at < cutoff) forget(state, id)
  },

  /** Forgets, in place, every watched match. */
  clearWatched(state: ShieldState): void {
    for (const id of Object.keys(state.watched)) forget(state, id)
  },
}

function forget(state: ShieldState, id: string): void {
  delete state.watched[id]
  state.events.delete(id)
  state.catchUp.delete(id)
}

function withoutRepeats(keys: readonly FollowKey[]): FollowKey[] {
  return [...new Map(keys.map((key) => [FollowKey.string(key), key])).values()]
}
