/*
 * Simulates a cricket match ball by ball, from the toss to the result, and stops at the first
 * moment later than the elapsed time. The innings are played one after another on shared state:
 * the clock, the day, the balls bowled today and the list of innings, whose last entry is the one
 * in play. After a ball the code asks whether the match is over, then whether a Test pauses, and a
 * returned course ends the whole run. Totals, leads and sentences are worked out afresh from the
 * list of innings.
 */
import type { CricketFormat, EventStatus } from '../../src/core/model/Event'
import { type Incident, otherSide, type Side } from '../../src/core/model/Incident'
import type { Segment } from '../../src/core/model/Segment'
import { BaseballRenderer } from '../../src/core/renderers/BaseballRenderer'
import { DAY, MINUTE, SECOND } from '../../src/core/time/iso'
import { Random } from '../season/Random'
import { squadOf } from '../season/squads'
import { type Course, type Game, Orders, type Play } from './Play'

interface Format {
  /** Balls to an innings; a Test has days instead. */
  balls: number
  over: number
  ballSeconds: number
  breakMinutes: number
  /** The chance that a ball takes a wicket, and those of each number of runs. */
  wicket: number
  /**
   * Tried in this order; what the shares and the wicket leave over is a ball without runs.
   */
  runs: readonly (readonly [runs: number, share: number])[]
}

const unlimited = Number.POSITIVE_INFINITY
const formats: Record<CricketFormat, Format> = {
  t20: {
    balls: 120,
    over: 6,
    ballSeconds: 42,
    breakMinutes: 18,
    wicket: 0.05,
    runs: [
      [1, 0.42],
      [4, 0.11],
      [2, 0.06],
      [6, 0.05],
    ],
  },
  hundred: {
    balls: 100,
    over: 5,
    ballSeconds: 38,
    breakMinutes: 15,
    wicket: 0.055,
    runs: [
      [1, 0.42],
      [4, 0.12],
      [2, 0.06],
      [6, 0.06],
    ],
  },
  odi: {
    balls: 300,
    over: 6,
    ballSeconds: 42,
    breakMinutes: 45,
    wicket: 0.028,
    runs: [
      [1, 0.4],
      [4, 0.07],
      [2, 0.05],
      [6, 0.015],
    ],
  },
  test: {
    balls: unlimited,
    over: 6,
    ballSeconds: 41,
    breakMinutes: 10,
    wicket: 0.0155,
    runs: [
      [1, 0.22],
      [4, 0.055],
      [2, 0.04],
      [6, 0.004],
    ],
  },
}

/** Balls of a day after which a Test pauses, and for how many minutes. */
const pauses: Readonly<Record<number, readonly [word: string, minutes: number]>> = {
  180: ['Lunch', 40],
  360: ['Tea', 20],
}
/**
 * Ninety overs of six balls, after which stumps are drawn.
 */
const ballsOfDay = 540
export const testDays = 5

interface Innings {
  side: Side
  /** The side's first or second. */
  number: number
  runs: number
  wickets: number
  balls: number
  isDeclared?: boolean
}

/** Ball by ball; a Test goes on for up to five days. */
export const cricket: Play = (game, elapsed) => {
  const match = new CricketMatch(game, elapsed)
  for (;;) {
    const course = match.playInnings()
    if (course) return course
  }
}

class CricketMatch {
  private readonly format: Format
  private readonly isTest: boolean
  private readonly random: Random
  private readonly orders: Orders
  private readonly innings: Innings[] = []
  private readonly incidents: Incident[] = []
  private readonly first: Side
  private time = 0
  private day = 1
  private ballsToday = 0

  constructor(
    private readonly game: Game,
    private readonly elapsed: number,
  ) {
    const { format = 't20' } = game.competition.plan
    this.format = formats[format]
    this.isTest = format === 'test'
    this.random = new Random(game.seed, 'cricket')
    this.orders = new Orders(game.told)
    this.first = this.random.chance(0.5) ? 'home' : 'away'
  }

  /** The course, if the match is within this innings or the break after it, or over with it. */
  playInnings(): Course | undefined {
    // The sides take turns: places 0 and 2 belong to the side that bats first, 1 and 3 to the
    // other. Place 2 gives number 2, that side's second innings.
    const place = this.innings.length
    const side = place % 2 === 0 ? this.first : otherSide(this.first)
    const innings: Innings = { side, number: Math.floor(place / 2) + 1, runs: 0, wickets: 0, balls: 0 }
    this.innings.push(innings)
    const batters = squadOf(this.game.sides[side === 'home' ? 0 : 1]!)
    const bowlers = squadOf(this.game.sides[side === 'home' ? 1 : 0]!).slice(-5)
    // Places in the batting order of the two who are in. The next man is one past the highest so
    // far: if the first of [0, 1] is out, it becomes [2, 1].
    const crease = [0, 1]

    while (!this.isClosed(innings)) {
      const next = this.time + this.format.ballSeconds * SECOND
      // At most one order is taken for a ball, so two that are due together fall on successive
      // balls. They happen at the time of the ball, not at their own.
      const order = this.orders.before(next)
      this.time = next
      if (this.time > this.elapsed) return this.course(this.inPlay(innings))
      innings.balls += 1
      this.ballsToday += 1
      const roll = this.random.next()
      // An order overrules the roll: a wicket is a wicket, and anything else adds its points, or 4
      // if it has none.
      if (order ? order.what === 'wicket' : roll < this.format.wicket) {
        const out = this.random.whole(0, 1)
        const [batter, bowler] = [batters[crease[out]!], this.random.pick(bowlers)]
        crease[out] = Math.max(...crease) + 1
        innings.wickets += 1
        this.incidents.push({
          id: `${side}:${innings.number}:${innings.wickets}`,
          type: 'wicket',
          minute: Math.floor(this.time / MINUTE),
          side,
          ...(batter && { player: batter.name }),
          assist: bowler.name,
          detail: this.random.pick(['Caught', 'Bowled', 'Leg before wicket', 'Run out']),
          period: innings.number,
          clock: this.overs(innings),
        })
      } else innings.runs += order ? (order.points ?? 4) : runsOf(this.format, roll - this.format.wicket)
      // Asking for the pause also moves the clock and the day, so it must happen once for each
      // ball. It is skipped when the ball has ended the match, or a result on the last ball of a
      // day would be held back until the next morning.
      const pause = this.isTest && !this.isOver(innings) && this.pause()
      if (pause) return this.course(pause)
      // The fifth day has run out without a result; the pause left the day at 6 to tell so.
      if (this.day > testDays) return this.finish()
    }
    if (this.isOver(innings)) return this.finish()
    // A Test has no limit of balls, so an innings that closed with wickets left, in a match that
    // goes on, must have been declared.
    innings.isDeclared = this.isTest && innings.wickets < 10
    this.time += this.format.breakMinutes * MINUTE
    // The next innings has begun by then, so the caller's loop plays it.
    if (this.elapsed >= this.time) return undefined
    return this.course({ phase: 'break', periodLabel: 'Innings break', ...this.report(innings) })
  }

  /** The pause of a Test that the match is in, if there is one now. */
  private pause(): EventStatus | undefined {
    // Looked up by the exact number of balls, which is reached once a day. If the pause is already
    // past, its minutes stay on the clock and play goes on.
    const [word, minutes] = pauses[this.ballsToday] ?? []
    if (word !== undefined && minutes !== undefined) {
      this.time += minutes * MINUTE
      if (this.elapsed < this.time)
        return { phase: 'break', periodLabel: word, ...this.report(this.innings.at(-1)!) }
    }
    if (this.ballsToday < ballsOfDay) return undefined
    // Built before the day moves on, because the sentence names the day that has just ended.
    const status: EventStatus = {
      phase: 'break',
      periodLabel: 'Stumps',
      ...this.report(this.innings.at(-1)!),
    }
    this.day += 1
    this.ballsToday = 0
    if (this.day > testDays) return undefined
    // Days begin at whole multiples of 24 hours after the match began, the second at exactly one,
    // however long the day before took.
    this.time = (this.day - 1) * DAY
    return this.elapsed < this.time ? status : undefined
  }

  private total(side: Side): number {
    return this.innings.reduce((sum, innings) => sum + (innings.side === side ? innings.runs : 0), 0)
  }

  /** How far the batting side is ahead. */
  private lead({ side }: Innings): number {
    return this.total(side) - this.total(otherSide(side))
  }

  private get isLast(): boolean {
    return this.innings.length === (this.isTest ? 4 : 2)
  }

  /**
   * Closed when all are out, the balls are used up or the last side in has passed the other.
   * Otherwise a Test side that isn't last in stops at 480 runs, or in its second innings once it
   * leads by more than 340.
   */
  private isClosed(innings: Innings): boolean {
    const { wickets, balls, runs } = innings
    if (wickets === 10 || balls >= this.format.balls || (this.isLast && this.lead(innings) > 0)) return true
    // A captain declares when he has enough.
    return this.isTest && !this.isLast && (runs >= 480 || (innings.number === 2 && this.lead(innings) > 340))
  }

  /**
   * In the last innings closed and over are the same. A Test also ends after three when the side
   * that batted twice is all out and still behind: 150 and 200 against 500 leaves it 150 short.
   */
  private isOver(innings: Innings): boolean {
    if (this.isLast) return this.isClosed(innings)
    // Beaten by an innings.
    return this.isTest && this.innings.length === 3 && innings.wickets === 10 && this.lead(innings) < 0
  }

  private inPlay(innings: Innings): EventStatus {
    const label = this.isTest ? `Day ${this.day}` : `${BaseballRenderer.ordinal(this.innings.length)} inns`
    return { phase: 'live', periodLabel: label, clock: `${this.overs(innings)} ov`, ...this.report(innings) }
  }

  private overs({ balls }: Innings): string {
    // Whole overs, then the balls of the current one: 100 balls are 16.4 in overs of six and 20.0
    // in overs of five.
    return `${Math.floor(balls / this.format.over)}.${balls % this.format.over}`
  }

  /** The sentence that goes with the score. */
  private report(innings: Innings): { detail: string } {
    const name = this.game.sides[innings.side === 'home' ? 0 : 1]!.name
    const lead = this.lead(innings)
    const day = this.isTest ? `Day ${this.day}: ` : ''
    if (this.innings.length === 1) return { detail: `${day}${name} chose to bat.` }
    if (this.isTest && this.isLast && lead <= 0) {
      // Drawing level isn't enough to win, so a side that is 120 behind needs 121.
      return { detail: `${day}${name} need ${some(1 - lead, 'run')}.` }
    }
    if (this.isTest) {
      const behind = lead < 0 ? `trail by ${some(-lead, 'run')}` : 'are level'
      return { detail: `${day}${name} ${lead > 0 ? `lead by ${some(lead, 'run')}` : behind}.` }
    }
    const left = some(this.format.balls - innings.balls, 'ball')
    return { detail: `${name} need ${some(1 - lead, 'run')} in ${left}.` }
  }

  private finish(): Course {
    const last = this.innings.at(-1)!
    const lead = this.lead(last)
    // The match comes here either decided or because the days ran out, so a Test that isn't over
    // is a draw.
    const isDrawn = this.isTest && !this.isOver(last)
    const name = (side: Side) => this.game.sides[side === 'home' ? 0 : 1]!.name
    const result = (winnerSide: Course['winnerSide'], detail: string): Course => ({
      ...this.course({ phase: 'finished', detail }),
      winnerSide,
      endedAt: this.time,
    })
    if (isDrawn) return result('draw', 'Match drawn.')
    // The side batting last wins by the wickets it has left: with 4 down it is 6 wickets. If it
    // falls short, the other side wins by the difference in runs.
    if (lead > 0) return result(last.side, `${name(last.side)} won by ${some(10 - last.wickets, 'wicket')}.`)
    const winner = otherSide(last.side)
    if (lead === 0) {
      return this.game.needsWinner
        ? result(winner, `Match tied, ${name(winner)} won the super over.`)
        : result('draw', 'Match tied.')
    }
    const by = (this.innings.length === 3 ? 'an innings and ' : '') + some(-lead, 'run')
    return result(winner, `${name(winner)} won by ${by}.`)
  }

  private course(status: EventStatus): Course {
    const isOver = status.phase === 'finished'
    const last = this.innings.at(-1)!
    const segments: Segment[] = []
    for (const innings of this.innings) {
      const { side, number, runs } = innings
      // The first innings of both sides share one segment, and so do the second ones. The entry
      // made for the first of them is copied and completed, so that its runs and text survive.
      const segment = segments[number - 1] ?? {
        index: number,
        label: `${BaseballRenderer.ordinal(number)} inns`,
        status: isOver || last.number > number ? 'finished' : 'live',
      }
      segments[number - 1] = { ...segment, [side]: runs, text: { ...segment.text, [side]: textOf(innings) } }
    }
    const score = { home: this.total('home'), away: this.total('away') }
    return { status, score, segments, incidents: this.incidents }
  }
}

/**
 * Expects the roll with the chance of a wicket already taken off. In a t20 a roll of 0.5 arrives
 * as 0.45, is past the 0.42 for a single, and the 0.03 left is within the 0.11 for a four.
 */
function runsOf({ runs }: Format, roll: number): number {
  let left = roll
  for (const [count, share] of runs) {
    if (left < share) return count
    left -= share
  }
  return 0
}

const some = (count: number, what: string) => `${count} ${what}${count === 1 ? '' : 's'}`

/** "171/3", "205" when all are out, "336/8d" when declared. */
function textOf({ runs, wickets, isDeclared }: Innings): string {
  if (wickets === 10) return String(runs)
  return `${runs}/${wickets}${isDeclared ? 'd' : ''}`
}
