import type { CompetitionSummary } from '../../../model/CompetitionSummary'
import { joinKnown } from '../../../nicknames/joinKnown'
import type { SportRenderer } from '../../../renderers/SportRenderer'
import { countryName } from '../../../text/countryName'
import { trimSpaces } from '../../../text/trims'

type Typed = Pick<CompetitionSummary, 'name' | 'title'>

export const SearchResultsList = {
  /** Cups of the same name are told apart by their country. */
  competitionCaption: ({ country }: Pick<CompetitionSummary, 'country'>): string | undefined =>
    trimSpaces(countryName(country)) || undefined,
}

export const FollowableCompetitionRow = {
  /** "Football, England"; a caption that names the type already stays as it is: "More Valorant". */
  typedCaption(caption: string, { title }: Typed, renderer: SportRenderer): string {
    const type = renderer.typeName(title)
    return caption.includes(type) ? caption : joinKnown(type, caption)
  },

  /** What a screen reader says of the row: "FA Cup, Football". */
  typedLabel: (competition: Typed, caption: string | undefined, renderer: SportRenderer): string =>
    joinKnown(competition.name, FollowableCompetitionRow.typedCaption(caption ?? '', competition, renderer)),
}
