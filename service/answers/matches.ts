/*
 * Answers the requests for matches: those in play, those of a day or with given ids, a single one,
 * the recordings and the moments. The lists first narrow the competitions or ids by what the query
 * names, then ask the season for the records. Fixtures are compared in the season's own time,
 * while clients send and receive times of their own, so ofSeason and ofClock translate at the
 * border. Input that can't be used ends in a Refusal.
 */
import { arrayCodec } from '../../src/core/json/codec'
import { Event } from '../../src/core/model/Event'
import { ReplayRow } from '../../src/core/model/Replay'
import { allSport, isSport, type Sport } from '../../src/core/model/Sport'
import type { StakesTag } from '../../src/core/model/StakesTag'
import { DAY, MINUTE, utc } from '../../src/core/time/iso'
import { instantOfWall } from '../../src/core/time/LocalDay'
import { Calendar } from '../season/Calendar'
import { Random } from '../season/Random'
import type { Competition } from '../season/World'
import { type Ask, idsOf, notFound, Refusal, type Served, served, servedMatches } from './Served'

/**
 * How many different ids a request for live matches may name. They are counted in sets, so a
 * repeated id counts once.
 */
const mostIds = { events: 100, teams: 200 }
const replayAfter = 30 * MINUTE

/** The sports that the client can read. */
export function sportsOf(query: URLSearchParams): ReadonlySet<Sport> {
  // Names that are no sport are dropped. Only a missing parameter means all sports: one without a
  // valid name gives an empty set.
  const named = query.get('sports')?.split(',').filter(isSport)
  return new Set(named ?? allSport)
}

/** The matches in play: all of them, or those asked for by id or by team. */
export function live({ season, query }: Ask): Served {
  const events = new Set(idsOf(query, 'events'))
  const teams = new Set(idsOf(query, 'teams'))
  if (events.size > mostIds.events || teams.size > mostIds.teams) {
    throw new Refusal(400, 'too_many_ids', 'There are too many ids in one request.')
  }
  // The presence of a parameter turns the filter on, not what it holds, so ids that the world
  // doesn't know give no matches rather than all of them.
  const isFiltered = query.has('events') || query.has('teams')
  const isWanted = (id: string, sides: readonly string[]) =>
    !isFiltered || events.has(id) || sides.some((side) => teams.has(side))
  const sports = sportsOf(query)
  // Narrows the search to the competitions of the named matches and teams, and isWanted then picks
  // the matches within them. An unknown id adds undefined here, which equals no competition.
  const named = new Set([...events].map((id) => Calendar.find(season.world, id)?.competition))
  const competitions = season.world.competitions.filter(
    (competition) =>
      sports.has(competition.sport) &&
      (!isFiltered || named.has(competition) || competition.teams.some(({ id }) => teams.has(id))),
  )
  return servedMatches(season.live(competitions, isWanted))
}

/** The matches of a calendar day, or those with the ids asked for. */
export function events({ season, query }: Ask): Served {
  const sports = sportsOf(query)
  if (query.has('events')) {
    // An id without a match adds an empty array and so drops out instead of failing the whole
    // request.
    const matches = idsOf(query, 'events').flatMap((id) => season.match(id) ?? [])
    return servedMatches(matches.filter(({ sport }) => sports.has(sport)))
  }
  const [from, to] = dayOf(query)
  const sport = query.get('sport')
  const competitions = season.world.competitions.filter(
    (competition) => sports.has(competition.sport) && (sport === null || competition.sport === sport),
  )
  // The bounds of the day are in the client's time and have to be moved into the season's before
  // fixtures are sought.
  return servedMatches(season.between(competitions, season.clock.ofSeason(from), season.clock.ofSeason(to)))
}

export function event({ season, id }: Ask): Served {
  const match = season.match(id)
  if (!match) throw notFound()
  return served(Event.codec, match, [match.sport])
}

/** The recordings of finished series; a few are never put online. */
export function replays({ season, query }: Ask): Served {
  const { now } = season.clock
  const rows = idsOf(query, 'events').flatMap((eventId) => {
    const fixture = Calendar.find(season.world, eventId)
    // Asks whether the series had ended by half an hour ago, which holds its recording back for
    // that long. One that ends at 20:00 appears at 20:30, the time also given as its own.
    const endedAt = fixture && season.results.ended(fixture, now - replayAfter)?.endedAt
    // Made from the id and not from the time of the request, so which tenth is left out and the
    // number in the address hang on the series alone.
    const random = new Random('replay', eventId)
    if (fixture?.competition.sport !== 'esports' || endedAt === undefined || random.chance(0.1)) return []
    const url = `https://www.twitch.tv/videos/${random.whole(1_000_000_000, 2_000_000_000)}`
    return [{ eventId, replay: { url, platform: 'twitch', at: season.clock.ofClock(endedAt + replayAfter) } }]
  })
  return served(arrayCodec(ReplayRow.codec), rows, ['esports'])
}

/** The matches of a moment that people can follow, of the last week and the next three. */
export function moments({ season, query }: Ask): Served {
  // What it names depends on the kind: a title, a team's id, a country code or a sport.
  const scope = query.get('scope') ?? ''
  const { now } = season.clock
  const ofCompetitions = (isOne: (competition: Competition) => boolean) =>
    season.between(season.world.competitions.filter(isOne), now - 7 * DAY, now + 21 * DAY)
  const has = (tag: StakesTag) => (match: Event) => match.stakes?.includes(tag) ?? false
  switch (query.get('kind')) {
    case 'grandFinals':
      return servedMatches(ofCompetitions(({ title }) => title === scope).filter(has('final')))
    case 'derbies': {
      // They are rare, so it is the season's.
      const matches = season.fixturesOf(scope, 200 * DAY).filter(({ startTime }) => startTime > now - 7 * DAY)
      // The stakes are on the record and not on the fixture, so the records have to be made before
      // the tag can be tested.
      return servedMatches(matches.map((fixture) => season.record(fixture)).filter(has('derby')))
    }
    case 'nationalTeams': {
      const matches = ofCompetitions(({ sport, plan }) => sport === 'football' && plan.nations !== undefined)
      const isOf = ({ home, away }: Event) => home?.countryCode === scope || away?.countryCode === scope
      return servedMatches(matches.filter(isOf))
    }
    case 'topTier':
      return servedMatches(
        ofCompetitions(({ id, sport, tier }) => sport === scope && (tier === 'S' || id === 'fb:lg:2')),
      )
    default:
      throw new Refusal(400, 'unknown_moment', 'There is no such kind of moment.')
  }
}

/**
 * The end is the start of the next day and not 24 hours on, so a day on which the clocks change
 * keeps its true length: 2026-10-25 has 25 hours in Berlin.
 */
function dayOf(query: URLSearchParams): [from: number, to: number] {
  // A text of another form gives an empty array, so a missing day stands for any date that doesn't
  // match.
  const [, year, month, day] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(query.get('date') ?? '') ?? []
  const zone = query.get('tz') ?? 'UTC'
  if (day === undefined || !isZone(zone)) {
    throw new Refusal(400, 'bad_date', 'The day must be given as 2026-10-17, with a time zone.')
  }
  const startOf = (date: number) => instantOfWall(zone, utc(Number(year), Number(month), date))
  return [startOf(Number(day)), startOf(Number(day) + 1)]
}

function isZone(name: string): boolean {
  try {
    // The constructor throws on a zone that it doesn't know, and that is the test. The comparison
    // only turns success into true.
    return new Intl.DateTimeFormat('en', { timeZone: name }) !== undefined
  } catch {
    return false
  }
}
