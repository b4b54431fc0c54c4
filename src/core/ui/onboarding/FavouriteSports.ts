import type { Sport } from '../../model/Sport'

const noneSummary = 'Pick as many as you like, or none'
const ordinals = [
  'first',
  'second',
  'third',
  'fourth',
  'fifth',
  'sixth',
  'seventh',
  'eighth',
  'ninth',
  'tenth',
]

/** The edits and words of a picker of favourite sports. */
export const FavouriteSports = {
  toggled: (sport: Sport, list: readonly Sport[]): Sport[] =>
    list.includes(sport) ? list.filter((other) => other !== sport) : [...list, sport],

  /** From 1; absent for a sport that isn't picked. */
  rank(sport: Sport, list: readonly Sport[]): number | undefined {
    const index = list.indexOf(sport)
    return index < 0 ? undefined : index + 1
  },

  /** "Football first, then Esports, Cricket and Tennis" */
  summary(list: readonly Sport[], name: (sport: Sport) => string): string {
    const [first, ...rest] = list.map(name)
    if (first === undefined) return noneSummary
    const last = rest.pop()
    if (last === undefined) return `${first} first`
    return `${first} first, then ${rest.length > 0 ? `${rest.join(', ')} and ${last}` : last}`
  },

  /** What a screen reader says of a sport's tile. */
  accessibilityValue(rank: number | undefined): string {
    if (rank === undefined || rank < 1) return 'not picked'
    return `picked ${ordinals[rank - 1] ?? `${rank}th`}`
  },
}
