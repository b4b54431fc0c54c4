import { Memo } from '../../src/core/base/Memo'
import type { Score, WinnerSide } from '../../src/core/model/Event'
import type { BySport, Sport } from '../../src/core/model/Sport'
import type { Course, Game, Told } from '../play/Play'
import { plays } from '../play/plays'
import { Calendar, type Fixture } from './Calendar'
import { fateOf } from './Fate'
import { Random } from './Random'
import { roundName } from './roundName'
import type { Competition, Team } from './World'

export interface Result {
  endedAt: number
  /** Won in the last set, in overtime or on penalties: some tables have something for the loser then. */
  isNarrow: boolean
  score: Score
  winnerSide: WinnerSide
}

/** Who meets, as far as that is known. */
export interface Sides {
  home?: Team
  away?: Team
  /** When the last of them was known, for sides that had to win their place. */
  decidedAt?: number
  /** The match whose winner takes the first place still open, or took the last. */
  feeder?: string
}

/** One line of a table. */
export interface Standing {
  team: Team
  win: number
  draw: number
  loss: number
  goalsFor: number
  goalsAgainst: number
  points: number
}

interface Entrants {
  teams: readonly Team[]
  decidedAt: number
}

/** Plays every match that matters to the next, once, and keeps how it ended. */
export class Results {
  /** What was told to happen, by match; the times are those of the season. */
  private readonly told = new Map<string, Told[]>()
  private results = new Memo<string, Result | undefined>(50_000)
  private entrants = new Memo<string, Entrants>(2000)
  private readonly draws = new Memo<string, readonly Team[]>(2000)

  constructor(private readonly seed: string) {}

  tell(id: string, order: Told): void {
    this.told.set(
      id,
      [...(this.told.get(id) ?? []), order].sort((a, b) => a.at - b.at),
    )
    // It may change who is in the next round, or the table.
    this.results = new Memo(50_000)
    this.entrants = new Memo(2000)
  }

  /** How a match ended, if it had by then. */
  ended(fixture: Fixture, now: number): Result | undefined {
    if (fixture.startTime >= now) return undefined
    const result = this.results.value(fixture.id, () => this.resultOf(fixture))
    return result && result.endedAt <= now ? result : undefined
  }

  /** How a match stands, or nothing before it begins. */
  course(fixture: Fixture, sides: readonly Team[], now: number): Course | undefined {
    const { late, stoppage } = fateOf(this.seed, fixture)
    const elapsed = now - fixture.startTime - late
    if (elapsed < 0) return undefined
    const play = plays[fixture.competition.sport]
    const game = this.game(fixture, sides)
    if (!stoppage || elapsed < stoppage.at) return play(game, elapsed)
    const { at, length, status } = stoppage
    if (elapsed < at + length) return { ...play(game, at), status }
    const course = play(game, elapsed - length)
    return course.endedAt === undefined ? course : { ...course, endedAt: course.endedAt + length }
  }

  game(fixture: Fixture, sides: readonly Team[]): Game {
    const { id, competition, startTime } = fixture
    const { late, stoppage } = fateOf(this.seed, fixture)
    const [home, away] = sides
    const inPlay = (instant: number) => {
      const elapsed = instant - startTime - late
      return stoppage && elapsed > stoppage.at ? Math.max(stoppage.at, elapsed - stoppage.length) : elapsed
    }
    return {
      seed: `${this.seed}|${id}`,
      id,
      competition,
      sides,
      round: roundName(fixture),
      edge: (home!.strength - away!.strength) * 0.3 + 0.04,
      needsWinner: Calendar.isKnockout(fixture),
      isFinal: Calendar.isFinal(fixture),
      told: (this.told.get(id) ?? []).map((order) => ({ ...order, at: inPlay(order.at) })),
    }
  }

  sides(fixture: Fixture, now: number): Sides {
    const { competition, season, round, slot } = fixture
    if (competition.plan.sessions) return {}
    const groupRounds = Calendar.groupRounds(competition)
    if (round < groupRounds) {
      const { group = 1 } = competition.plan
      const groups = competition.teams.length / group
      const [home, away] = Calendar.pairing(group, round, Math.floor(slot / groups))
      const drawn = this.drawn(competition, season)
      const first = (slot % groups) * group
      return { home: drawn[first + home], away: drawn[first + away] }
    }
    if (round === groupRounds) {
      const entrants = this.entrantsOf(competition, season, now)
      if (!entrants) return {}
      const { teams, decidedAt } = entrants
      const order = bracketOrder(teams.length)
      return { home: teams[order[slot * 2]!], away: teams[order[slot * 2 + 1]!], decidedAt }
    }
    return this.winners(
      [0, 1].map((place) => Calendar.at(competition, season, round - 1, slot * 2 + place)),
      now,
    )
  }

  /** The tables of a season's groups as they stood then. */
  tables(competition: Competition, season: number, now: number): Standing[][] {
    const { plan, teams } = competition
    const { group = 0 } = plan
    if (group === 0) return []
    const standings = new Map(
      teams.map((team) => [
        team.id,
        { team, win: 0, draw: 0, loss: 0, goalsFor: 0, goalsAgainst: 0, points: 0 } satisfies Standing,
      ]),
    )
    for (let round = 0; round < Calendar.groupRounds(competition); round++) {
      for (let slot = 0; slot < Calendar.slots(competition, round); slot++) {
        const fixture = Calendar.at(competition, season, round, slot)
        const result = this.ended(fixture, now)
        const { home, away } = result ? this.sides(fixture, now) : {}
        if (!result || !home || !away) continue
        count(standings.get(home.id)!, result, 'home')
        count(standings.get(away.id)!, result, 'away')
      }
    }
    const drawn = this.drawn(competition, season)
    return Array.from({ length: teams.length / group }, (_, index) =>
      drawn
        .slice(index * group, (index + 1) * group)
        .map(({ id }) => standings.get(id)!)
        .sort(
          (a, b) =>
            rankOf(b) - rankOf(a) ||
            b.goalsFor - b.goalsAgainst - (a.goalsFor - a.goalsAgainst) ||
            b.goalsFor - a.goalsFor,
        ),
    )
  }

  private resultOf(fixture: Fixture): Result | undefined {
    const { competition, startTime } = fixture
    const { late, calledOff } = fateOf(this.seed, fixture)
    const { home, away } = this.sides(fixture, startTime)
    const sides = competition.plan.sessions ? competition.teams : home && away && [home, away]
    if (calledOff || !sides) return undefined
    const {
      status,
      segments,
      score,
      winnerSide = leader(score),
      endedAt = 0,
    } = this.course(fixture, sides, Number.POSITIVE_INFINITY)!
    const isNarrow = competition.sport === 'volleyball' ? segments.length === 5 : status.detail !== undefined
    return { endedAt: startTime + late + endedAt, isNarrow, score, winnerSide }
  }

  /** The sides in the order in which this season's groups or first pairs were drawn. */
  private drawn({ id, teams }: Competition, season: number): readonly Team[] {
    return this.draws.value(`${id} ${season}`, () =>
      new Random(this.seed, 'draw', id, season).shuffled(teams),
    )
  }

  /** Who plays the knock-out, the best first, once that is known. */
  private entrantsOf(competition: Competition, season: number, now: number): Entrants | undefined {
    const groupRounds = Calendar.groupRounds(competition)
    const { playoffs = 0 } = competition.plan
    if (groupRounds === 0) return { teams: this.drawn(competition, season), decidedAt: 0 }
    const lastRound = Array.from({ length: Calendar.slots(competition, groupRounds - 1) }, (_, slot) =>
      Calendar.at(competition, season, groupRounds - 1, slot),
    )
    if (lastRound.some(({ startTime }) => startTime >= now)) return undefined
    const entrants = this.entrants.value(`${competition.id} ${season}`, () => {
      const ends = lastRound.map((match) => this.ended(match, Number.POSITIVE_INFINITY)?.endedAt ?? 0)
      const tables = this.tables(competition, season, Number.POSITIVE_INFINITY)
      const places = Array.from({ length: playoffs / tables.length }, (_, place) => place)
      return {
        teams: places.flatMap((place) => tables.map((table) => table[place]!.team)),
        decidedAt: Math.max(...ends),
      }
    })
    return entrants.decidedAt <= now ? entrants : undefined
  }

  private winners(feeders: readonly Fixture[], now: number): Sides {
    const [first, second] = feeders.map((feeder) => {
      const result = this.ended(feeder, now)
      const { home, away } = result ? this.sides(feeder, now) : {}
      return { id: feeder.id, team: result?.winnerSide === 'home' ? home : away, endedAt: result?.endedAt }
    })
    const { team: home, endedAt: homeKnown } = first!
    const { team: away, endedAt: awayKnown } = second!
    const feeder = !home || (away && homeKnown! > awayKnown!) ? first!.id : second!.id
    return {
      ...(home && { home }),
      ...(away && { away }),
      ...(home && away && { decidedAt: Math.max(homeKnown!, awayKnown!) }),
      feeder,
    }
  }
}

/** Who has won, where nothing but the score decides it. */
export function leader({ home = 0, away = 0 }: Score): WinnerSide {
  if (home === away) return 'draw'
  return home > away ? 'home' : 'away'
}

/** What a table gives for a win and a draw, and for a narrow win and defeat where they differ. */
interface Points {
  win: number
  draw?: number
  narrowWin?: number
  narrowLoss?: number
}

const points: BySport<Points> = {
  football: { win: 3, draw: 1 },
  rugby: { win: 4, draw: 2 },
  volleyball: { win: 3, narrowWin: 2, narrowLoss: 1 },
  'ice-hockey': { win: 3, narrowWin: 2, narrowLoss: 1 },
}

function pointsOf({ sport, home }: Team): Points {
  if (sport === 'ice-hockey' && home === 'USA') return { win: 2, narrowLoss: 1 }
  return points[sport] ?? { win: 2 }
}

/** Tables without points go by the share of wins, as not everyone has played as often. */
const goByWins: ReadonlySet<Sport> = new Set(['basketball', 'american-football', 'baseball', 'esports'])

function rankOf({ team, points, win, draw, loss }: Standing): number {
  return goByWins.has(team.sport) ? (win + draw / 2) / Math.max(1, win + draw + loss) : points
}

function count(standing: Standing, { isNarrow, score, winnerSide }: Result, side: 'home' | 'away'): void {
  const { home = 0, away = 0 } = score
  standing.goalsFor += side === 'home' ? home : away
  standing.goalsAgainst += side === 'home' ? away : home
  const { win, draw = 1, narrowWin = win, narrowLoss = 0 } = pointsOf(standing.team)
  if (winnerSide === 'draw') {
    standing.draw += 1
    standing.points += draw
  } else if (winnerSide === side) {
    standing.win += 1
    standing.points += isNarrow ? narrowWin : win
  } else {
    standing.loss += 1
    if (isNarrow) standing.points += narrowLoss
  }
}

const brackets = new Memo<number, readonly number[]>(10)

/** The places of a bracket by strength: the best two can only meet at its end. */
function bracketOrder(size: number): readonly number[] {
  return brackets.value(size, () => {
    if (size === 1) return [0]
    return bracketOrder(size / 2).flatMap((place) => [place, size - 1 - place])
  })
}
