/*
 * Defines how a player, and a player's page with the matches beside it, are read from and written
 * to JSON. The static types are derived from the codecs, so a field changed in a `struct` changes
 * the type with it.
 */
import {
  arrayCodec,
  boolCodec,
  codecApi,
  intCodec,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import { eventRows } from './Event'
import { ParticipantRef } from './Participant'
import { Sport } from './Sport'

export const Player = codecApi(
  struct({
    id: required(stringCodec),
    sport: required(Sport.codec),
    name: required(stringCodec),
    title: optional(stringCodec),
    country: optional(stringCodec),
    position: optional(stringCodec),
    number: optional(intCodec),
    age: optional(intCodec),
    teams: required(arrayCodec(ParticipantRef.codec)),
    /** The player is himself a side of matches: followed as a team, opened on a team page. */
    participant: required(boolCodec),
  }),
)
export type Player = TypeOf<typeof Player>

/**
 * Nests the whole player and reads both match lists through the same `eventRows`.
 */
export const PlayerDetail = codecApi(
  struct({
    player: required(Player.codec),
    next: required(eventRows),
    last: required(eventRows),
  }),
)
export type PlayerDetail = TypeOf<typeof PlayerDetail>
