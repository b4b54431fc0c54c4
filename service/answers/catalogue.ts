/*
 * Turns the season's world and some fixed tables into answers about what there is to find and
 * follow, rather than about how matches go. A typical handler takes the season and the query from
 * its Ask, narrows the rows to the sports of the query, and passes them with a codec to served,
 * which encodes them beside the sports they came from. The state that this module itself keeps
 * between requests is the memo of folded names, which searches fill.
 */
import aliases from '../../resources/aliases.json'
import { Memo } from '../../src/core/base/Memo'
import { arrayCodec } from '../../src/core/json/codec'
import { CompetitionSummary } from '../../src/core/model/CompetitionSummary'
import { Health } from '../../src/core/model/Health'
import type { Player } from '../../src/core/model/Player'
import { RewardCampaign } from '../../src/core/model/RewardCampaign'
import { SearchResult } from '../../src/core/model/SearchResult'
import { ServedPack } from '../../src/core/model/ServedPack'
import { allSport, type Sport } from '../../src/core/model/Sport'
import { SportInfo } from '../../src/core/model/SportInfo'
import { SportStyle } from '../../src/core/model/SportStyle'
import { AliasMatch } from '../../src/core/nicknames/AliasMatch'
import { SportMark } from '../../src/core/renderers/SportMark'
import { DAY } from '../../src/core/time/iso'
import { Calendar } from '../season/Calendar'
import { seasonId } from '../season/MatchRecords'
import { isSoloist, soloist, squadOf } from '../season/squads'
import { titleRows } from '../season/titleRows'
import type { World } from '../season/World'
import { sportsOf } from './matches'
import { packs as packRows } from './packs'
import { type Ask, type Served, served } from './Served'

/**
 * For each kind of row, so one search may give 20 teams and 20 competitions.
 */
const mostHits = 20

export function sports({ query }: Ask): Served {
  // A title without a mark goes by its slug, so the name is never missing.
  const titles = titleRows.map(({ slug }) => ({ slug, name: SportMark.title(slug)?.name ?? slug }))
  const rows = [...sportsOf(query)].map((key) => ({
    key,
    name: SportStyle.of(key).name,
    titles: key === 'esports' ? titles : [],
  }))
  return served(arrayCodec(SportInfo.codec), rows, [])
}

/**
 * A competition must pass both the sports of the query and the single sport, if one is named. The
 * current season is worked out at each request, so it changes as the clock goes on.
 */
export function competitions({ season, query }: Ask): Served {
  const sport = query.get('sport')
  const rows = season.world.competitions
    .filter((competition) => sportsOf(query).has(competition.sport))
    .filter((competition) => sport === null || competition.sport === sport)
    .map((competition) => ({
      ...competition,
      currentSeasonId: seasonId(competition, Calendar.seasonAt(competition, season.clock.now)),
    }))
  return served(arrayCodec(CompetitionSummary.codec), rows, new Set(rows.map((row) => row.sport)))
}

/** By the beginning of any word of a name, and by the nicknames of the table. */
export function search({ season, query }: Ask): Served {
  const asked = AliasMatch.fold(query.get('q') ?? '')
  const only = query.get('sport')
  const sports = new Set([...sportsOf(query)].filter((sport) => only === null || sport === only))
  // Every string starts with the empty one, so without the check an empty search would hit
  // everything.
  const isHit = ({ name, sport }: { name: string; sport: Sport }) =>
    sports.has(sport) && asked !== '' && namesOf(name, sport).some((each) => each.startsWith(asked))
  const first = <Row extends { name: string; sport: Sport }>(rows: Iterable<Row>) =>
    [...rows].filter(isHit).slice(0, mostHits)
  const { competitions } = season.world
  // Sessions have no sides, so nobody could follow a driver.
  const teams = [...season.world.teams.values()].filter(({ sport }) => sport !== 'formula-1')
  // Players are searched for alone, never beside teams and competitions, so squads are gathered
  // only when they are asked for.
  const isForPlayers = query.get('type') === 'player'
  const result: SearchResult = {
    teams: isForPlayers ? [] : first(teams),
    competitions: isForPlayers ? [] : first(competitions),
    players: isForPlayers ? first(playersOf(season.world, sports)) : [],
  }
  return served(SearchResult.codec, result, sports)
}

const folded = new Memo<string, string[]>(50_000)

/** Each name from each of its words on. */
function namesOf(name: string, sport: Sport): string[] {
  // The sport is part of the key because nicknames are looked up by sport and name together: the
  // same name in two sports may have different ones.
  return folded.value(`${sport} ${name}`, () => {
    const nicknames = aliases.find((row) => row.sport === sport && row.name === name)?.aliases ?? []
    // "Nordic Ice-Bears" gives "Nordic Ice Bears", "Ice Bears" and "Bears", each then folded. So
    // the beginning of any word finds it, also with the words that follow, but the middle of a
    // word doesn't.
    return [name, ...nicknames].flatMap((each) => {
      const words = each.split(/[\s-]+/)
      return words.map((_, place) => AliasMatch.fold(words.slice(place).join(' ')))
    })
  })
}

/**
 * A soloist counts as the one player of their team, a national team adds nobody, and any other
 * team adds its squad. Sports without a player search are left out first.
 */
function playersOf({ teams }: World, sports: ReadonlySet<Sport>): Player[] {
  const searched = [...sports].filter((sport) => SportStyle.of(sport).hasPlayerSearch)
  return [...teams.values()]
    .filter(({ sport }) => searched.includes(sport))
    .flatMap((team) => (isSoloist(team) ? soloist(team) : team.national ? [] : squadOf(team)))
}

/** The tournaments of the highest tier take turns at giving rewards: there is always one, and one to come. */
export function rewards({ season }: Ask): Served {
  const { clock, world } = season
  const tournaments = world.competitions.filter(({ tier }) => tier === 'S')
  const length = 6 * DAY
  // Turns are counted in whole lengths of the clock's time, and both ends are then converted to
  // the season's. Campaign 7 therefore ends just as 8 begins. With three tournaments, 7 goes to
  // the one at index 1 and 8 to the one at index 2, so there must be at least one of this tier.
  const turn = Math.floor(clock.now / length)
  const campaigns = [turn, turn + 1].map((number): RewardCampaign => {
    const { id, name } = tournaments[number % tournaments.length]!
    return {
      id: `reward-${number}`,
      competitionId: id,
      title: `${name} viewer pass`,
      platform: number % 3 === 0 ? 'youtube' : 'twitch',
      sourceUrl: `https://rewards.example/${number}`,
      startsAt: clock.ofClock(number * length),
      endsAt: clock.ofClock((number + 1) * length),
      watchMinutes: 60,
      linking: 'Link your game account on the campaign page first.',
      ...(number % 2 === 0 && { regions: ['DE', 'GB', 'US'] }),
      summary: `Watch an hour of ${name} for a banner.`,
    }
  })
  return served(arrayCodec(RewardCampaign.codec), campaigns, ['esports'])
}

export const packs = (): Served => served(arrayCodec(ServedPack.codec), [...packRows], [])

/** The file as it stands: its football ids are those of the second source. */
export const nicknames = (): Served => ({ data: { version: 'local', rows: aliases }, sports: [] })

/**
 * Both providers report the same fixed usage, and their last poll is always the present moment of
 * the season.
 */
export function health({ season }: Ask): Served {
  const provider = {
    usedToday: 1200,
    limitDay: 75_000,
    lastPollAt: season.clock.ofClock(season.clock.now),
    degraded: false,
  }
  return served(Health.codec, { apiFootball: provider, pandascore: provider }, allSport)
}
