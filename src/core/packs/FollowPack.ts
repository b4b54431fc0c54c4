import { canonical } from '../base/values'
import type { FollowsState } from '../follows/FollowsState'
import {
  arrayCodec,
  type Codec,
  codecApi,
  intCodec,
  isObject,
  lenientDefault,
  required,
  struct,
} from '../json/codec'
import { DecodingError } from '../json/DecodingError'
import { isoCodec } from '../json/isoCodec'
import { JSONCoding } from '../json/JSONCoding'
import { EntityID } from '../model/EntityID'
import { ReminderRule } from '../model/ReminderRule'
import { Generation } from '../networking/Generation'
import { isBrief } from '../text/isBrief'
import { PackEntry, PackKind } from './PackEntry'
import { isLinkId, maxLinkIds, queryValue, readPackLink, writePackLink } from './PackLink'

const record = struct({
  version: required(intCodec),
  exportedAt: required(isoCodec),
  generation: lenientDefault(Generation.codec, () => ({})),
  follows: required(arrayCodec(PackEntry.codec)),
})

/** The content of a follows file. */
export type FollowPack = ReturnType<typeof record.decode>

const currentVersion = 1
const maxFollows = 500
const maxIdLength = 40

const codec: Codec<FollowPack> = { decode: (raw) => readPack(raw).pack, encode: record.encode }

/** A list of follows that travels between people and installations, as a file or as a link. */
export const FollowPack = {
  ...codecApi(codec),
  maxLinkIds,

  /** The pack of a file's text, or nothing where it is no follows file. `skipped` counts the follows left out. */
  decode(text: string): { pack: FollowPack; skipped: number } | undefined {
    try {
      return readPack(JSONCoding.parse(text))
    } catch (error) {
      if (error instanceof DecodingError) return undefined
      throw error
    }
  },

  make: (follows: FollowsState, now: number): FollowPack => ({
    version: currentVersion,
    exportedAt: now,
    generation: { football: follows.footballGeneration },
    follows: [
      ...follows.teams.map((team) => entryOf('team', team)),
      ...follows.competitions.map((competition) => entryOf('competition', competition)),
      ...follows.players.map((player) => entryOf('player', player)),
    ],
  }),

  /** The rule without its Shortcut: what runs on a computer is its owner's choice, never a file's. */
  travelling(rule: ReminderRule | undefined): ReminderRule | undefined {
    if (!rule) return undefined
    const { leads, enabled, sound } = ReminderRule.normalised(rule)
    return ReminderRule.make(leads, enabled, sound)
  },

  /** The text of the file. */
  encoded: (pack: FollowPack): string => JSON.stringify(canonical(codec.encode(pack)), null, 2),

  footballGeneration: ({ generation }: FollowPack): number => Math.max(1, generation.football ?? 1),

  linkURL: (pack: FollowPack, baseURL: string): string | undefined =>
    writePackLink(pack.follows, FollowPack.footballGeneration(pack), baseURL),

  link: readPackLink,
  isLinkId,
  queryValue,
}

export function readPack(raw: unknown): { pack: FollowPack; skipped: number } {
  if (!isObject(raw)) throw new DecodingError('A follow pack is an object')
  const { follows: rows } = raw
  if (!Array.isArray(rows)) throw new DecodingError('A follow pack holds a follows array')
  const follows: PackEntry[] = []
  for (const row of rows) {
    if (follows.length === maxFollows) break
    const entry = PackEntry.decode(row)
    if (entry && isFollowable(entry.id) && isBrief(entry)) follows.push(entry)
  }
  return {
    pack: { ...record.decode({ ...raw, follows: [] }), follows },
    skipped: rows.length - follows.length,
  }
}

/** What a file names is later asked of the service, hundreds in one address, so an id must look like one. */
function isFollowable(id: string): boolean {
  const isPlain = id.length <= maxIdLength && /^[\w:.~-]+$/.test(id)
  return isPlain && EntityID.sport(id) !== undefined && PackKind.from(id) !== undefined
}

type Follow = Omit<PackEntry, 'kind'>

function entryOf(kind: PackKind, { id, name, sport, title, reminder }: Follow): PackEntry {
  return PackEntry.make({ kind, id, name, sport, title, reminder: FollowPack.travelling(reminder) })
}
