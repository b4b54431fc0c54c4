/*
 * Builds the pages of a competition, a team and a player from what the world knows of them and
 * from their fixtures around now. All three pass the fixtures through one function, which parts
 * the ended ones from those to come and makes the records. The page of a competition also settles
 * which of two seasons and which stage it shows, and fills the table or the bracket only if that
 * stage has one. An id that leads to nothing ends in notFound.
 */
import {
  type BracketRound,
  CompetitionDetail,
  type Season as ServedSeason,
  type Stage,
  type StandingsGroup,
} from '../../src/core/model/CompetitionDetail'
import { type Event, Phase } from '../../src/core/model/Event'
import { Participant } from '../../src/core/model/Participant'
import { PlayerDetail } from '../../src/core/model/Player'
import type { Sport } from '../../src/core/model/Sport'
import { SportStyle } from '../../src/core/model/SportStyle'
import { TeamDetail } from '../../src/core/model/TeamDetail'
import { RoundLabel } from '../../src/core/renderers/RoundLabel'
import { DAY } from '../../src/core/time/iso'
import { calendarOf } from '../../src/core/time/ZoneCalendar'
import { Calendar, type Fixture } from '../season/Calendar'
import { seasonId } from '../season/MatchRecords'
import { roundName, stageName } from '../season/roundName'
import type { Season } from '../season/Season'
import { isSoloist, soloist, squadOf, teamIdOf } from '../season/squads'
import type { Competition } from '../season/World'
import { type Ask, notFound, type Served, served } from './Served'

/** How far a page looks ahead and back, and how many matches it shows either way: more where a day has more. */
const span = 35 * DAY
const most = 10

export function competition({ season, id, query }: Ask): Served {
  const found = season.world.competition(id)
  if (!found) throw notFound()
  const { now } = season.clock
  const current = Calendar.seasonAt(found, now)
  // Only the season before the current one can be chosen. Any other id, or none, shows the current
  // one.
  const shown = query.get('season') === seasonId(found, current - 1) ? current - 1 : current
  const seasons = [current, current - 1].map((index) => seasonOf(season, found, index, index === current))
  // The current season stands first and the one before it second, so the difference is the place
  // in the list: with 7 current and 6 shown it is 1.
  const chosen = seasons[current - shown]!
  const stage =
    chosen.stages.find(({ id }) => id === query.get('stage')) ?? stageAt(season, found, shown, chosen)
  // For an earlier season the window lies around its end, since one around now could miss its
  // matches altogether.
  const end = Math.min(now, Calendar.seasonStart(found, shown + 1))
  // At a season's end, what is to come is the next one's.
  const fixtures = Calendar.between(found, end - span, end + span).filter(
    (fixture) => fixture.season === shown || (shown === current && fixture.season > shown),
  )
  const { past, coming } = around(season, fixtures)
  const page: CompetitionDetail = {
    competition: { ...found, currentSeasonId: seasonId(found, current) },
    seasons,
    season: chosen,
    ...(stage && { stage }),
    standings: stage?.hasStandings ? standings(season, found, shown) : [],
    bracket: stage?.hasBracket ? bracket(season, found, shown) : [],
    recent: past,
    upcoming: coming,
  }
  return served(CompetitionDetail.codec, page, [found.sport])
}

export function team({ season, id }: Ask): Served {
  const found = season.world.teams.get(id)
  if (!found) throw notFound()
  const { past, coming } = around(season, season.fixturesOf(id, span))
  // A soloist is the player itself, so there is no squad to list even in a sport whose players can
  // be searched.
  const hasSquad = SportStyle.of(found.sport).hasPlayerSearch && !isSoloist(found)
  const page: TeamDetail = {
    team: found,
    next: coming,
    last: past,
    competitions: [...season.world.competitionsOf(id)],
    players: hasSquad ? [...squadOf(found)] : [],
  }
  return served(TeamDetail.codec, page, [found.sport])
}

/**
 * The id of a soloist is that of its team, so this is tried first. Otherwise the id has to lead to
 * a club and also be found in its squad.
 */
export function player({ season, id }: Ask): Served {
  const alone = season.world.teams.get(id)
  const club = season.world.teams.get(teamIdOf(id))
  const found = alone ? soloist(alone) : club && squadOf(club).find((member) => member.id === id)
  if (!found) throw notFound()
  // The club can't be missing here: without a soloist, the player was found in its squad.
  const { past, coming } = around(season, season.fixturesOf(alone?.id ?? club!.id, span))
  return served(PlayerDetail.codec, { player: found, next: coming, last: past }, [found.sport])
}

/** A match is to come until it ends. The latest result comes first. */
function around(season: Season, fixtures: readonly Fixture[]): { past: Event[]; coming: Event[] } {
  const { now } = season.clock
  // The slices below count on this order. Sorting makes a new array, so the caller's stays as it
  // was.
  const inOrder = fixtures.toSorted((a, b) => a.startTime - b.startTime)
  // A Set keeps the order in which it was filled, so its last ten are the latest results.
  const ended = new Set(inOrder.filter((fixture) => season.results.ended(fixture, now)))
  const past = [...ended].slice(-most)
  // A match that began up to six days ago and hasn't ended still counts, which keeps those that
  // last for days.
  const open = inOrder.filter((fixture) => fixture.startTime > now - 6 * DAY && !ended.has(fixture))
  const ofTheDay = open.filter(({ startTime }) => startTime <= now + DAY).length
  // Twenty more than the day has are made into records, because the filter drops those that are
  // neither scheduled nor in play. With 14 open matches that start by this time tomorrow, up to 34
  // records are made and at most 14 shown.
  const coming = open
    .slice(0, ofTheDay + 2 * most)
    .map((fixture) => season.record(fixture))
    .filter(({ status }) => status.phase === 'scheduled' || Phase.isInPlay(status.phase))
  return {
    past: past.reverse().map((fixture) => season.record(fixture)),
    coming: coming.slice(0, Math.max(most, ofTheDay)),
  }
}

function seasonOf({ clock }: Season, found: Competition, index: number, isCurrent: boolean): ServedSeason {
  const id = seasonId(found, index)
  const groupRounds = Calendar.groupRounds(found)
  const first = stageName({ competition: found, round: 0 })
  // The table goes in before the bracket, an order that stageAt relies on. The ids begin with that
  // of the season, so a stage asked for from another season matches none and the page falls back
  // on the stage in play.
  const stages: Stage[] = []
  if (found.capabilities.standings)
    stages.push({ id: `${id}:table`, name: first, hasStandings: true, hasBracket: false })
  if (found.capabilities.bracket) {
    const name = stageName({ competition: found, round: groupRounds })
    stages.push({ id: `${id}:bracket`, name, hasStandings: false, hasBracket: true })
  }
  // A season ends where the next begins. The label takes a day off that, so one from 1 January
  // 2026 to 1 January 2027 reads 2026 and not 2026/27.
  const [from, to] = [index, index + 1].map((place) => clock.ofClock(Calendar.seasonStart(found, place)))
  return { id, label: seasonLabel(from!, to! - DAY), current: isCurrent, stages }
}

/** "2026/27", or for a short season the month it begins in: "October 2026". */
function seasonLabel(from: number, to: number): string {
  const utc = calendarOf('UTC')
  const [start, end] = [utc.parts(from), utc.parts(to)]
  // The length is tested before the years, so a short season from December into January is still
  // named by its first month.
  if (to - from < 100 * DAY) return `${utc.shortMonthSymbols[start.month - 1]} ${start.year}`
  // The padding keeps two digits, as in 2008/09.
  return start.year === end.year
    ? `${start.year}`
    : `${start.year}/${String(end.year % 100).padStart(2, '0')}`
}

/** The stage in play: the bracket once its first match is near. */
function stageAt(
  season: Season,
  found: Competition,
  index: number,
  { stages }: ServedSeason,
): Stage | undefined {
  const [first, second] = stages
  if (!second) return first
  // Rounds count from 0, so the number of group rounds is also the index of the first round after
  // them: six group rounds are 0 to 5, and the bracket begins at 6.
  const knockout = Calendar.at(found, index, Calendar.groupRounds(found), 0)
  // Near means less than a day away. For a season that is over this holds as well, so it opens on
  // its bracket.
  return season.clock.now > knockout.startTime - DAY ? second : first
}

/** The sports whose tables count these. */
const columns = {
  draws: new Set<Sport>(['football', 'cricket', 'rugby', 'handball']),
  goals: new Set<Sport>(['football', 'ice-hockey', 'handball']),
  points: new Set<Sport>(['football', 'ice-hockey', 'cricket', 'rugby', 'handball', 'volleyball']),
}

function standings(season: Season, found: Competition, index: number): StandingsGroup[] {
  const tables = season.results.tables(found, index, season.clock.now)
  // A column that the sport doesn't count is left out of the row, not sent as 0.
  const has = (column: keyof typeof columns) => columns[column].has(found.sport)
  // The rank is only the place in the list, so the rows have to arrive in their final order. A
  // single table goes without a name, and several are lettered from A, whose character code is 65.
  return tables.map((rows, group) => ({
    ...(tables.length > 1 && { name: `Group ${String.fromCharCode(65 + group)}` }),
    rows: rows.map(({ team, win, draw, loss, goalsFor, goalsAgainst, points }, place) => ({
      rank: place + 1,
      participant: Participant.ref(team),
      played: win + draw + loss,
      win,
      loss,
      ...(has('draws') && { draw }),
      ...(has('goals') && { goalsFor, goalsAgainst, goalDiff: goalsFor - goalsAgainst }),
      ...(has('points') && { points }),
    })),
  }))
}

function bracket(season: Season, found: Competition, index: number): BracketRound[] {
  const first = Calendar.groupRounds(found)
  return Array.from({ length: Calendar.rounds(found) - first }, (_, round) => {
    const slots = Calendar.slots(found, first + round)
    const fixtures = Array.from({ length: slots }, (_, slot) =>
      Calendar.at(found, index, first + round, slot),
    )
    // The first match names the whole round, so a round needs at least one slot. Where there is no
    // long label, the word itself serves.
    const word = roundName(fixtures[0]!)
    return {
      name: RoundLabel.long(word) ?? word,
      events: fixtures.map((fixture) => season.record(fixture)),
    }
  })
}
