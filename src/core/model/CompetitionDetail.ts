/*
 * Declares how a competition page is read from and written to JSON, built from the inside out:
 * stages sit in seasons, rows in standings groups, and matches in bracket rounds. The same name
 * serves as codec and as type, the type being derived from the codec so that the two can't drift
 * apart. Plain arrays are strict, so one bad stage or standing row fails the page around it, while
 * match lists go through the row codec that drops what it can't read.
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
import { CompetitionSummary } from './CompetitionSummary'
import { eventRows } from './Event'
import { ParticipantRef } from './Participant'

export const Stage = codecApi(
  struct({
    id: required(stringCodec),
    name: required(stringCodec),
    hasStandings: required(boolCodec),
    hasBracket: required(boolCodec),
  }),
)
export type Stage = TypeOf<typeof Stage>

export const Season = codecApi(
  struct({
    id: required(stringCodec),
    label: required(stringCodec),
    current: required(boolCodec),
    stages: required(arrayCodec(Stage.codec)),
  }),
)
export type Season = TypeOf<typeof Season>

/**
 * Only the rank and the participant must be there. An absent count stays undefined and not 0, so
 * whoever shows the row has to tell "not given" from "none".
 */
export const StandingRow = codecApi(
  struct({
    rank: required(intCodec),
    participant: required(ParticipantRef.codec),
    played: optional(intCodec),
    win: optional(intCodec),
    draw: optional(intCodec),
    loss: optional(intCodec),
    goalsFor: optional(intCodec),
    goalsAgainst: optional(intCodec),
    goalDiff: optional(intCodec),
    points: optional(intCodec),
    form: optional(stringCodec),
    note: optional(stringCodec),
  }),
)
export type StandingRow = TypeOf<typeof StandingRow>

export const StandingsGroup = codecApi(
  struct({ name: optional(stringCodec), rows: required(arrayCodec(StandingRow.codec)) }),
)
export type StandingsGroup = TypeOf<typeof StandingsGroup>

/**
 * The round itself needs a name, but a match in it that can't be read is left out, so a round may
 * hold fewer matches than were served.
 */
export const BracketRound = codecApi(struct({ name: required(stringCodec), events: required(eventRows) }))
export type BracketRound = TypeOf<typeof BracketRound>

/** A competition's page, for one season and perhaps one stage of it. */
export const CompetitionDetail = codecApi(
  struct({
    competition: required(CompetitionSummary.codec),
    seasons: required(arrayCodec(Season.codec)),
    season: required(Season.codec),
    stage: optional(Stage.codec),
    standings: required(arrayCodec(StandingsGroup.codec)),
    bracket: required(arrayCodec(BracketRound.codec)),
    recent: required(eventRows),
    upcoming: required(eventRows),
  }),
)
export type CompetitionDetail = TypeOf<typeof CompetitionDetail>
