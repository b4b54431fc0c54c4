/*
 * Checks the sections over the Browse list, the grouped list itself and the captions of its rows,
 * mostly against small catalogues built here. The suggestion tests go the whole way: inputs are
 * made from team details, held in a snapshot with the follows, and turned into rows. The real
 * renderer registry supplies the game names, so expected texts such as "Dota 2" depend on it. Ids
 * and countries in the shared season are chosen to trip up each rule, so a change to one entry can
 * alter the results of several tests.
 */
import { describe, expect, it } from 'vitest'
import { match } from '../../../testing/match'
import { FollowedCompetition } from '../../follows/FollowedCompetition'
import { FollowedTeam } from '../../follows/FollowedTeam'
import { FollowsState } from '../../follows/FollowsState'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import { allSport, type Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { LeagueTeams } from '../detail/LeagueTeams'
import { BrowseDiscover } from './BrowseDiscover'
import { BrowseLayout } from './BrowseLayout'
import { BrowseModel } from './BrowseModel'
import { CapabilityBadges } from './CapabilityBadges'
import { ForYouInputs, ForYouSnapshot } from './ForYouSnapshot'
import { FootballFame } from './popular/FootballFame'

const registry = new RendererRegistry()
const titleName = (slug: string) => registry.esports.titleName(slug)
const names = (rows: readonly { name: string }[]) => rows.map(({ name }) => name)

const capabilities = {
  live: true,
  events: true,
  standings: true,
  bracket: false,
  lineups: true,
  clips: false,
}
/**
 * `more` is spread last, so it can replace the defaults, the sport included.
 */
function league(id: string, name: string, more: Partial<CompetitionSummary> = {}): CompetitionSummary {
  return { id, sport: 'football', name, type: 'league', capabilities, ...more }
}

const premierLeague = league('fb:lg:100039', 'Premier League', { country: 'England' })
/**
 * Without standings, which is where "no table" in its caption comes from.
 */
const faCup = league('fb:lg:100045', 'FA Cup', {
  country: 'England',
  capabilities: { ...capabilities, standings: false },
})
/**
 * The hyphen is how the data spells the country. The headings and reasons are expected to show it
 * as "Saudi Arabia".
 */
const proLeague = league('fb:lg:100307', 'Pro League', { country: 'Saudi-Arabia' })
const championsLeague = league('fb:lg:100002', 'UEFA Champions League', { country: 'World' })
const friendlies = league('fb:lg:100667', 'Club Friendlies', { country: 'World' })

/** A football season under the service's second numbering, where 39 is no longer the Premier League. */
const season = [
  league('fb:lg:39', 'Regional League', { country: 'England' }),
  premierLeague,
  league('fb:lg:100040', 'Championship', { country: 'England' }),
  faCup,
  proLeague,
  league('fb:lg:100308', 'Division 1', { country: 'Saudi-Arabia' }),
  championsLeague,
  league('fb:lg:100003', 'UEFA Europa League', { country: 'World' }),
  friendlies,
]

const followedTeam = (id: string, name: string, sport: Sport = 'football') =>
  FollowedTeam.make({ id, name, sport, alertKinds: new Set() })
/**
 * The country, title and tier aren't passed on, so suggestions have to find them by looking up the
 * followed id in the catalogue.
 */
const followedLeague = (competition: CompetitionSummary) =>
  FollowedCompetition.decodeOrThrow({ id: competition.id, name: competition.name, sport: competition.sport })

describe('the discover sections of a season', () => {
  const follows = FollowsState.make({
    teams: [followedTeam('fb:tm:1', 'Northgate'), followedTeam('fb:tm:2', 'Southport')],
    competitions: [followedLeague(championsLeague), followedLeague(proLeague)],
  })
  // Northgate's list holds one competition that is followed already and one of friendlies. Neither
  // may be suggested, even though a followed team plays there.
  const details = {
    'fb:tm:1': {
      competitions: [premierLeague, faCup, championsLeague, friendlies],
    },
    'fb:tm:2': { competitions: [faCup] },
  }

  it('suggest where the followed teams play, then more of the followed countries', () => {
    const inputs = ForYouInputs.make('football', season, details, {}, [], 2)
    const held = ForYouSnapshot.updated(undefined, inputs, follows)
    const rows = ForYouSnapshot.rows(held, titleName)
    // Two followed teams put the FA Cup before the Premier League with one, and Division 1 comes
    // last with none. The Europa League is missing although a "World" competition is followed,
    // because "World" doesn't count as a shared country. The Championship is missing because no
    // followed competition is from England.
    expect(
      rows.map((row) => `${row.competition.name}: ${BrowseDiscover.caption(row.reason, row.competition)}`),
    ).toEqual([
      'FA Cup: Northgate and Southport play here, no table',
      'Premier League: Northgate plays here',
      'Division 1: More from Saudi Arabia',
    ])

    const more = { ...follows, competitions: [...follows.competitions, followedLeague(faCup)] }
    // The clone is equal in value but is another list, so the snapshot takes the new inputs and
    // keeps the old follows. That is why the FA Cup stays suggested although `more` follows it.
    const reread = ForYouInputs.make('football', structuredClone(season), details, {}, [], 2)
    const kept = ForYouSnapshot.updated(held, reread, more)
    expect(ForYouSnapshot.rows(kept, titleName)).toEqual(rows)
    // Without team details the inputs differ in value, so the new follows are taken up and the FA
    // Cup drops out.
    const changed = ForYouSnapshot.updated(kept, ForYouInputs.make('football', season, {}, {}, [], 2), more)
    expect(ForYouSnapshot.rows(changed, titleName)[0]?.competition.name).not.toBe('FA Cup')
  })

  it('count who else plays there', () => {
    const teams = ['A', 'B', 'C', 'D'].map((name) => followedTeam(name, name))
    const details = Object.fromEntries(teams.map(({ id }) => [id, { competitions: [premierLeague] }]))
    const inputs = ForYouInputs.make('football', season, details, {}, [], 2)
    const snapshot = { inputs, follows: FollowsState.make({ teams }) }
    // Four teams play here: the first is named, and the other three are only counted. With exactly
    // two, both would be named.
    expect(ForYouSnapshot.rows(snapshot, titleName)[0]?.reason).toBe('A and 3 more play here')
  })

  it('find the popular leagues by name where the ids are others’', () => {
    const popular = BrowseDiscover.popular('football', season, [], 2)
    expect(names(popular)).toEqual(['Premier League', 'UEFA Champions League', 'UEFA Europa League'])
    // The ranking has to list the same ids in the same order as the rows, since other sections
    // sort by it.
    expect(FootballFame.make(season, 2).popular).toEqual(popular.map(({ id }) => id))
    // Under the first numbering the id decides, so the league with id 39 leads whatever its name
    // is.
    expect(names(BrowseDiscover.popular('football', season, [], 1))[0]).toBe('Regional League')
  })

  it('stand in their order, each only with rows', () => {
    // The counts are given out of order, one is zero and two sections are left out. A zero and a
    // missing count both have to hide the section.
    const counts = { packs: 1, liveNow: 2, popular: 0, groups: 3 }
    expect(BrowseLayout.make('football', true, counts)).toEqual({
      sections: ['liveNow', 'packs'],
      isEmpty: false,
      showsAllCompetitionsLabel: true,
      showsPandaScoreFooter: false,
    })
    // The counts still include live matches and packs, but none of the sections may show when they
    // are switched off. The footer depends on the sport and on there being groups, not on the
    // sections.
    expect(BrowseLayout.make('esports', false, counts)).toMatchObject({
      sections: [],
      showsAllCompetitionsLabel: false,
      showsPandaScoreFooter: true,
    })
    expect(BrowseLayout.make('esports', true, { groups: 0 })).toMatchObject({
      isEmpty: true,
      showsPandaScoreFooter: false,
    })
    // A query of blanks counts as no query. For players the sections stay away even when nothing
    // is typed.
    expect([BrowseDiscover.showsSections('teams', ' '), BrowseDiscover.showsSections('players', '')]).toEqual(
      [true, false],
    )
  })
})

describe('esports competitions', () => {
  // The title is part of the id because both S cups have the same name, and rows with the same id
  // would be merged.
  const cup = (tier: CompetitionSummary['tier'], title = 'dota-2') =>
    league(`es:lg:${tier}${title}`, `${tier} Cup`, { sport: 'esports', title, tier })
  // Listed with the lower tiers first, so that results left in the catalogue's order would fail.
  const catalog = [cup('D'), cup('C'), cup('B'), cup('A'), cup('S', 'valorant'), cup('S'), cup(undefined)]
  const titleOrder = ['dota-2', 'valorant']

  it('are popular from tier A on, the best tier and the service’s first titles first', () => {
    expect(BrowseDiscover.popular('esports', catalog, titleOrder).map(({ id }) => id)).toEqual([
      'es:lg:Sdota-2',
      'es:lg:Svalorant',
      'es:lg:Adota-2',
    ])
  })

  it('are suggested for a followed title, down to the lowest tier followed', () => {
    // The lowest tier followed in Dota 2 is C, so S and B qualify and D doesn't. A and C are left
    // out as followed, the Valorant cup because no Valorant competition is followed, and the last
    // cup because it has no tier.
    const follows = FollowsState.make({ competitions: [followedLeague(cup('A')), followedLeague(cup('C'))] })
    const inputs = ForYouInputs.make('esports', catalog, {}, {}, titleOrder)
    const rows = ForYouSnapshot.rows({ inputs, follows }, titleName)
    expect(rows.map(({ competition, reason }) => [competition.name, reason])).toEqual([
      ['S Cup', 'More Dota 2'],
      ['B Cup', 'More Dota 2'],
    ])
  })
})

describe('a catalogue from A to Z', () => {
  const groups = (catalog: CompetitionSummary[], sport: Sport, query: string) =>
    BrowseModel.groups(catalog, sport, query, registry).map(
      ({ heading, competitions }) => `${heading}: ${names(competitions).join(', ')}`,
    )

  it('groups football by country and is narrowed by name or country', () => {
    // An empty country has to land under "World". The cup is put into the catalogue twice below
    // and must be listed once.
    const cup = league('fb:lg:5', 'Nations Cup', { country: '' })
    const catalog = [...season, cup, cup]
    // Friendlies are kept out of the suggestions but not out of this list.
    expect(groups(catalog, 'football', ' ')).toEqual([
      'England: Championship, FA Cup, Premier League, Regional League',
      'Saudi Arabia: Division 1, Pro League',
      'World: Club Friendlies, Nations Cup, UEFA Champions League, UEFA Europa League',
    ])
    // Capitals, the name as shown and the spelling in the data must all find the same group.
    for (const query of ['SAUDI', 'saudi arabia', 'saudi-arabia']) {
      expect(groups(catalog, 'football', query), query).toEqual(['Saudi Arabia: Division 1, Pro League'])
    }
    expect(groups(catalog, 'tennis', '')).toEqual([])
  })

  it('groups esports by game and finds one by its tag', () => {
    const catalog = [
      league('es:lg:1', 'Autumn Major', { sport: 'esports', title: 'cs-go' }),
      league('es:lg:2', 'Open', { sport: 'esports', title: 'unheard-of' }),
    ]
    // Neither the competition's name nor its slug contains "cs2", so the match has to come from
    // what the registry knows of the game. A title that it doesn't know falls under the sport's
    // own name.
    expect(groups(catalog, 'esports', 'cs2')).toEqual(['Counter-Strike 2: Autumn Major'])
    expect(groups(catalog, 'esports', 'open')).toEqual(['Esports: Open'])
  })

  it.each(allSport)('lists all of %s under its own name alone', (sport) => {
    const catalog = [league('x', 'Top Tier', { sport, country: 'Peru', title: 'dota-2' })]
    const { name, inSentence } = SportStyle.of(sport)
    // For a sport called Football these are "FOOTBALL", "football ", "Footbal" and "al". Case and
    // outer blanks don't matter, but part of a sport's name finds nothing, or short queries would
    // list the whole catalogue. The competition's name and country contain none of them, so a hit
    // can only come from the sport.
    const typed = [name.toUpperCase(), `${inSentence.toLowerCase()} `, name.slice(0, -1), 'al']
    expect(typed.map((query) => groups(catalog, sport, query).length)).toEqual([1, 1, 0, 0])
  })

  it('says what the data lacks', () => {
    const badges = (sport: Sport, covered: Partial<typeof capabilities>) =>
      CapabilityBadges.caption('Type', {
        sport,
        country: 'Spain',
        capabilities: { ...capabilities, ...covered },
      })
    // "results only" stands in for "no live events" as well, so the two never appear together
    // here.
    expect(badges('football', { live: false, events: false, standings: false })).toBe(
      'Type, results only, no table',
    )
    expect(badges('football', { events: false })).toBe('Type, no live events')
    expect(badges('esports', { bracket: true })).toBe('Type, bracket')
    // In tennis the same gaps go unmentioned and the country is shown instead.
    expect(badges('tennis', { live: false, standings: false })).toBe('Type, Spain')
    expect(CapabilityBadges.caption('Type')).toBe('Type')
  })
})

it('reads the teams of a league without a table off its matches', () => {
  const team = (id: string, name: string) => ({ id, name })
  // Team 1 keeps the name it had first, "Team 10", not "Renamed". Team 2 is first met as a
  // placeholder with a stray blank, which has to be passed over until its real name turns up.
  const matches = [
    match('rugby', 'scheduled', { home: team('1', 'Team 10'), away: team('2', ' TBD') }),
    match('rugby', 'scheduled', { home: team('3', 'team 2'), away: undefined }),
    match('rugby', 'scheduled', { home: team('2', 'Élan'), away: team('1', 'Renamed') }),
  ]
  // Sorted as a reader would: accents and case are ignored, and 2 comes before 10.
  expect(names(LeagueTeams.section(matches, false))).toEqual(['Élan', 'team 2', 'Team 10'])
  expect(LeagueTeams.section(matches, true)).toEqual([])
  // The first match alone gives one usable name, and that isn't enough for a section.
  expect(LeagueTeams.section(matches.slice(0, 1), false)).toEqual([])
})
