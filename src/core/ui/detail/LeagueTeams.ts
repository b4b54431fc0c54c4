import type { Event } from '../../model/Event'
import type { ParticipantRef } from '../../model/Participant'
import { trimSpaces } from '../../text/trims'

/** How the service names a side that is still to be decided. */
const placeholders: ReadonlySet<string> = new Set(['', 'tbd', 'tba', 'tbc'])

const collator = new Intl.Collator('en', { numeric: true, sensitivity: 'base' })

/** The teams of a league that the service has no table for, read off its matches. */
export const LeagueTeams = {
  of(matches: readonly Event[]): ParticipantRef[] {
    const teams = new Map<string, ParticipantRef>()
    for (const side of matches.flatMap(({ home, away }) => [home, away])) {
      if (!side || teams.has(side.id) || placeholders.has(trimSpaces(side.name).toLowerCase())) continue
      teams.set(side.id, side)
    }
    return [...teams.values()].sort((a, b) => collator.compare(a.name, b.name))
  },

  /** None beside a table, which names the teams itself, and none for a single team. */
  section(matches: readonly Event[], hasTable: boolean): ParticipantRef[] {
    const teams = hasTable ? [] : LeagueTeams.of(matches)
    return teams.length < 2 ? [] : teams
  },
}
