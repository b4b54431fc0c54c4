/*
 * Tries the sources of colour from the most specific to the most general: curated tables, then for
 * football competitions the country's flag, and at last colours made from the id. A competition
 * thus gets an identity whatever is known about it, and so does a team. `known` holds the choice
 * for competitions and answers undefined to let the generated colours step in.
 */
import type { CompetitionSummary } from '../model/CompetitionSummary'
import type { Event } from '../model/Event'
import type { ParticipantRef } from '../model/Participant'
import type { Sport } from '../model/Sport'
import { CountryPalettes } from './CountryPalettes'
import { type CuratedColours, CuratedCompetitions } from './CuratedCompetitions'
import { CuratedTeams } from './CuratedTeams'
import { GeneratedIdentity } from './GeneratedIdentity'
import type { CompetitionIdentity, TeamIdentity } from './Identity'
import { RGB } from './RGB'
import { StableHash } from './StableHash'

/** The one colour identity of a competition or a team: a table's, a country's flag, or one made from the id. */
export const IdentityResolver = {
  competition(
    id: string,
    name: string,
    country: string | undefined,
    sport: Sport,
    title?: string,
  ): CompetitionIdentity {
    return known(id, name, country, sport, title) ?? GeneratedIdentity.identity(id)
  },

  competitionFromSummary: ({ id, name, country, sport, title }: CompetitionSummary): CompetitionIdentity =>
    IdentityResolver.competition(id, name, country, sport, title),

  /** A match names no country; the catalogue of competitions does. */
  competitionOf(event: Event, catalogue: readonly CompetitionSummary[]): CompetitionIdentity {
    const { competitionId, competitionName, sport } = event
    const entry = catalogue.find((summary) => summary.id === competitionId)
    // A competition that the catalogue lacks has no country here, so football can then match a
    // curated row by id only, and no flag.
    return IdentityResolver.competition(
      competitionId,
      competitionName,
      entry?.country,
      sport,
      event.title ?? entry?.title,
    )
  },

  team(id: string, name: string, sport: Sport): TeamIdentity {
    const row = CuratedTeams.team(id, name, sport)
    if (!row) return GeneratedIdentity.team(id)
    return { primary: RGB.fromHex(row.primary), secondary: RGB.fromHex(row.secondary), source: 'curated' }
  },

  // An undecided side stays undefined instead of getting generated colours.
  teamFromRef: (ref: ParticipantRef | undefined, sport: Sport): TeamIdentity | undefined =>
    ref && IdentityResolver.team(ref.id, ref.name, sport),
}

function known(
  id: string,
  name: string,
  country: string | undefined,
  sport: Sport,
  title: string | undefined,
): CompetitionIdentity | undefined {
  // Esports goes by title alone: a country, even a known one, never leads to a flag here.
  if (sport === 'esports') {
    const row = CuratedCompetitions.title(title)
    return row && curated(row, id)
  }
  if (sport !== 'football') return undefined
  const row = CuratedCompetitions.football(id, name, country)
  return row ? curated(row, id) : CountryPalettes.identity(country, id)
}

/**
 * The accent is compared with undefined because 0 is a colour too, black; without an accent the
 * key is left out.
 */
const curated = (row: CuratedColours, id: string): CompetitionIdentity => ({
  primary: RGB.fromHex(row.primary),
  secondary: RGB.fromHex(row.secondary),
  ...(row.accent !== undefined && { accent: RGB.fromHex(row.accent) }),
  pattern: { kind: row.pattern, seed: StableHash.fnv1a64(id) },
  source: 'curated',
})
