/*
 * Turns static rows of competitions into the lists the service works from: the constructor adds
 * one row after another, and each addition gathers its sides, then files the competition and its
 * sides for lookup. The order of rows is part of the result. A row may take sides from
 * competitions already added, and an ordinal goes into the ids made for its sides, from which
 * their strengths are drawn. No seed or clock comes in, so two worlds with the same crowd are
 * equal.
 */
import aliases from '../../resources/aliases.json'
import type { CompetitionSummary, CompetitionType } from '../../src/core/model/CompetitionSummary'
import { EntityID } from '../../src/core/model/EntityID'
import type { Participant } from '../../src/core/model/Participant'
import type { Sport } from '../../src/core/model/Sport'
import { countryName } from '../../src/core/text/countryName'
import { CuratedCompetitions } from '../../src/core/theme/CuratedCompetitions'
import { type CuratedTeam, CuratedTeams } from '../../src/core/theme/CuratedTeams'
import { crowdRow, footballRows, leagueRows, type NamedRow, soloRows } from './competitionRows'
import { boardCode, clubName, handle, personName } from './names'
import { places } from './places'
import { Random } from './Random'
import { esportsRows } from './titleRows'

/** A side of matches: a club, a country, or a player or driver of his own. */
export interface Team extends Participant {
  /** The country whose people play in it. */
  home: string
  /** From 0 to 1. */
  strength: number
}

export interface Competition extends CompetitionSummary {
  /** Its place among all competitions, which the ids of its matches carry. */
  ordinal: number
  plan: NamedRow
  /**
   * Order counts: cups take sides by their place in this list. A side can be the same object in
   * several competitions.
   */
  teams: readonly Team[]
}

/** The competitions and the sides that play in them, the same for every seed. */
export class World {
  readonly competitions: Competition[] = []
  readonly teams = new Map<string, Team>()
  private readonly competitionsByTeam = new Map<string, Competition[]>()
  /** How many clubs were invented for a sport and country: the next one comes from the next city. */
  private readonly invented = new Map<string, number>()

  /** `crowd` more matches are always in play. */
  constructor(crowd = 0) {
    // The order of the curated entries is kept, and a league must come before the cups that draw
    // on it: fb:lg:45 takes its sides from fb:lg:39 and fb:lg:40.
    const football = CuratedCompetitions.footballEntries.flatMap(({ id = '', name, country }): NamedRow[] => {
      const plan = footballRows[id]
      return plan ? [{ id, name, country, ...plan }] : []
    })
    const rows = [...football, ...esportsRows(), ...leagueRows, ...soloRows]
    // The crowd league goes last, so that it shifts no other ordinal, and with it no made id.
    for (const row of crowd > 0 ? [...rows, crowdRow(crowd)] : rows) this.add(row)
  }

  competition(id: string): Competition | undefined {
    return this.competitions.find((competition) => competition.id === id)
  }

  competitionsOf(teamId: string): readonly Competition[] {
    return this.competitionsByTeam.get(teamId) ?? []
  }

  private add(plan: NamedRow): void {
    const { id, name, country, tier, game, group = 0, playoffs = 0, lacks } = plan
    const ordinal = this.competitions.length
    const sport = EntityID.sport(id)!
    const countryCode = places[country ?? '']?.code
    // With 32 playoffs and no group, fb:lg:45 is a cup; with groups of 4 and 16 playoffs, fb:lg:2
    // is a tournament. Formula 1 has neither and counts as a league.
    const type: CompetitionType = playoffs === 0 ? 'league' : group === 0 ? 'cup' : 'tournament'
    // A row that lacks 'live' loses events too, while one that lacks 'events' stays live. The
    // sides are gathered before the competition is filed, so they see only earlier ones.
    const competition: Competition = {
      ordinal,
      plan,
      teams: this.sides(plan, sport, ordinal),
      id,
      sport,
      name,
      ...(game && { title: game.slug }),
      ...(country !== undefined && { country }),
      ...(countryCode !== undefined && { countryCode }),
      ...(tier && { tier }),
      type,
      capabilities: {
        live: lacks !== 'live',
        events: lacks === undefined,
        standings: group > 0,
        bracket: playoffs > 0,
        lineups: sport === 'football',
        clips: sport === 'football',
      },
      artwork: { logo: `/v1/img/competition/${id}` },
    }
    this.competitions.push(competition)
    for (const team of competition.teams) {
      this.teams.set(team.id, team)
      this.competitionsByTeam.set(team.id, [...this.competitionsOf(team.id), competition])
    }
  }

  /** The named sides first, then as many invented ones as are missing. */
  private sides(plan: NamedRow, sport: Sport, ordinal: number): Team[] {
    const { size, header, clubs = [], from = [], nations = [], isSolo, country } = plan
    // Ordinal 3 and index 12 give 503012. Nations and curated clubs both count from 0, so a row
    // has one or the other; invented sides go on from the number of sides there are.
    const number = (index: number) => 500_000 + ordinal * 1000 + index
    const prefix = plan.id.split(':')[0]!
    const ofHeader = header === undefined ? [] : CuratedTeams.all.filter(({ group }) => group === header)
    const curated = [...ofHeader, ...clubs.map((name) => CuratedTeams.team('', name, sport)!)]
    const sides = [
      ...from.flatMap(([id, first, count]) => this.competition(id)!.teams.slice(first, first + count)),
      ...nations.map((nation, index) => this.nation(nation, sport, `${prefix}:tm:${number(index)}`)),
      ...curated.map((row, index) => this.curated(row, plan, `${prefix}:tm:${number(index)}`)),
    ]
    // Named sides are never cut: where they fill the size already, nothing is invented.
    while (sides.length < size) {
      const index = sides.length
      const home = country ?? countriesWithClubs[index % countriesWithClubs.length]!
      const kind = isSolo ? 'pl' : 'tm'
      const id = `${prefix}:${kind}:${number(index)}`
      // Clubs of many countries, each its first, would all have the same ending.
      const ending = country === undefined ? index : 0
      sides.push(isSolo ? soloist(id, plan, sport, sides) : this.club(id, sport, home, ending))
    }
    return sides
  }

  /**
   * A country is one team per sport: Brazil in a second football competition is the team of the
   * first, with its id, and the id offered here goes unused.
   */
  private nation(home: string, sport: Sport, id: string): Team {
    const name = countryName(home)
    const known = [...this.teams.values()].find(
      (team) => team.national && team.sport === sport && team.name === name,
    )
    return known ?? { ...teamOf(id, name, sport, home), shortName: boardCode(home), national: true }
  }

  /** An organisation's best-known team plays the first title that names it. */
  private curated({ names, id, sport }: CuratedTeam, { country, game }: NamedRow, made: string): Team {
    const name = names[0]!
    const known = id ?? aliases.find((row) => row.sport === sport && row.name === name)?.id
    const shortName = names.findLast((other) => other.length <= 5) ?? boardCode(name)
    // A known id goes to the first competition that claims it. Used twice, it would merge two
    // teams in the lookups by id.
    const team = teamOf(
      known === undefined || this.teams.has(known) ? made : known,
      name,
      sport,
      country ?? 'USA',
    )
    if (!game) return team
    // A title's team shows no country, but its home stays, since teamOf needs a place to look up.
    const { country: _, countryCode: __, ...organisation } = team
    return { ...organisation, title: game.slug, shortName }
  }

  /**
   * The count runs across competitions, so a second league of a country goes on where the first
   * stopped. With 5 cities, place 7 is round 1 and the city at index 2; the round also shifts the
   * number that clubName gets.
   */
  private club(id: string, sport: Sport, home: string, ending: number): Team {
    const { cities } = places[home]!
    const key = `${sport} ${home}`
    const place = this.invented.get(key) ?? 0
    this.invented.set(key, place + 1)
    const round = Math.floor(place / cities.length)
    const city = cities[place % cities.length]!
    const team = teamOf(id, clubName(city, place + round + sport.length + ending, home), sport, home)
    return home === 'USA' ? { ...team, shortName: boardCode(city) } : team
  }
}

/**
 * A country with a single city would repeat it at once. The order of places decides whose clubs
 * come first.
 */
const countriesWithClubs = Object.keys(places).filter((country) => places[country]!.cities.length > 1)

/**
 * Strength hangs on the id alone, so a side with a new id is also stronger or weaker. The country
 * must be one of places.
 */
function teamOf(id: string, name: string, sport: Sport, home: string): Team {
  return {
    id,
    name,
    sport,
    country: home,
    countryCode: places[home]!.code,
    artwork: { badge: `/v1/img/team/${id}` },
    home,
    strength: new Random('strength', id).next(),
  }
}

/** No two players of a competition share a surname, which is all that boards have room for. */
function soloist(id: string, plan: NamedRow, sport: Sport, others: readonly Team[], attempt = 0): Team {
  const { game } = plan
  // The first try is drawn from the id alone, and each further one adds its number, so the same
  // player comes out every time. The order of draws matters too.
  const random = new Random('soloist', id, ...(attempt > 0 ? [attempt] : []))
  const home = random.pick(Object.keys(places))
  const { given, family } = personName(random, home, id.startsWith('wt:'))
  const picture = `/v1/img/player/${id}`
  const player = {
    ...teamOf(id, game ? handle(random) : `${given} ${family}`, sport, home),
    ...(game ? { title: game.slug } : { shortName: family }),
    artwork: { badge: picture, photo: picture },
  }
  // Players of a title have no short name and pass at once. For the others the search goes on
  // until a surname is free, so there must be more surnames than players.
  const isTaken = others.some(({ shortName }) => shortName !== undefined && shortName === player.shortName)
  return isTaken ? soloist(id, plan, sport, others, attempt + 1) : player
}
