/*
 * Reads the short form of a competition and the codec for lists of it. Fields that decide how a
 * competition is treated, such as its sport, type and capabilities, are required and fail it when
 * unknown, whereas the tier and stage kind are lenient and merely go missing. The tier also
 * carries an order, taken from its position in the list of tiers.
 */
import {
  boolCodec,
  codecApi,
  enumCodec,
  lenient,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
  withDefault,
} from '../json/codec'
import { Artwork } from './Artwork'
import { KnownSportRows } from './lists'
import { Sport } from './Sport'

/** What a competition's data covers. */
export const Capabilities = codecApi(
  struct({
    /** Without it, only results come: no alert while a match is on. */
    live: required(boolCodec),
    events: required(boolCodec),
    standings: required(boolCodec),
    bracket: required(boolCodec),
    lineups: withDefault(boolCodec, () => false),
    clips: withDefault(boolCodec, () => false),
  }),
)
export type Capabilities = TypeOf<typeof Capabilities>

export const CompetitionType = codecApi(enumCodec(['league', 'cup', 'tournament']))
export type CompetitionType = TypeOf<typeof CompetitionType>

export const StageKind = codecApi(enumCodec(['group', 'playoffs', 'final']))
export type StageKind = TypeOf<typeof StageKind>

/** The best first. */
export const allCompetitionTier = ['S', 'A', 'B', 'C', 'D'] as const

/**
 * Kept apart from the exported object so that the object can spread these codec functions and add
 * its own ordering, and so that the type has a source to be derived from.
 */
const tier = codecApi(enumCodec(allCompetitionTier))
export type CompetitionTier = TypeOf<typeof tier>

export const CompetitionTier = {
  ...tier,
  // The index in the list: S gives 0 and D gives 4, so reordering that list changes every ranking.
  rank: (value: CompetitionTier): number => allCompetitionTier.indexOf(value),
  // Fits a sort that puts the best first: S against B gives 0 - 2 = -2, so S goes ahead.
  compare: (a: CompetitionTier, b: CompetitionTier): number =>
    CompetitionTier.rank(a) - CompetitionTier.rank(b),
}

/** A competition as lists show it. */
export const CompetitionSummary = codecApi(
  struct({
    id: required(stringCodec),
    sport: required(Sport.codec),
    /** The slug of the esports title. */
    title: optional(stringCodec),
    name: required(stringCodec),
    country: optional(stringCodec),
    type: required(CompetitionType.codec),
    capabilities: required(Capabilities.codec),
    currentSeasonId: optional(stringCodec),
    countryCode: optional(stringCodec),
    artwork: optional(Artwork.codec),
    tier: lenient(CompetitionTier.codec),
    stageKind: lenient(StageKind.codec),
  }),
)
export type CompetitionSummary = TypeOf<typeof CompetitionSummary>

export const competitionRows = KnownSportRows.codec(CompetitionSummary.codec, 'CompetitionSummary')
