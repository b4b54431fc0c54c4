/*
 * Holds the resource files against the tables in the code that refer to them, and checks what the
 * resource script writes into a temporary folder. The paths are relative, so the tests must run
 * from the folder that contains resources and scripts.
 */
import { execFileSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { describe, expect, it } from 'vitest'
import { SoundCatalog } from '../core/alerts/SoundCatalog'
import { AliasMatch } from '../core/nicknames/AliasMatch'
import { AliasTable } from '../core/nicknames/AliasRow'
import { SportMark } from '../core/renderers/SportMark'
import { CuratedCompetitions } from '../core/theme/CuratedCompetitions'
import { CuratedTeams } from '../core/theme/CuratedTeams'
import { temporaryFolder } from './temporaryFolder'

describe('the nickname table', () => {
  // Read while the tests are being collected, so a missing or malformed file fails before any of
  // them runs.
  const rows: { id: string; name: string; country?: string; aliases: string[] }[] = JSON.parse(
    readFileSync('resources/aliases.json', 'utf8'),
  )
  const table = AliasTable.decodeOrThrow({ version: '', rows })

  it('has a readable row for every known competition and football club', () => {
    // Catches a row that decoding drops or alters.
    expect(table.rows).toEqual(rows)
    // Nicknames of football are asked for only under its second numbering, which is the first and 100,000.
    const second = (id: string) => id.replace(/\d+$/, (number) => `${Number(number) + 100_000}`)
    // The order matters, since the lists are compared item by item: competitions first, then
    // clubs, as in the file.
    const known = [...CuratedCompetitions.footballEntries, ...CuratedTeams.all]
    // Entries without an id or of another sport are left out. An id ending in 42 is expected to
    // end in 100042.
    const football = known.flatMap(({ id }) => (id?.startsWith('fb:') ? second(id) : []))
    expect(rows.flatMap(({ id }) => (id.startsWith('fb:') ? id : []))).toEqual(football)
  })

  it('names each entry as the tables of colours do, and each nickname once', () => {
    for (const { id, name, sport, country, aliases } of table.rows) {
      const known = id.startsWith('fb:lg:')
        ? CuratedCompetitions.football('', name, country)
        : CuratedTeams.team('', name, sport)
      expect(known, name).toBeDefined()
      // Compared in folded form, so two spellings that fold to the same text count as one nickname
      // given twice.
      const folded = aliases.map(AliasMatch.fold)
      expect(folded).toContain(AliasMatch.fold(name))
      expect(new Set(folded).size, name).toBe(folded.length)
      // The shortest nickname must keep at least two characters after folding.
      expect(Math.min(...folded.map((alias) => alias.length)), name).toBeGreaterThan(1)
    }
  })

  it.each([
    ['barça', 'Barcelona'],
    ['spurs', 'Tottenham'],
    ['man utd', 'Manchester United'],
    ['manchester utd', 'Manchester United'],
    ['arsenal fc', 'Arsenal'],
    ['liverpool fc', 'Liverpool'],
    ['real madrid cf', 'Real Madrid'],
    ['ucl', 'UEFA Champions League'],
    ['navi', 'Natus Vincere'],
  ])('finds "%s"', (typed, name) => {
    // Only the first hit counts, so a nickname that finds the right entry further down still
    // fails.
    expect(AliasMatch.hits(typed, table, undefined, 2)[0]?.name).toBe(name)
  })
})

it('has a drawing for every game that is said to have one', () => {
  const drawings = SportMark.titles.flatMap(({ asset }) => (asset ? SportMark.assetFile(asset) : []))
  // Without a fixed count, the next check would also pass on an empty list.
  expect(drawings).toHaveLength(8)
  // Compares the missing files with an empty list, so that a failure names them.
  expect(drawings.filter((file) => !existsSync(join('resources', file)))).toEqual([])
})

it('lays sounds, flags and type among the resources', () => {
  const folder = temporaryFolder()
  // Runs under the same Node as the tests and throws if the script exits with an error.
  execFileSync(process.execPath, ['scripts/resources.mjs', folder])

  for (const { name } of [...SoundCatalog.all, { name: 'alarm-bell' }]) {
    const sound = readFileSync(join(folder, 'sounds', `${name}.wav`))
    // Skips the 44 bytes of a plain WAV header and reads two bytes per sample, so 1,044 bytes give
    // 500 samples. The byteOffset is needed because a Buffer may be a view into a larger block of
    // memory.
    const samples = new Int16Array(sound.buffer, sound.byteOffset + 44, (sound.length - 44) / 2)
    // The loudest sample as a share of full scale: 16,384 gives 0.5.
    const peak = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0) / 32_768
    expect(peak, name).toBeGreaterThan(0.1)
    expect(peak, name).toBeLessThan(0.9)
    // A sound that breaks off far from zero ends in an audible click.
    expect(Math.abs(samples.at(-1)!), name).toBeLessThan(10)
  }
  const licences = ['flags/LICENSE.txt', 'fonts/OFL.txt']
  const flags = ['de', 'gb-eng', 'gb-sct', 'gb-wls', 'gb-nir'].map((code) => `flags/${code}.svg`)
  const sheet = readFileSync(join(folder, 'fonts/archivo.css'), 'utf8')
  // The style sheet itself says which font files must lie beside it.
  const fonts = [...sheet.matchAll(/url\(\.\/(.*?)\)/g)].map(([, file]) => `fonts/${file}`)
  expect(fonts.length).toBeGreaterThan(0)
  expect([...licences, ...flags, ...fonts].filter((file) => !existsSync(join(folder, file)))).toEqual([])
})
