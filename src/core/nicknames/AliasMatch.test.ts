/*
 * Searches a small nickname table and checks which row ids come back and in what order, then how
 * rows are decoded and classified. The tests share that table and only read it, so their order
 * doesn't matter.
 */
import { describe, expect, it } from 'vitest'
import { AliasMatch } from './AliasMatch'
import { AliasRow, AliasTable } from './AliasRow'

const row = (id: string, sport: AliasRow['sport'], ...aliases: string[]): AliasRow => ({
  id,
  name: `Name of ${id}`,
  sport,
  aliases,
})
/**
 * The esports row that only begins with "barca" stands before the exact one, so a result in plain
 * table order would fail. Twelve basketball rows exceed the limit of ten.
 */
const table: AliasTable = {
  version: '1',
  rows: [
    row('fb:tm:1', 'football', 'Barça', 'Blaugrana'),
    row('es:tm:1', 'esports', 'Barca Esports'),
    row('es:tm:2', 'esports', 'Barca'),
    ...Array.from({ length: 12 }, (_, i) => row(`nb:tm:${i}`, 'basketball', `St. ${i}`)),
  ],
}
const ids = (query: string, sport?: AliasRow['sport'], generation?: number) =>
  AliasMatch.hits(query, table, sport, generation).map((hit) => hit.id)

describe('nicknames', () => {
  it('match without regard to accents, case and punctuation, exact ones first', () => {
    expect(ids('B.A.R.Ç.A', undefined, 2)).toEqual(['fb:tm:1', 'es:tm:2', 'es:tm:1'])
    expect(ids('barca e')).toEqual(['es:tm:1'])
    expect(AliasMatch.fold('Man. Utd ☀')).toBe('manutd')
  })

  it('count for football only under the source they were made for', () => {
    expect(ids('barca', 'football', 1)).toEqual([])
    // A generation left out counts as a foreign one, since undefined is not 2.
    expect(ids('barca', 'football')).toEqual([])
    expect(ids('barca', 'football', 2)).toEqual(['fb:tm:1'])
  })

  it('need two characters, give at most ten rows and never match the name itself', () => {
    // Length is measured after folding: "s." leaves one character.
    expect(ids('s.')).toEqual([])
    expect(ids('st')).toEqual(Array.from({ length: 10 }, (_, i) => `nb:tm:${i}`))
    expect(ids('name')).toEqual([])
  })

  it('are read row by row', () => {
    // The first row lacks required fields and is dropped alone, without failing the table.
    const read = AliasTable.decode({ version: '1', rows: [{ id: 'x' }, table.rows[0]] })
    expect(read?.rows).toEqual([table.rows[0]])
    expect(AliasRow.participant(table.rows[0]!)).toEqual({
      id: 'fb:tm:1',
      name: 'Name of fb:tm:1',
      sport: 'football',
    })
    expect(
      ['fb:lg:1', 'es:lg:1', 'nb:lg:1', 'fb:tm:1'].map((id) => AliasRow.isCompetition(row(id, 'football'))),
    ).toEqual([true, true, false, false])
  })
})
