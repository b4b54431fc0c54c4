/*
 * Turns a fixture into the event that readers get, as it stands at one moment of the season's
 * clock. The fate drawn from the seed says whether and when it is played, the results give the
 * sides and the course of play, and small functions then cut this down to what the competition
 * covers. No record is kept here: each call works it out afresh, so a clock set back gives the
 * earlier state again. Sums are done in the season's time, and times pass through the clock's
 * ofClock only as they are written out.
 */
import { withoutUndefined } from '../../src/core/base/values'
import { Event, type EventStatus, type TimeStatus } from '../../src/core/model/Event'
import { Participant } from '../../src/core/model/Participant'
import type { Sport } from '../../src/core/model/Sport'
import type { StakesTag } from '../../src/core/model/StakesTag'
import { DAY, MINUTE } from '../../src/core/time/iso'
import { testDays } from '../play/cricket'
import { seriesOf } from '../play/esports'
import { lineups } from '../play/lineups'
import type { Course } from '../play/Play'
import { Calendar, type Fixture } from './Calendar'
import { type NamedRow, rivals } from './competitionRows'
import { type Fate, fateOf } from './Fate'
import { places } from './places'
import { leader, type Results, type Sides } from './Results'
import { roundName, stageName } from './roundName'
import type { SeasonClock } from './SeasonClock'
import type { Competition, Team } from './World'
import { broadcasts, streamsOf } from './watching'

const lineupsBefore = 40 * MINUTE
const clipsAfterEnd = 15 * MINUTE
/** The sports whose feeds have a word for a match that starts late. */
const sayDelayed: ReadonlySet<Sport> = new Set(['football', 'esports', 'cricket', 'tennis', 'formula-1'])

/** Writes matches as the service words them. */
export class MatchRecords {
  /**
   * The seed must be the one that the results were made with. Both work out a match's fate from
   * it, and with two seeds a match could be called off here and played there.
   */
  constructor(
    private readonly seed: string,
    private readonly results: Results,
    private readonly clock: SeasonClock,
    private readonly vendor: (sport: Sport) => string,
  ) {}

  /** A match as it stands now, without line-ups. */
  make(fixture: Fixture): Event {
    // Read once, so that sides, course and status all speak of the same moment.
    const { now } = this.clock
    const { id, competition, season, startTime } = fixture
    const { sport, plan, title } = competition
    const fate = fateOf(this.seed, fixture)
    const sides = this.results.sides(fixture, now)
    // A plan with sessions has the whole field at the start. Elsewhere both sides must be known,
    // or there is no course to ask for.
    const playing = plan.sessions ? competition.teams : sides.home && sides.away && [sides.home, sides.away]
    // A calling-off takes effect 1 to 20 hours before the planned start; until then the match
    // looks like any other.
    const isOff = fate.calledOff !== undefined && fate.calledOff.from <= now
    // This is also undefined until the late start has passed, and then the status comes from
    // statusBefore.
    const course = playing && !isOff ? this.results.course(fixture, playing, now) : undefined
    const isTimeKnown = fate.timeKnownFrom <= now
    const status = course?.status ?? this.statusBefore(fixture, fate, now)
    const began = startTime + fate.late
    // The start stays the planned one even when play begins late; beganAt has the real one. While
    // the time is open, the start is rounded down to its whole day.
    return withoutUndefined<Event>({
      id,
      sport,
      title,
      competitionId: competition.id,
      competitionName: competition.name,
      seasonId: seasonId(competition, season),
      stageName: plan.sessions ? grandPrix(fixture) : stageName(fixture),
      round: roundName(fixture),
      startTime: this.clock.ofClock(isTimeKnown ? startTime : Math.floor(startTime / DAY) * DAY),
      ...(plan.game && seriesOf({ isFinal: Calendar.isFinal(fixture) }, plan.game)),
      resultOnly: isResultOnly(plan) || undefined,
      home: sides.home && Participant.ref(sides.home),
      away: sides.away && Participant.ref(sides.away),
      streams: sport === 'esports' ? streamsOf(competition, id) : [],
      broadcasts: sport === 'esports' ? undefined : [...broadcasts],
      beganAt: course && this.clock.ofClock(began),
      source: this.vendor(sport),
      timeStatus: timeStatus(status),
      stakes: stakesOf(fixture, sides),
      sidesDecidedAt: sides.decidedAt && this.clock.ofClock(sides.decidedAt),
      previousMatchId: sides.feeder,
      estimate: this.estimate(fixture, fate, now),
      format: plan.format,
      playDates: plan.format === 'test' ? this.playDates(startTime) : undefined,
      clips: this.clips(fixture, course, now),
      ...shown(course, competition),
      status: shownStatus(status, competition),
    })
  }

  /**
   * The order counts: a match called off says so even while its time is still open, and an open
   * time hides a delay.
   */
  private statusBefore(
    { startTime, competition }: Fixture,
    { late, calledOff, timeKnownFrom }: Fate,
    now: number,
  ): EventStatus {
    if (calledOff && calledOff.from <= now) return calledOff.status
    if (now < timeKnownFrom) return { phase: 'scheduled', detail: Event.timeTBDDetail }
    // Lateness is at most 150 seconds, 3 to 8 minutes or 12 to 35, so only the last group is
    // announced, from five minutes before the planned start. Other sports just stay scheduled.
    const isDelayed = sayDelayed.has(competition.sport) && late > 10 * MINUTE && now >= startTime - 5 * MINUTE
    return { phase: 'scheduled', ...(isDelayed && { detail: 'Delayed' }) }
  }

  /** A series waits for the one before it, which is foreseen two hours ahead. */
  private estimate(fixture: Fixture, { late }: Fate, now: number): Event['estimate'] {
    const { competition, season, round, slot, startTime } = fixture
    const at = startTime - 120 * MINUTE
    // With a start 20 minutes late, the estimate stands for 140 minutes: from two hours before the
    // plan until play begins.
    if (competition.sport !== 'esports' || late <= 10 * MINUTE || now < at || now >= startTime + late)
      return undefined
    // Slot 0 has no match before it, so its estimate rests on the schedule and names no
    // predecessor.
    return {
      startTime: this.clock.ofClock(startTime + late),
      confidence: 'medium',
      basis: slot > 0 ? 'predecessor' : 'schedule',
      at: this.clock.ofClock(at),
      ...(slot > 0 && { predecessorId: Calendar.at(competition, season, round, slot - 1).id }),
    }
  }

  /**
   * The clock's time is taken before the date is cut off, so these are UTC dates as the reader's
   * clock has them.
   */
  private playDates(startTime: number): string[] {
    return Array.from({ length: testDays }, (_, day) =>
      new Date(this.clock.ofClock(startTime + day * DAY)).toISOString().slice(0, 10),
    )
  }

  /** Both line-ups, once they are out. */
  lineups(fixture: Fixture): Event['lineups'] {
    const { now } = this.clock
    const { home, away } = this.results.sides(fixture, now)
    // Counted from the planned start, so a late match doesn't hold them back. Both sides are
    // needed too, as the game compares their strengths.
    const isOut = fixture.competition.capabilities.lineups && now >= fixture.startTime - lineupsBefore
    return isOut && home && away ? lineups(this.results.game(fixture, [home, away])) : undefined
  }

  private clips(
    { id, competition, startTime }: Fixture,
    course: Course | undefined,
    now: number,
  ): Event['clips'] {
    // Without a course there is no end either, and so no clips.
    const { endedAt } = course ?? {}
    if (!competition.capabilities.clips || endedAt === undefined) return undefined
    if (now < startTime + endedAt + clipsAfterEnd) return undefined
    return [{ url: `https://clips.example/${id}`, title: 'Highlights' }]
  }
}

/**
 * Season numbers recur from one competition to the next, so the competition's id goes in front:
 * "fb:lg:39" and 10 give "fb:lg:39:10".
 */
export const seasonId = ({ id }: Competition, season: number): string => `${id}:${season}`

/**
 * A plan without a game is not meant here; only a game with neither of the two lengths is.
 */
function isResultOnly({ game }: NamedRow): boolean {
  return game !== undefined && game.bestOf === undefined && game.firstTo === undefined
}

/** What the feed doesn't cover is left out; a match whose result alone is known has no score until then. */
function shown(
  course: Course | undefined,
  { capabilities, plan }: Competition,
): Omit<Course, 'status' | 'endedAt'> {
  // Empty rather than undefined, so that the record still has these fields.
  const nothing = { score: {}, segments: [], incidents: [] }
  if (!course) return nothing
  // The status is left to shownStatus, and endedAt counts from the start of play, which is of no
  // use to a reader.
  const { status, endedAt: _, ...state } = course
  const isOver = status.phase === 'finished'
  if (!isOver && (!capabilities.live || isResultOnly(plan))) return nothing
  return {
    ...state,
    ...(!capabilities.events && { incidents: [] }),
    ...(isOver && !plan.sessions && { winnerSide: state.winnerSide ?? leader(state.score) }),
  }
}

/**
 * Without live coverage a break reads as live, and detail and period label are dropped. The time
 * status is made from the full status, so it can still say "delayed".
 */
function shownStatus(status: EventStatus, { capabilities }: Competition): EventStatus {
  return capabilities.live ? status : { phase: status.phase === 'break' ? 'live' : status.phase }
}

function timeStatus({ phase, detail }: EventStatus): TimeStatus {
  if (phase === 'break') return 'live'
  if (phase !== 'scheduled') return phase
  // These compare with the very words that statusBefore writes; a change of wording there has to
  // be made here too.
  if (detail === Event.timeTBDDetail) return 'tbd'
  return detail === 'Delayed' ? 'delayed' : 'fixed'
}

/**
 * With no rounds left the tag is "final", with one "semiFinal"; with two the lookup gives
 * undefined and the match is an "elimination", except in tennis.
 */
function stakesOf(fixture: Fixture, { home, away }: Sides): StakesTag[] | undefined {
  const { competition, round } = fixture
  const tags: StakesTag[] = []
  if (Calendar.isKnockout(fixture)) {
    const stage = (['final', 'semiFinal'] as const)[Calendar.roundsLeft(fixture)]
    // All of tennis is knock-out.
    if (stage || competition.sport !== 'tennis') tags.push(stage ?? 'elimination')
  } else if (round === 0 && !competition.plan.sessions) tags.push('opener')
  // Comes on top of the others: a final between rivals has both tags.
  if (home && away && areRivals(competition, home, away)) tags.push('derby')
  return tags.length > 0 ? tags : undefined
}

/** The first two of a whole list of clubs are rivals, as are the pairs that everybody knows. */
function areRivals({ plan }: Competition, home: Team, away: Team): boolean {
  // A list of clubs with a header gives no pair of its own. Which of the two is at home makes no
  // difference.
  const pairs = [...rivals, ...(plan.clubs && !plan.header ? [plan.clubs.slice(0, 2)] : [])]
  return pairs.some((pair) => pair.includes(home.name) && pair.includes(away.name))
}

/** "Bristol Grand Prix": another city every weekend. */
function grandPrix({ season, round }: Fixture): string {
  const cities = Object.values(places).flatMap(({ cities }) =>
    cities.slice(0, 1).filter((city) => city !== ''),
  )
  // Up to 24 rounds, the count runs on from season to season: round 3 of season 10 is number 243,
  // which then wraps around the list.
  return `${cities[(season * 24 + round) % cities.length]} Grand Prix`
}
