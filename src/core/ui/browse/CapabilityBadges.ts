/*
 * Turns a competition's capabilities into short labels, which `text` joins and `caption` puts
 * after a type name.
 */
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import { joinKnown } from '../../nicknames/joinKnown'
import { countryName } from '../../text/countryName'

type Covered = Pick<CompetitionSummary, 'sport' | 'capabilities' | 'country'>

/** Says in a few words what a competition's data lacks, or has beyond the usual. */
export const CapabilityBadges = {
  labels({ sport, capabilities }: Covered): string[] {
    const { live, events, bracket, standings } = capabilities
    const labels: string[] = []
    // Other sports get no labels, whatever their capabilities say.
    if (sport !== 'football' && sport !== 'esports') return labels
    // Without live data, missing events go unmentioned: football gets one of these two at most.
    if (sport === 'football' && !live) labels.push('results only')
    else if (sport === 'football' && !events) labels.push('no live events')
    if (sport === 'esports' && bracket) labels.push('bracket')
    if (!standings) labels.push('no table')
    return labels
  },

  // An empty list gives `undefined`, so that `??` in `caption` falls back to the country.
  text: (competition: Covered): string | undefined =>
    CapabilityBadges.labels(competition).join(', ') || undefined,

  /** "Dota 2, bracket" or "Football, England" */
  caption: (typeName: string, competition?: Covered): string =>
    joinKnown(
      typeName,
      competition && (CapabilityBadges.text(competition) ?? countryName(competition.country)),
    ),
}
