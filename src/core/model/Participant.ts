import {
  boolCodec,
  codecApi,
  lenient,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import { Artwork } from './Artwork'
import { Sport } from './Sport'

/** A side as a match names it; also a player's team and a classified driver. */
export const ParticipantRef = codecApi(
  struct({
    id: required(stringCodec),
    name: required(stringCodec),
    shortName: optional(stringCodec),
    countryCode: optional(stringCodec),
    artwork: optional(Artwork.codec),
  }),
)
export type ParticipantRef = TypeOf<typeof ParticipantRef>

const full = codecApi(
  struct({
    id: required(stringCodec),
    name: required(stringCodec),
    shortName: optional(stringCodec),
    sport: required(Sport.codec),
    title: optional(stringCodec),
    country: optional(stringCodec),
    countryCode: optional(stringCodec),
    artwork: optional(Artwork.codec),
    national: lenient(boolCodec),
  }),
)
/** A team, or a player who is himself a side, as team pages and search answers carry it. */
export type Participant = TypeOf<typeof full>

export const Participant = {
  ...full,
  ref(participant: Participant): ParticipantRef {
    const { id, name, shortName, countryCode, artwork } = participant
    return {
      id,
      name,
      ...(shortName !== undefined && { shortName }),
      ...(countryCode !== undefined && { countryCode }),
      ...(artwork !== undefined && { artwork }),
    }
  },
}
