/*
 * Defines the entries of a match's timeline and the two sides they belong to. An entry needs a
 * known type, a minute and a side, or it can't be read; the match's lenient list then drops that
 * entry alone. An unknown subtype is milder: it goes missing and the entry stays.
 */
import {
  codecApi,
  enumCodec,
  intCodec,
  lenient,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'

export const Side = codecApi(enumCodec(['home', 'away']))
export type Side = TypeOf<typeof Side>

/**
 * Home comes first, for code that walks both sides in a fixed order.
 */
export const sides: readonly Side[] = ['home', 'away']

export function otherSide(side: Side): Side {
  return side === 'home' ? 'away' : 'home'
}

const type = codecApi(
  enumCodec([
    'goal',
    'ownGoal',
    'penaltyGoal',
    'missedPenalty',
    'yellow',
    'red',
    'sub',
    'var',
    'score',
    'turnover',
    'wicket',
  ]),
)
export type IncidentType = TypeOf<typeof type>

export const IncidentType = {
  ...type,
  // An own goal counts, and so does a converted penalty. A missed penalty doesn't, nor does the
  // general "score" type.
  isGoal: (value: IncidentType): boolean =>
    value === 'goal' || value === 'ownGoal' || value === 'penaltyGoal',
}

export const IncidentSubtype = codecApi(enumCodec(['secondYellow', 'goalCancelled', 'penaltyConfirmed']))
export type IncidentSubtype = TypeOf<typeof IncidentSubtype>

/** One entry of a match's timeline. */
export const Incident = codecApi(
  struct({
    id: required(stringCodec),
    type: required(IncidentType.codec),
    minute: required(intCodec),
    /** Minutes of added time past `minute`. */
    extra: optional(intCodec),
    side: required(Side.codec),
    player: optional(stringCodec),
    /** For a substitution, the other player. */
    assist: optional(stringCodec),
    detail: optional(stringCodec),
    playerId: optional(stringCodec),
    assistId: optional(stringCodec),
    subtype: lenient(IncidentSubtype.codec),
    points: lenient(intCodec),
    period: lenient(intCodec),
    /** As the service words it; for cricket, the over. */
    clock: lenient(stringCodec),
    segment: lenient(intCodec),
  }),
)
export type Incident = TypeOf<typeof Incident>
