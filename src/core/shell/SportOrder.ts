import type { Sport } from '../model/Sport'

/** The order in which sports are drawn: the person's favourites first, and none ever hidden. */
export const SportOrder = {
  ordered: (served: readonly Sport[], favourites: readonly Sport[]): Sport[] => [
    ...new Set([...favourites.filter((sport) => served.includes(sport)), ...served]),
  ],

  firstSport: (served: readonly Sport[], favourites: readonly Sport[]): Sport =>
    SportOrder.ordered(served, favourites)[0] ?? 'football',

  /** Browse follows the favourites until a person picks a sport there. */
  browseSport: (
    current: Sport,
    chosen: boolean,
    served: readonly Sport[],
    favourites: readonly Sport[],
  ): Sport => (chosen && served.includes(current) ? current : SportOrder.firstSport(served, favourites)),
}
