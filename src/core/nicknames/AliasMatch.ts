import { Memo } from '../base/Memo'
import type { Sport } from '../model/Sport'
import type { AliasRow, AliasTable } from './AliasRow'

const footballGeneration = 2
const minimumLength = 2
const maxHits = 10

/** Every keystroke walks the whole table, so each alias is folded once. */
const folds = new Memo<string, string>(50_000)

/** Finds what a person means by a nickname, by the rule that the service's own search applies. */
export const AliasMatch = {
  /** The football source whose ids the table carries. Under any other its football rows count for nothing. */
  footballGeneration,

  /** Letters and digits alone, without case and accents: "barca" for "Barça". */
  fold: (text: string): string =>
    folds.value(text, () =>
      text
        .normalize('NFD')
        .toLowerCase()
        .replace(/[^\p{L}\p{N}]/gu, ''),
    ),

  foldedScalars: (text: string): string[] => [...AliasMatch.fold(text)],

  /** Exact matches before those that only begin alike, each in the table's order. */
  hits(query: string, table: AliasTable, sport?: Sport, generation?: number): AliasRow[] {
    if (AliasMatch.foldedScalars(query).length < minimumLength) return []
    const wanted = AliasMatch.fold(query)
    const exact: AliasRow[] = []
    const prefix: AliasRow[] = []
    for (const row of table.rows) {
      if (sport !== undefined && row.sport !== sport) continue
      if (row.sport === 'football' && generation !== footballGeneration) continue
      const aliases = row.aliases.map(AliasMatch.fold)
      if (aliases.includes(wanted)) exact.push(row)
      else if (aliases.some((alias) => alias.startsWith(wanted))) prefix.push(row)
    }
    return [...exact, ...prefix].slice(0, maxHits)
  },
}
