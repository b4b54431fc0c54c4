/*
 * Builds a course for sports played in periods by replaying the match from its start up to the
 * elapsed time. `timed` walks through periods, pauses, extra time and shoot-out; `TimedMatch`
 * carries the score, the segments and the time reached. A step that returns a course ends the
 * walk, as the match is still inside that step; `undefined` means it is over and `time` has moved
 * to its end. The steps must therefore run in order, each once.
 */
import type { EventStatus } from '../../src/core/model/Event'
import { type Incident, otherSide, type Side } from '../../src/core/model/Incident'
import type { Segment } from '../../src/core/model/Segment'
import { MINUTE, SECOND } from '../../src/core/time/iso'
import { Random } from '../season/Random'
import { type Course, type Game, Orders, type Play } from './Play'
import { kicksScored, shootout } from './shootout'
import type { Outcome, TimedSport } from './timedRows'

/**
 * `clock` is in minutes on the game's clock, `lasts` in real minutes.
 */
interface Period {
  label: string
  clock: number
  lasts: number
}

interface Scored {
  at: number
  side: Side
  outcome: Outcome
}

const kickEvery = 40 * SECOND

/** Basketball, American football, ice hockey, rugby and handball, which differ by their rows alone. */
export function timed(sport: TimedSport): Play {
  return (game, elapsed) => {
    const match = new TimedMatch(sport, game, elapsed)
    const { periods, pauses } = sport
    const extra = (game.needsWinner && sport.knockoutExtra) || sport.extra
    for (let number = 0; ; number++) {
      const extras = number - periods.length
      // Asked before every extra period. Ice hockey level after three periods plays one overtime;
      // if still level, `extras` is 1, equal to `most`, and the shoot-out follows.
      if (extras >= 0 && !match.goesOn) return match.finish(extras > 0 ? extra.detail : undefined)
      // A row with a finite `most` needs a `shootout`, which is read without a check.
      if (extras >= extra.most) return match.shootout()
      if (number > 0) {
        // The last row also serves every later pause, before second and further extra periods.
        const [label, minutes] = pauses[Math.min(number, pauses.length) - 1]!
        const pause = match.wait(minutes, { phase: 'break', periodLabel: label })
        if (pause) return pause
      }
      const { clock, lasts } = extras < 0 ? sport : extra
      // The first extra period is "OT", the second "2OT".
      const label = periods[number] ?? (extras === 0 ? extra.label : `${extras + 1}${extra.label}`)
      const live = match.play({ label, clock, lasts }, extras < 0 ? undefined : extra.endsAtLeadAfter)
      if (live) return live
    }
  }
}

class TimedMatch {
  private readonly random: Random
  private readonly orders: Orders
  private readonly segments: (Segment & Record<Side, number>)[] = []
  private readonly plays: Incident[] = []
  private readonly score = { home: 0, away: 0 }
  /**
   * Milliseconds from the start, pauses included, up to the end of the last completed step.
   */
  private time = 0

  constructor(
    private readonly sport: TimedSport,
    private readonly game: Game,
    private readonly elapsed: number,
  ) {
    this.random = new Random(game.seed, 'timed')
    this.orders = new Orders(game.told)
  }

  /** Level, in a match that can't end so. */
  get goesOn(): boolean {
    const { extra } = this.sport
    return this.score.home === this.score.away && (this.game.needsWinner || !extra.onlyIfNeeded)
  }

  wait(minutes: number, status: EventStatus): Course | undefined {
    this.time += minutes * MINUTE
    return this.elapsed < this.time ? this.course(status) : undefined
  }

  /** The course, if the match is still within this period. */
  play(period: Period, endsAtLeadAfter = Number.POSITIVE_INFINITY): Course | undefined {
    const begun = this.time
    const until = begun + period.lasts * MINUTE
    const segment = {
      index: this.segments.length + 1,
      label: period.label,
      home: 0,
      away: 0,
      status: 'live' as const,
    }
    this.segments.push(segment)
    // A shorter period gets its share: American football's overtime has 6 × 10 / 15 = 4 chances.
    const chances = Math.round((this.sport.chances * period.clock) / this.sport.clock)
    const step = (until - begun) / chances
    // Every chance that has begun is drawn in full, and `add` drops what is still to come. The
    // draws thus come in the same order whatever the elapsed time, and a score once shown stays.
    for (let chance = 0; chance < chances && begun + chance * step <= this.elapsed; chance++) {
      const ends = begun + (chance + 1) * step
      for (const { at, side, outcome } of this.scores(begun + chance * step, ends, chance)) {
        // A conversion comes a minute after its score and may pass the end of the period; it then
        // counts just before the end.
        this.add(Math.min(at, until - 1), side, outcome, period, begun)
        if (
          chance >= endsAtLeadAfter &&
          at <= this.elapsed &&
          this.score[side] > this.score[otherSide(side)]
        ) {
          this.time = at
          return undefined
        }
      }
      // Catches a lead from an earlier chance that went unanswered. With `endsAtLeadAfter` 1, a
      // field goal in chance 0 ends overtime only when chance 1 closes without a score.
      if (chance >= endsAtLeadAfter && ends <= this.elapsed && this.score.home !== this.score.away) {
        this.time = ends
        return undefined
      }
    }
    if (this.elapsed >= until) {
      this.time = until
      return undefined
    }
    // Real time is scaled to the game's clock: 9 of 27 minutes into a basketball quarter, 12 × (1
    // − 9/27) leaves "8:00".
    const left = period.clock * MINUTE * (1 - (this.elapsed - begun) / (until - begun))
    return this.course({ phase: 'live', periodLabel: period.label, clock: clockText(left) })
  }

  /** What comes of one chance, and of the orders that fall into its time. */
  private scores(from: number, until: number, chance: number): Scored[] {
    const { random, game, sport } = this
    const better: Side = game.edge > 0 ? 'home' : 'away'
    const next: Side = chance % 2 === 0 ? 'home' : 'away'
    // Sides take turns, home on even chances. An edge of 0.4 hands one chance in ten to the better
    // side, whoever's turn it is.
    const side = random.chance(Math.abs(game.edge) / 4) ? better : next
    const outcome = outcomeOf(sport.outcomes, random.next())
    const at = from + random.next() * 0.8 * (until - from)
    const scores: Scored[] = outcome ? [{ at, side, outcome }] : []
    if (outcome?.conversion && random.chance(outcome.conversion.share)) {
      scores.push({ at: at + MINUTE, side, outcome: outcome.conversion })
    }
    for (const order of this.orders.allBefore(until)) {
      // An order without points is worth the sport's first outcome, so 2 in basketball.
      const points = order.points ?? sport.outcomes[0]!.points
      scores.push({ at: Math.max(order.at, from), side: order.side, outcome: { share: 1, points } })
    }
    // The running score and the check for a lead depend on taking these in order of time.
    return scores.sort((a, b) => a.at - b.at)
  }

  shootout(): Course {
    const { label, detail, rounds, share, addsGoal } = this.sport.shootout!
    // A sequence of its own, so the kicks don't depend on how many draws the periods used.
    const kicks = shootout(new Random(this.game.seed, 'shoot-out'), rounds, share)
    const begun = this.time + 3 * MINUTE
    // All kicks are known at once, but each shows only from its own moment, 40 seconds after the
    // one before.
    const taken = kicks.filter((_, index) => begun + index * kickEvery <= this.elapsed)
    const endedAt = begun + kicks.length * kickEvery
    const isOver = this.elapsed >= endedAt
    const totals = kicksScored(taken)
    const status = isOver ? 'finished' : 'live'
    this.segments.push({ index: this.segments.length + 1, label, ...totals, status })
    if (!isOver) return this.course({ phase: 'live', periodLabel: label })
    const winnerSide = totals.home > totals.away ? 'home' : 'away'
    // Ice hockey's 2–2 becomes 3–2. Elsewhere the score stays level, and only `winnerSide` tells
    // who won.
    if (addsGoal) this.score[winnerSide] += 1
    return { ...this.course({ phase: 'finished', detail }), winnerSide, endedAt }
  }

  finish(detail: string | undefined): Course {
    const status: EventStatus = { phase: 'finished', ...(detail !== undefined && { detail }) }
    return { ...this.course(status), endedAt: this.time }
  }

  private course(status: EventStatus): Course {
    const last = this.segments.length - 1
    const isLive = status.phase === 'live'
    // The stored status is replaced: during a break or at the end no segment is live.
    const segments = this.segments.map((segment, index) => ({
      ...segment,
      status: isLive && index === last ? ('live' as const) : ('finished' as const),
    }))
    return { status, score: { ...this.score }, segments, incidents: this.plays }
  }

  /** Counts a play once its time has come. */
  private add(at: number, side: Side, outcome: Outcome, period: Period, begun: number): void {
    if (at > this.elapsed) return
    const segment = this.segments.at(-1)!
    const { points, detail, isTurnover } = outcome
    this.score[side] += points
    segment[side] += points
    const { playsOf } = this.sport
    // The points are already counted by now; only the list of plays is limited to these ids.
    if (playsOf === undefined || !this.game.id.startsWith(playsOf)) return
    const left = period.clock * MINUTE * (1 - (at - begun) / (period.lasts * MINUTE))
    this.plays.push({
      id: `${segment.index}:${Math.round(at)}`,
      type: isTurnover ? 'turnover' : 'score',
      minute: Math.floor(at / MINUTE),
      side,
      ...(detail !== undefined && { detail }),
      ...(!isTurnover && { points }),
      period: segment.index,
      clock: clockText(left),
    })
  }
}

function outcomeOf(outcomes: readonly Outcome[], roll: number): Outcome | undefined {
  let sum = 0
  // Shares add up in row order. In basketball the bounds are 0.34, 0.38, 0.49 and 0.56, so a roll
  // of 0.4 is a three pointer and 0.6 brings nothing.
  return outcomes.find(({ share }) => {
    sum += share
    return roll < sum
  })
}

/** "7:42" */
function clockText(left: number): string {
  // Rounded up, so "0:00" appears only when no time is left.
  const seconds = Math.max(0, Math.ceil(left / SECOND))
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`
}
