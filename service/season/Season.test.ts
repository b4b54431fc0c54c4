/*
 * Runs whole simulated seasons at chosen moments and checks what a reader would see: phases,
 * scores, tables, stakes and wording. Most tests take a season and its movable time from seasonAt,
 * set the time and ask for records again; follow does so for one match after another until each is
 * over. All seasons here share one seed and one world, so a run repeats exactly, and the counts
 * and exact sets expected below belong to that seed.
 */
import { expect, it } from 'vitest'
import { type Event, Phase } from '../../src/core/model/Event'
import { allSport, type Sport } from '../../src/core/model/Sport'
import { BadgeCode } from '../../src/core/renderers/BadgeCode'
import { RendererRegistry } from '../../src/core/renderers/RendererRegistry'
import { DAY, HOUR, MINUTE } from '../../src/core/time/iso'
import { Calendar } from './Calendar'
import type { Standing } from './Results'
import { Season } from './Season'
import { SeasonClock } from './SeasonClock'
import { squadOf, teamIdOf } from './squads'
import { World } from './World'

/**
 * Months count from 0, so this is 12 October 2026, at midnight UTC.
 */
const monday = Date.UTC(2026, 9, 12)
const world = new World()

/**
 * The clock reads time.now at every call, so a test moves the season by assigning to that field.
 * Replacing the whole object would leave the clock on the old one.
 */
function seasonAt(now: number, speed = 1) {
  const time = { now }
  return { time, season: new Season('seed', world, new SeasonClock(() => time.now, speed)) }
}

it('is alive whenever somebody starts it', () => {
  const { time, season } = seasonAt(monday)
  // Every three hours for a week makes 56 moments, nights included.
  for (; time.now < monday + 7 * DAY; time.now += 3 * HOUR) {
    const { now } = time
    const live = season.live()
    const startingSoon = season.between(world.competitions, now, now + HOUR)
    // Six or more of the matches from the last five hours must be over by now.
    const overSince = season.between(world.competitions, now - 5 * HOUR, now)
    // Goes with each expectation, so that a failure names its moment.
    const at = new Date(now).toISOString()
    expect(live.filter(({ status }) => Phase.isInPlay(status.phase)).length, at).toBeGreaterThan(5)
    expect(startingSoon.length, at).toBeGreaterThan(0)
    expect(overSince.filter(({ status }) => status.phase === 'finished').length, at).toBeGreaterThan(5)
  }
})

/** The stations of every match that starts within some hours, every two minutes until it is over. */
function follow(sport: Sport, from: number, hours: number): Event[][] {
  const { time, season } = seasonAt(from)
  const competitions = world.competitions.filter((competition) => competition.sport === sport)
  const fixtures = competitions.flatMap((competition) =>
    Calendar.between(competition, from, from + hours * HOUR),
  )
  // The matches share one time, which jumps back for each of them. That works because a record
  // depends on the present moment, not on what was asked before.
  return fixtures.map((fixture) => {
    const stations: Event[] = []
    // Starts before the planned start, so that a match that is played is first seen as scheduled.
    // Only the return below ends the loop.
    for (time.now = fixture.startTime - 2 * MINUTE; ; time.now += 2 * MINUTE) {
      const match = season.record(fixture)
      stations.push(match)
      // The station that ends it is included, so the last one has the result. A match already
      // called off has just this one.
      if (!['scheduled', 'live', 'break'].includes(match.status.phase)) return stations
    }
  })
}

it.each(allSport)('plays %s out to a result that stands', (sport) => {
  const saturday = monday + 5 * DAY
  // Thirty hours from Saturday's midnight reach to six on Sunday morning.
  const matches = follow(sport, saturday, sport === 'football' || sport === 'esports' ? 3 : 30)
  // Without a match the loop below would pass having checked nothing.
  expect(matches.length).toBeGreaterThan(0)
  for (const stations of matches) {
    const last = stations.at(-1)!
    for (const [index, match] of stations.entries()) {
      const before = stations[index - 1]
      const ids = match.incidents.map(({ id }) => id)
      expect(new Set(ids).size, match.id).toBe(ids.length)
      // Once in play, a match may pause or end but never go back to being scheduled.
      if (before && Phase.isInPlay(before.status.phase))
        expect(match.status.phase, match.id).not.toBe('scheduled')
    }
    // A match called off has no result to check, and a race has no two sides to compare.
    if (last.status.phase !== 'finished' || sport === 'formula-1') continue
    const { home = 0, away = 0 } = last.score
    const ahead = home === away ? 'draw' : home > away ? 'home' : 'away'
    // After extra time or penalties, and in cricket, the bare score needn't name the winner.
    if (!['Penalties', 'Pens', 'AET'].includes(last.status.detail ?? '') && sport !== 'cricket') {
      expect(last.winnerSide, last.id).toBe(ahead)
    }
  }
})

it('has all that football brings: late scorers, goals taken back, cards, changes and matches called off', () => {
  // Collects words from all the matches together; no single match has to bring everything.
  const seen = new Set<string>()
  for (const stations of follow('football', monday + 5 * DAY, 40)) {
    for (const { status, incidents, score } of stations) {
      seen.add(status.phase)
      for (const { type, player, playerId, subtype } of incidents) {
        // The subtype goes first where there is one, so that the finer word is the one collected.
        seen.add(subtype ?? type)
        if (type === 'sub') seen.add(`${positionOf(playerId!)} comes on`)
        if (type === 'goal' && player === undefined) seen.add('scorer unknown')
      }
      // Takes in types such as "ownGoal" by their ending, but not one like "goalCancelled".
      const goals = incidents.filter(({ type }) => type.toLowerCase().endsWith('goal'))
      // More goals in the score than in the list means that the score was told first.
      if ((score.home ?? 0) + (score.away ?? 0) > goals.length) seen.add('score before its goal')
    }
  }
  const expected = 'live break finished postponed goal penaltyGoal ownGoal yellow red sub goalCancelled'
  // Other words may turn up as well; only these have to.
  expect([...seen]).toEqual(
    expect.arrayContaining([...expected.split(' '), 'scorer unknown', 'score before its goal']),
  )
  // The word must be the position exactly as the squads spell it, or this would hold whatever
  // happens.
  expect([...seen]).not.toContain('Goalkeeper comes on')
})

/**
 * The player's id leads to the team, and the team's squad to the position; an id that isn't in the
 * squad gives undefined.
 */
function positionOf(playerId: string): string | undefined {
  const team = world.teams.get(teamIdOf(playerId))!
  return squadOf(team).find(({ id }) => id === playerId)?.position
}

it('has a race in the live list until its classification could be read', () => {
  const { time, season } = seasonAt(monday)
  // A weekend has several sessions, and the record's round tells which of them is the race.
  const race = Calendar.between(world.competition('fo:lg:1')!, monday, monday + 7 * DAY).find(
    (session) => season.record(session).round === 'Race',
  )!
  // A function, because the live list has to be asked again each time the clock has moved.
  const listed = () => season.live().find(({ id }) => id === race.id)
  time.now = race.startTime + HOUR
  // Finds, to the minute, when the results appear. The race must still be listed five minutes
  // later and be gone after fifteen.
  while (!season.record(race).results?.length) time.now += MINUTE
  time.now += 5 * MINUTE
  expect(listed()?.results).toHaveLength(20)
  time.now += 10 * MINUTE
  expect(listed()).toBeUndefined()
})

it('says in words how a Test stands', () => {
  const { time, season } = seasonAt(monday)
  const [fixture] = Calendar.between(world.competition('cr:lg:1')!, monday, monday + 7 * DAY)
  const seen = new Set<string>()
  // Looks every half hour until the match is finished.
  for (time.now = fixture!.startTime; ; time.now += HOUR / 2) {
    const match = season.record(fixture!)
    if (match.status.phase === 'finished') break
    // Reads endings such as "lead by 45 runs." and "need 1 run."; any other detail leaves the word
    // undefined and is passed over.
    const [, word, runs] = /(lead|trail|need)(?: by)? (\d+) runs?\.$/.exec(match.status.detail ?? '') ?? []
    if (!word) continue
    const { home = 0, away = 0 } = match.score
    // To win, a side needs one run more than the difference: at 300 against 250 it trails by 50
    // but needs 51. The comparison counts as 1 or 0.
    expect(Number(runs)).toBe(Math.abs(home - away) + Number(word === 'need'))
    seen.add(word)
  }
  // All three words must have come up in this one match.
  expect([...seen].sort()).toEqual(['lead', 'need', 'trail'])
})

it('words a late start so that every sport reads "Delayed"', () => {
  const { time, season } = seasonAt(monday)
  const registry = new RendererRegistry()
  const read = new Map<Sport, Set<string>>()
  for (const competition of world.competitions) {
    for (const fixture of Calendar.between(competition, monday, monday + 60 * DAY)) {
      // By now a match that is 3 to 8 minutes late has begun, so one still scheduled is at least
      // 17 minutes late.
      time.now = fixture.startTime + 16 * MINUTE
      const match = season.record(fixture)
      // Leaves out matches with just one side known. Those with both, or with none as in a race,
      // are read.
      if (match.status.phase !== 'scheduled' || !match.home !== !match.away) continue
      const words = read.get(match.sport) ?? new Set()
      read.set(match.sport, words.add(registry.renderer(match.sport).statusText(match, time.now, 'UTC')))
    }
  }
  // Each sport needs a late match within the 60 days, and no second wording. Where the record has
  // no "Delayed" of its own, the renderer must tell it from the time.
  expect(read).toEqual(new Map(allSport.map((sport) => [sport, new Set(['Delayed'])])))
})

it('sends the winners of a knock-out on to the next round', () => {
  const cup = world.competition('fb:lg:45')!
  const final = Calendar.at(cup, 10, Calendar.rounds(cup) - 1, 0)
  // Twenty days ahead no finalist is known, and the field must then be missing altogether.
  const { time, season } = seasonAt(final.startTime - 20 * DAY)
  expect(season.record(final)).not.toHaveProperty('home')
  time.now = final.startTime - HOUR
  const { home, away, stakes, previousMatchId } = season.record(final)
  const semiFinals = [0, 1].map((slot) => season.record(Calendar.at(cup, 10, final.round - 1, slot)))
  // The semi-final in slot 0 sends the home side, that in slot 1 the away side. A draw would find
  // no side here, so this also needs both to have a winner.
  expect([home, away]).toEqual(semiFinals.map((match) => match[match.winnerSide as 'home' | 'away']))
  // Either semi-final may be the one named, as it depends on which ended later.
  expect(semiFinals.map(({ id }) => id)).toContain(previousMatchId)
  expect(stakes).toEqual(['final'])
})

it('counts every result in the table', () => {
  const league = world.competition('fb:lg:39')!
  const { season } = seasonAt(monday)
  const [table] = season.results.tables(league, Calendar.seasonAt(league, monday), monday)
  const sum = (of: (row: Standing) => number) => table!.reduce((total, row) => total + of(row), 0)
  // Each match stands in two rows, once for either side, hence the half.
  const played = sum(({ win, draw, loss }) => win + draw + loss) / 2
  expect(played).toBeGreaterThan(16)
  // A goal for one side is a goal against another, so a result counted for one side only would
  // show here.
  expect(sum(({ goalsFor }) => goalsFor)).toBe(sum(({ goalsAgainst }) => goalsAgainst))
  expect(sum(({ goalsFor }) => goalsFor) / played).toBeGreaterThan(1.5)
  // Equal points may stand next to each other; only a rise further down would fail.
  expect(table!.map(({ points }) => points)).toEqual(table!.map(({ points }) => points).sort((a, b) => b - a))
})

it('goes faster than the clock, and tells it in the clock’s time', () => {
  const { time, season } = seasonAt(monday, 20)
  // The window is given in the season's time: 20 hours of it pass in one hour of the clock, which
  // is why the start must lie within an hour of Monday.
  const soon = season
    .between(world.competitions, season.clock.now, season.clock.now + 20 * HOUR)
    .find(({ sport, status }) => sport === 'football' && status.phase === 'scheduled' && !status.detail)!
  expect(soon.startTime).toBeGreaterThanOrEqual(monday)
  expect(soon.startTime).toBeLessThan(monday + HOUR)
  // Twelve minutes at twenty times the speed are four hours of the season, enough for a football
  // match to end.
  time.now = soon.startTime + 12 * MINUTE
  expect(season.match(soon.id)!.status.phase).toBe('finished')
})

it('lets nobody play two matches of a competition at once', () => {
  for (const competition of world.competitions.filter(({ plan }) => !plan.sessions)) {
    // Late enough for the matches of those 20 days to be over.
    const { season } = seasonAt(monday + 40 * DAY)
    // When each side's last match ended, by the side's id. This needs the matches to come in the
    // order in which they are played.
    const free = new Map<string, number>()
    for (const match of season.between([competition], monday, monday + 20 * DAY)) {
      const { startTime, beganAt = startTime, status } = match
      if (status.phase !== 'finished') continue
      // The record doesn't give the end, so it is asked of the results, in the season's time. The
      // start is in the clock's time, and the two compare because the speed is 1.
      const { endedAt } = season.results.ended(Calendar.find(world, match.id)!, season.clock.now)!
      for (const side of [match.home!, match.away!]) {
        expect(beganAt, `${competition.name}: ${side.name}`).toBeGreaterThan(free.get(side.id) ?? 0)
        free.set(side.id, endedAt)
      }
    }
  }
})

it('ends an overtime of American football with the lead, once both sides have had the ball', () => {
  const { season } = seasonAt(monday + 200 * DAY)
  const league = world.competition('af:lg:1')!
  // Matches without an overtime fall out through the empty list.
  const overtimes = season
    .between([league], monday, monday + 190 * DAY)
    .flatMap(({ segments }) => segments.find(({ label }) => label === 'OT') ?? [])
  // Comes before the check of the greatest lead, which an empty list would pass: its maximum is
  // minus infinity.
  expect(overtimes.length).toBeGreaterThan(5)
  const leads = overtimes.map(({ home = 0, away = 0 }) => Math.abs(home - away))
  expect(Math.max(...leads)).toBeLessThanOrEqual(7)
})

it('lets nobody play at home, or away, more than three times in a row', () => {
  const { season } = seasonAt(monday)
  for (const competition of world.competitions.filter(({ plan }) => plan.group && !plan.sessions)) {
    // A string for each side, such as "HAHHA", one letter to a round.
    const grounds = new Map<string, string>()
    for (let round = 0; round < Calendar.groupRounds(competition); round++) {
      for (let slot = 0; slot < Calendar.slots(competition, round); slot++) {
        // Group pairings come from the draw alone, so a whole season can be asked for at once,
        // whatever has been played.
        const { home, away } = season.results.sides(Calendar.at(competition, 10, round, slot), monday)
        grounds.set(home!.id, `${grounds.get(home!.id) ?? ''}H`)
        grounds.set(away!.id, `${grounds.get(away!.id) ?? ''}A`)
      }
    }
    // Four equal letters in a row are one too many.
    for (const [id, played] of grounds) expect(played, `${competition.name}: ${id}`).not.toMatch(/H{4}|A{4}/)
  }
})

it('has no two sides of one short name in a competition, and none that boards write as an undecided one', () => {
  const registry = new RendererRegistry()
  for (const { name, sport, teams } of world.competitions) {
    const short = teams.flatMap(({ shortName }) => shortName ?? [])
    // A set keeps the first of each in its old order, so the lists are equal only if nothing
    // occurs twice.
    expect([...new Set(short)], name).toEqual(short)
    expect(
      teams.map((team) => BadgeCode.make(team, registry.renderer(sport))),
      name,
    ).not.toContain('TBA')
  }
})

it('has no two players of one name in a team', () => {
  for (const team of world.teams.values()) {
    // In lower case, so that two names differing only in capitals count as one.
    const names = squadOf(team).map(({ name }) => name.toLowerCase())
    expect(names.toSorted(), team.name).toEqual([...new Set(names)].toSorted())
  }
})

it('calls nothing a derby but the match of two rivals', () => {
  const { season } = seasonAt(monday)
  // Matches still to come count too, since a league's sides are known from the draw. Sorting the
  // names makes one entry of the home and the away match.
  const derbies = season
    .between([world.competition('fb:lg:39')!], monday, monday + 200 * DAY)
    .filter(({ stakes }) => stakes?.includes('derby'))
    .map(({ home, away }) => [home!.name, away!.name].toSorted().join(' v '))
  // Equal both ways: all three pairs must meet, and no other match may carry the tag.
  expect(new Set(derbies)).toEqual(
    new Set(['Arsenal v Tottenham', 'Everton v Liverpool', 'Manchester City v Manchester United']),
  )
})

it('ends the maps and games of every esports title by its own rules', () => {
  // A day later than the last of the nine days asked for below, so that their matches can have
  // ended.
  const { season } = seasonAt(monday + 10 * DAY)
  const leagues = world.competitions.filter(({ sport }) => sport === 'esports')
  const games = season
    .between(leagues, monday, monday + 9 * DAY)
    .filter(({ status }) => status.phase === 'finished')
    .flatMap(({ title, segments }) => segments.map((segment) => ({ title: title!, ...segment })))
  const seen: Record<string, { won: Set<number | undefined>; longest: number }> = {}
  for (const { title, home, away, winnerSide, lengthSec = 0 } of games) {
    // Any winner but "home" is read as the away side.
    const [won, lost] = winnerSide === 'home' ? [home, away] : [away, home]
    if (won !== undefined) expect(lost, title).toBeLessThan(won)
    seen[title] ??= { won: new Set(), longest: 0 }
    // For titles whose games carry no count this adds undefined, which is what the set below
    // stands for.
    seen[title].won.add(won)
    seen[title].longest = Math.max(seen[title].longest, lengthSec / 60)
  }
  const uncounted = new Set([undefined])
  // The sets are exact, so each of these winning counts has to occur and no other. The longest
  // game, in minutes, must be met exactly as well, not just stayed under.
  expect(seen).toEqual({
    'cs-go': { won: new Set([13]), longest: 46 },
    'league-of-legends': { won: uncounted, longest: 46 },
    'dota-2': { won: uncounted, longest: 46 },
    valorant: { won: new Set([13]), longest: 46 },
    'r6-siege': { won: new Set([7]), longest: 46 },
    ow: { won: new Set([2, 3]), longest: 20 },
    rl: { won: new Set([1, 2, 3, 4, 5, 6]), longest: 9 },
    'cod-mw': { won: new Set([6]), longest: 18 },
    mlbb: { won: uncounted, longest: 22 },
    kog: { won: uncounted, longest: 22 },
    'starcraft-2': { won: uncounted, longest: 20 },
    fifa: { won: uncounted, longest: 18 },
  })
})

it('words the stage of a match as its sport does', () => {
  const { season } = seasonAt(monday)
  const nfl = world.competition('af:lg:1')!
  // Rounds count from 0: number 17 is the eighteenth week, and 18 the first of the knock-out.
  const rounds = [17, 18].map((round) => season.record(Calendar.at(nfl, 10, round, 0)).round)
  expect(rounds).toEqual(['Week 18', 'Quarter-finals'])
  const tennis = world.competitions.filter(({ sport }) => sport === 'tennis')
  const stakes = season.between(tennis, monday, monday + 7 * DAY).flatMap(({ stakes = [] }) => stakes)
  // Earlier rounds of tennis carry no tag, so "elimination" must not appear.
  expect(new Set(stakes)).toEqual(new Set(['semiFinal', 'final']))
})

it('ranks every table as its sport does', () => {
  const { season } = seasonAt(monday)
  // A side that hasn't played yet is divided by 1 and gets 0 rather than NaN.
  const shareOfWins = ({ win, draw, loss }: Standing) => (win + draw / 2) / (win + draw + loss || 1)
  // Works the points out again from wins and draws instead of trusting the table's own sum.
  const points = (win: number, draw: number) => (row: Standing) => row.win * win + row.draw * draw
  const rules: Partial<Record<Sport, (row: Standing) => number>> = {
    football: points(3, 1),
    rugby: points(4, 2),
    handball: points(2, 1),
    basketball: shareOfWins,
    'american-football': shareOfWins,
    baseball: shareOfWins,
    // Narrow wins and defeats can't be told from the counts of wins and losses, so for these two
    // the table's own points are taken and checked further down.
    volleyball: (row) => row.points,
    'ice-hockey': (row) => row.points,
  }
  for (const competition of world.competitions) {
    const rank = rules[competition.sport]
    const table = season.results.tables(competition, Calendar.seasonAt(competition, monday), monday)[0]
    // Passes over sports without a rule here and competitions without groups, which have no table.
    if (!rank || !table) continue
    const ranks = table.map(rank)
    expect(ranks, competition.name).toEqual(ranks.toSorted((a, b) => b - a))
  }
  // Three points to a match, of which the loser of a fifth set or of an overtime has one.
  for (const id of ['vb:lg:83331', 'ih:lg:40781']) {
    const table = season.results.tables(world.competition(id)!, 10, monday)[0]!
    // Only narrow results move a side away from three points a win: a narrow win gives 2, a narrow
    // defeat 1.
    const shared = table.filter((row) => row.points !== row.win * 3)
    expect(shared.length, id).toBeGreaterThan(5)
    const sum = (of: (row: Standing) => number) => table.reduce((total, row) => total + of(row), 0)
    // Each match hands out 3 + 0 or 2 + 1 points and makes one winner, so the whole table must
    // come to three times its wins.
    expect(sum((row) => row.points)).toBe(3 * sum((row) => row.win))
  }
})
