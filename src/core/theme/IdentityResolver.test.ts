/*
 * Checks the path from an id, a name and a country to colours: first the hash that everything
 * generated rests on, then the order in which tables, flags and generated colours are tried. Later
 * cases go through the entry points that take a whole match. The last group guards the tables
 * themselves, since the lookups count on unique keys and on flags with a real colour.
 */
import { describe, expect, it } from 'vitest'
import { match, side } from '../../testing/match'
import type { CompetitionSummary } from '../model/CompetitionSummary'
import type { Sport } from '../model/Sport'
import { ShortName } from '../renderers/ShortName'
import { CountryPalettes } from './CountryPalettes'
import { CuratedCompetitions } from './CuratedCompetitions'
import { CuratedTeams } from './CuratedTeams'
import { GeneratedIdentity } from './GeneratedIdentity'
import { IdentityLookup } from './IdentityLookup'
import { IdentityResolver } from './IdentityResolver'
import { OKLCH } from './OKLCH'
import { RGB } from './RGB'
import { StableHash } from './StableHash'

const hexes = (...colours: (RGB | undefined)[]) => colours.map((colour) => colour && RGB.hexString(colour))

describe('identities from ids', () => {
  it('hashes the UTF-8 bytes', () => {
    expect(StableHash.fnv1a64('')).toBe(0xcbf29ce484222325n)
    expect(StableHash.fnv1a64('a')).toBe(0xaf63dc4c8601ec8cn)
    expect(StableHash.fnv1a64('foobar')).toBe(0x85944171f73967e8n)
    // A lone surrogate has no UTF-8 form, and the encoding puts U+FFFD in its place, so both texts
    // give the same bytes.
    expect(StableHash.fnv1a64('\ud800')).toBe(StableHash.fnv1a64('\ufffd'))
  })

  // Generated colours are stored nowhere in these tables; they stay the same only as long as the
  // hash and the arithmetic on it do. A snapshot that differs here means that every generated
  // identity may have been repainted.
  it('never changes', () => {
    const { primary, secondary, accent, pattern, source } = GeneratedIdentity.identity('es:lg:4400')
    expect(hexes(primary, secondary, accent)).toMatchInlineSnapshot(`
      [
        "#485500",
        "#A8C2FF",
        undefined,
      ]
    `)
    // The seed modulo 360 is 118, the hue of the primary; the secondary stands 150 further, at
    // 268. Shifted right by nine bits, the seed leaves 8 modulo the ten kinds, which picks
    // `scanlines`. Reordering or extending `generatedPatternKinds` would therefore change patterns
    // already in use.
    expect([pattern, source]).toMatchInlineSnapshot(`
      [
        {
          "kind": "scanlines",
          "seed": 7493372042740458598n,
        },
        "generated",
      ]
    `)
    const team = GeneratedIdentity.team('es:tm:2')
    expect(hexes(team.primary, team.secondary)).toMatchInlineSnapshot(`
      [
        "#639900",
        "#3D3C86",
      ]
    `)
  })
})

describe('IdentityResolver.competition', () => {
  // Reduces an identity to one line of source and colours, so that the tables below can state each
  // expectation as a text.
  const resolve = (id: string, name: string, country?: string, sport: Sport = 'football', title?: string) => {
    const { primary, secondary, accent, pattern, source } = IdentityResolver.competition(
      id,
      name,
      country,
      sport,
      title,
    )
    // Runs for each case, whichever source wins: the seed has to follow from the id even where the
    // colours come from a table or a flag.
    expect(pattern.seed).toBe(StableHash.fnv1a64(id))
    // `join` writes a missing accent as nothing, which leaves a space at the end for `trim` to
    // remove.
    return `${source} ${hexes(primary, secondary, accent).join(' ').trim()}`
  }

  type Args = Parameters<typeof resolve>
  // An empty country still counts as given, so the name lookup runs, finds nothing and leaves the
  // answer to the id. For flags, the first chromatic colour becomes the primary and the others
  // keep their order: Germany gets red, then black and gold.
  it.each<[string, Args, string]>([
    [
      'name and country before id',
      ['fb:lg:78', 'Premier League', 'England'],
      'curated #37003C #E90052 #00FF85',
    ],
    ['an Italian league', ['fb:lg:0', 'Serie A', 'Italy'], 'curated #0B1F5C #00A3E0'],
    ['its Brazilian namesake', ['fb:lg:0', 'Serie A', 'Brazil'], 'curated #009C3B #FFDF00 #002776'],
    ['an id without a country', ['fb:lg:71', 'Serie A'], 'curated #009C3B #FFDF00 #002776'],
    ['an id where the country is empty', ['fb:lg:71', 'Serie A', ''], 'curated #009C3B #FFDF00 #002776'],
    ['a name in other letters', ['fb:lg:0', 'SUPER LIG', 'Turkey'], 'curated #E30A17 #FFFFFF'],
    ['a flag with a white ground', ['fb:lg:0', 'National League', 'England'], 'country #CE1124 #FFFFFF'],
    ['a flag with a black ground', ['fb:lg:0', 'Regionalliga', 'Germany'], 'country #DD0000 #000000 #FFCE00'],
    ['a namesake elsewhere', ['fb:lg:0', 'Pro League', 'Belgium'], 'country #FDDA24 #000000 #EF3340'],
    [
      'an esports title',
      ['es:lg:1', 'Major', 'England', 'esports', 'cs-go'],
      'curated #1B1F27 #F5A623 #FFE9B0',
    ],
    [
      'its other slug',
      ['es:lg:1', 'Cup', undefined, 'esports', 'ea-sports-fc'],
      'curated #0B2A1A #00C853 #FFFFFF',
    ],
  ])('knows %s', (_, args, expected) => {
    expect(resolve(...args)).toBe(expected)
  })

  // Each case misses every source by one detail. Names are folded before they are compared, but
  // countries and title slugs must match exactly, so `england` and `CS-GO` find nothing.
  // `constructor` would be found on any plain object if a lookup didn't exclude inherited members.
  it.each<[string, Args]>([
    ['a name without its country', ['fb:lg:0', 'Serie A']],
    ['an international one', ['fb:lg:0', 'Friendlies', 'World']],
    ['a country in other letters', ['fb:lg:0', 'National League', 'england']],
    ['an inherited member of a table', ['fb:lg:0', 'constructor', 'constructor']],
    ['an unknown title', ['es:lg:1', 'Major', 'England', 'esports', 'constructor']],
    ['a title in capitals', ['es:lg:1', 'Major', 'England', 'esports', 'CS-GO']],
    ['another sport', ['ru:lg:1', 'Premier League', 'England', 'rugby', 'cs-go']],
  ])('makes colours for %s', (_, args) => {
    expect(resolve(...args)).toMatch(/^generated/)
  })

  it('takes a match’s country and missing title from the catalogue', () => {
    const entry = { id: 'es:lg:1', sport: 'esports', name: 'Tour', title: 'valorant' } as CompetitionSummary
    // The lookup goes by competition id, so this relies on `match` giving its esports event the id
    // `es:lg:1`.
    const event = match('esports', 'live', { title: undefined })
    expect(hexes(IdentityResolver.competitionOf(event, [entry]).primary)).toEqual(['#FF4655'])
    // The match's own title wins over the `valorant` of the catalogue.
    expect(hexes(IdentityResolver.competitionOf({ ...event, title: 'cs-go' }, [entry]).primary)).toEqual([
      '#1B1F27',
    ])
    // With neither a title nor a catalogue entry, nothing is left to look up but the id.
    expect(IdentityResolver.competitionOf(event, []).source).toBe('generated')
  })
})

describe('IdentityResolver.team', () => {
  it.each([
    ['fb:tm:0', 'FC Barcelona', 'football', '#A50044'],
    ['fb:tm:42', 'Milan', 'football', '#FB090B'],
    ['fb:tm:505', 'Internazionale', 'football', '#0068A8'],
    ['fb:tm:0', 'Inter Miami', 'football', '#F7B5CD'],
    ['es:tm:0', 'LIQUID', 'esports', '#0A2A6B'],
    ['es:tm:3210', '', 'esports', '#FFF200'],
  ] as const)('knows %s "%s"', (id, name, sport, primary) => {
    expect(hexes(IdentityResolver.team(id, name, sport).primary)).toEqual([primary])
  })

  it('makes colours for a team it doesn’t know, and none for a side that isn’t decided', () => {
    // Names are indexed together with their sport, so the esports team Liquid doesn't lend its
    // colours to a football side of that name.
    expect(IdentityResolver.team('fb:tm:0', 'Liquid', 'football')).toEqual(GeneratedIdentity.team('fb:tm:0'))
    expect(IdentityResolver.team('fb:tm:0', 'constructor', 'football').source).toBe('generated')
    expect(IdentityResolver.teamFromRef(undefined, 'football')).toBeUndefined()
  })

  it('colours the sides that a match has', () => {
    const event = match('football', 'scheduled', { home: side('fb:tm:42', 'Arsenal'), away: undefined })
    const { homeFill, ...others } = IdentityLookup.coloursForEvent({}, event)
    expect(hexes(homeFill)).toEqual(['#EF0107'])
    // An undecided side has to leave its keys out altogether, which is why the keys are compared
    // and not just their values.
    expect(Object.keys(others)).toEqual(['homeBlock'])
  })
})

describe('the tables', () => {
  it('name nothing twice', () => {
    // `indexOf` gives the first position of a key, so each later occurrence is kept: `a, b, a`
    // yields `a`. An empty result means that no key repeats. The indexes are maps filled row by
    // row, where a second row with the same key would silently replace the first.
    const repeated = (keys: string[]) => keys.filter((key, index) => keys.indexOf(key) !== index)
    const { all } = CuratedTeams
    const leagues = CuratedCompetitions.footballEntries
    expect(repeated(all.flatMap(({ id }) => id ?? []))).toEqual([])
    expect(repeated(leagues.flatMap(({ id }) => id ?? []))).toEqual([])
    expect(repeated(leagues.map(({ name, country }) => `${ShortName.key(name)} ${country}`))).toEqual([])
    // Two names of one team may fold to the same key, which the `Set` merges first; only a clash
    // between teams of one sport counts.
    expect(
      repeated(
        all.flatMap(({ names, sport }) => [...new Set(names.map(ShortName.key))].map((key) => sport + key)),
      ),
    ).toEqual([])
  })

  // `CountryPalettes.identity` needs a chromatic colour for its primary. A flag of only black,
  // white or grey would give no identity, and its competitions would fall back to generated
  // colours.
  it('have a real colour on every flag', () => {
    const flags = Object.values(CountryPalettes.palettes)
    const chromatic = (hex: number) => OKLCH.isChromatic(OKLCH.fromRGB(RGB.fromHex(hex)))
    expect(flags.every((colours) => colours.some(chromatic))).toBe(true)
  })
})
