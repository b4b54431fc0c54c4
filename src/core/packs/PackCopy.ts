/*
 * Builds the English wording for follow packs from counts and preview entries. The functions keep
 * no state; the lines about follows that wait, are skipped or stay unresolved return undefined
 * when the count is zero, so a caller can leave them out.
 */
import type { PackKind } from './PackEntry'
import type { PackPreview } from './PackPreview'

const refollowCaption = 'Needs re-follow'

/**
 * The order here is the order in the count line, whatever the order of the entries. A kind without
 * a row would go uncounted.
 */
const words: readonly (readonly [kind: PackKind, one: string, more: string])[] = [
  ['team', 'team', 'teams'],
  ['player', 'player', 'players'],
  ['competition', 'competition', 'competitions'],
]

/** Every word about follow packs. A line that has nothing to tell is absent. */
export const PackCopy = {
  defaultTitle: 'A Tallyfin follow pack',
  packs: 'Packs',
  followedCaption: 'Followed',
  refollowCaption,
  add: (count: number): string => `Add ${count}`,
  follows: (count: number): string => (count === 1 ? '1 follow' : `${count} follows`),
  packLabel: (name: string, count: number): string => `${name}, ${PackCopy.follows(count)}`,

  /** "1 team, 2 players and 1 competition", the follows that will wait included. */
  countLine({ entries, refollow }: Pick<PackPreview, 'entries' | 'refollow'>): string {
    // Kinds with a count of zero give no part, so "0 players" never appears.
    const parts = words.flatMap(([kind, one, more]) => {
      const count = [...entries, ...refollow].filter((row) => row.kind === kind).length
      return count === 0 ? [] : [`${count} ${count === 1 ? one : more}`]
    })
    // The last part is taken off to be joined with "and": two parts give "1 team and 2 players", a
    // single one stands alone, and an empty preview gives an empty string.
    const last = parts.pop() ?? ''
    return parts.length === 0 ? last : `${parts.join(', ')} and ${last}`
  },

  refollowLine(count: number): string | undefined {
    if (count <= 0) return undefined
    // The whole sentence is chosen by count because the pronoun changes along with the noun and
    // verb.
    return count === 1
      ? `1 football follow is from another data source. It will wait under "${refollowCaption}".`
      : `${count} football follows are from another data source. They will wait under "${refollowCaption}".`
  },

  skippedLine(count: number): string | undefined {
    if (count < 1) return undefined
    return count === 1
      ? '1 follow this version cannot read is left out.'
      : `${count} follows this version cannot read are left out.`
  },

  unresolvedLine(count: number): string | undefined {
    if (count < 1) return undefined
    return count === 1
      ? '1 team or competition could not be loaded. Try again later.'
      : `${count} teams or competitions could not be loaded. Try again later.`
  },
}
