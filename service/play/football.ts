/*
 * Simulates a football match minute by minute and shows it as a feed would have it at the elapsed
 * time. Playing and showing are apart: the halves fill a list of happenings with the times at
 * which they occur, are listed, get a name or are taken back, and the course then filters that
 * list by the elapsed time. The halves must be played in order, since they share the clock, the
 * players on the pitch and the bookings. Whether extra time and penalties follow is asked after
 * the half before has been played.
 */
import type { EventStatus } from '../../src/core/model/Event'
import { type Incident, otherSide, type Side } from '../../src/core/model/Incident'
import type { Player } from '../../src/core/model/Player'
import type { Segment } from '../../src/core/model/Segment'
import { MINUTE, SECOND } from '../../src/core/time/iso'
import { Random } from '../season/Random'
import { lineup } from './lineups'
import { type Course, type Game, Orders, type Play, type Told } from './Play'
import { kicksScored, shootout } from './shootout'

interface Half {
  label: string
  /** The last minute before it. */
  from: number
  minutes: number
  added: number
  /** What stands on the board until it begins. */
  pause?: { status: EventStatus; minutes: number }
}

/** A goal, a card or a change. Its times are milliseconds since the match began. */
interface Happening extends Incident {
  at: number
  /** When the feed lists it, and when it names who it was. */
  listedAt: number
  /**
   * Never before it is listed; until then the row stands without a player.
   */
  namedAt: number
  /** When the referee takes a goal back. */
  ruledOutAt?: number
}

const isScore = ({ type }: Happening) => type === 'goal' || type === 'ownGoal' || type === 'penaltyGoal'

/** Two halves, then extra time and penalties where somebody has to win. The feed is often late with a scorer. */
export const football: Play = (game, elapsed) => {
  const match = new FootballMatch(game, elapsed)
  // A stream of its own, so that the added time doesn't depend on what happens in the match.
  const random = new Random(game.seed, 'halves')
  const halves: Half[] = [
    { label: '1H', from: 0, minutes: 45, added: random.whole(1, 4) },
    {
      label: '2H',
      from: 45,
      minutes: 45,
      added: random.whole(2, 7),
      pause: { status: { phase: 'break', periodLabel: 'HT' }, minutes: 15 },
    },
    {
      label: 'ET',
      from: 90,
      minutes: 30,
      added: 2,
      pause: {
        status: { phase: 'break', periodLabel: 'ET', detail: 'Break before extra time' },
        minutes: 5,
      },
    },
  ]
  for (const half of halves) {
    if (half.label === 'ET' && !(game.needsWinner && match.isLevel)) break
    const status = match.play(half)
    if (status) return match.course(status)
  }
  return match.isLevel && game.needsWinner ? match.penalties() : match.finish()
}

class FootballMatch {
  private readonly random: Random
  private readonly orders: Orders
  private readonly happenings: Happening[] = []
  /**
   * Each with the time at which it ends, which sorts goals into segments and is left out of the
   * course.
   */
  private readonly segments: (Segment & { until: number })[] = []
  private readonly pitch: Record<Side, readonly Player[]>
  private readonly bench: Record<Side, readonly Player[]>
  private readonly booked = new Set<string>()
  private time = 0

  constructor(
    private readonly game: Game,
    private readonly elapsed: number,
  ) {
    this.random = new Random(game.seed, 'football')
    this.orders = new Orders(game.told)
    const [home, away] = [lineup(game, 'home'), lineup(game, 'away')]
    this.pitch = { home: home.starting, away: away.starting }
    // Goalkeepers are dropped from the bench, so a change never brings one on.
    const outfield = ({ bench }: typeof home) => bench.filter(({ position }) => position !== 'Goalkeeper')
    this.bench = { home: outfield(home), away: outfield(away) }
  }

  /** Goals that will be taken back don't decide anything. */
  get isLevel(): boolean {
    // A goal that will be ruled out is left out from the start, whatever the elapsed time. The
    // sides are level when the home side has half the rest, as with 2 of 4 or none of 0.
    const counted = this.happenings.filter((happening) => isScore(happening) && !happening.ruledOutAt)
    return counted.filter((goal) => beneficiary(goal) === 'home').length * 2 === counted.length
  }

  /** The status, if the match is still before or within this half. */
  play(half: Half): EventStatus | undefined {
    if (half.pause) {
      this.time += half.pause.minutes * MINUTE
      if (this.elapsed < this.time) return half.pause.status
    }
    const begun = this.time
    const { label, from, minutes, added } = half
    const until = begun + (minutes + added) * MINUTE
    this.segments.push({ index: this.segments.length + 1, label, status: 'live', until })
    // The minute that is under way is played whole, so the list may hold things that are still to
    // come. Whoever reads it has to compare their times with the elapsed time.
    for (let minute = 1; minute <= minutes + added && this.time <= this.elapsed; minute++) {
      // Added time keeps the last regular minute: the 47th of the second half is minute 90 with 2
      // extra.
      const extra = Math.max(0, minute - minutes)
      this.playMinute(from + minute - extra, extra)
      this.time += MINUTE
    }
    if (this.elapsed < until)
      return { phase: 'live', clock: clockOf(half, this.elapsed - begun), periodLabel: label }
    this.time = until
    return undefined
  }

  course(status: EventStatus, more: Partial<Course> = {}): Course {
    const goals = this.happenings.filter((happening) => isScore(happening) && this.counts(happening))
    // The start is excluded and the end included, so no goal falls into two segments. Starting
    // from -1 lets one at 0 count.
    const tally = (from: number, until: number) => ({
      home: goals.filter((goal) => goal.at > from && goal.at <= until && beneficiary(goal) === 'home').length,
      away: goals.filter((goal) => goal.at > from && goal.at <= until && beneficiary(goal) === 'away').length,
    })
    return {
      status,
      score: tally(-1, Number.POSITIVE_INFINITY),
      segments: this.segments.map(({ until, ...segment }, index) => ({
        ...segment,
        status: this.elapsed >= until ? 'finished' : 'live',
        ...tally(this.segments[index - 1]?.until ?? -1, until),
      })),
      incidents: this.happenings.flatMap((happening) => this.listed(happening)),
      stats: this.stats(goals),
      ...more,
    }
  }

  finish(): Course {
    // A third segment exists only if extra time was played.
    const detail = this.segments.length > 2 ? { detail: 'AET' } : {}
    return this.course({ phase: 'finished', ...detail }, { endedAt: this.time })
  }

  penalties(): Course {
    this.time += 4 * MINUTE
    // The shoot-out begins with the first kick, and its label with it.
    const pause: EventStatus = { phase: 'break', periodLabel: 'ET' }
    if (this.elapsed < this.time) return this.course(pause)
    // The whole shoot-out is drawn at once and then cut to the kicks taken so far, so it goes the
    // same way whenever it is looked at. Kicks are 45 seconds apart, the first at the very start,
    // and the result stands 45 seconds after the last.
    const kicks = shootout(new Random(this.game.seed, 'penalties'), 5, 0.76)
    const taken = kicks.filter((_, index) => this.time + index * 45 * SECOND <= this.elapsed)
    const totals = kicksScored(taken)
    const isOver = this.elapsed >= this.time + kicks.length * 45 * SECOND
    const course = isOver
      ? this.course(
          { phase: 'finished', detail: 'Penalties' },
          {
            winnerSide: totals.home > totals.away ? 'home' : 'away',
            endedAt: this.time + kicks.length * 45 * SECOND,
          },
        )
      : this.course({ phase: 'live', periodLabel: 'PEN' })
    const index = course.segments.length + 1
    // The kicks are added after the score has been counted, so they show up in their own segment
    // and among the incidents but leave the score of the match alone.
    return {
      ...course,
      segments: [
        ...course.segments,
        { index, label: 'PEN', ...totals, status: isOver ? 'finished' : 'live' },
      ],
      incidents: [
        ...course.incidents,
        ...taken.map(({ side, isIn }, place): Incident => {
          // Two successive kicks use the same place, counted from the end of each side's list:
          // kicks 1 and 2 the last player, 3 and 4 the one before. After the whole list it starts
          // again.
          const player = this.pitch[side].at(-1 - (Math.floor(place / 2) % this.pitch[side].length))!
          const type = isIn ? 'penaltyGoal' : 'missedPenalty'
          return {
            id: `kick:${place + 1}`,
            type,
            minute: 120,
            side,
            player: player.name,
            playerId: player.id,
          }
        }),
      ],
    }
  }

  private playMinute(minute: number, extra: number): void {
    // Orders come first, so the minute's own happenings already find the pitch as a told red card
    // left it.
    for (const order of this.orders.allBefore(this.time + MINUTE)) this.obey(order, minute, extra)
    const { random, game } = this
    const side: Side = random.chance(0.5 + game.edge / 2) ? 'home' : 'away'
    // One roll allows at most one happening a minute: 3% a goal, the next 3.5% a card for the
    // other side and, after minute 55, the next 13.5% a change.
    const roll = random.next()
    const at = this.time + random.next() * MINUTE
    if (roll < 0.03) this.goal(side, minute, extra, at)
    else if (roll < 0.065) this.card(otherSide(side), minute, extra, at)
    else if (minute > 55 && roll < 0.2) this.change(side, minute, extra, at)
  }

  private goal(side: Side, minute: number, extra: number, at: number): void {
    const { random } = this
    const outfield = this.pitch[side].slice(1)
    // The square root favours the end of the list: with ten players a draw of 0.25 already gives
    // index 5, so the last five score three quarters of the goals.
    const scorer = outfield[Math.floor(Math.sqrt(random.next()) * outfield.length)]!
    const assist = random.pick(outfield.filter((player) => player !== scorer))
    const roll = random.next()
    const type = roll < 0.08 ? 'penaltyGoal' : roll < 0.11 ? 'ownGoal' : 'goal'
    const listedAt = at + (random.chance(0.5) ? 0 : random.whole(20, 90) * SECOND)
    // An own goal carries the side of the player who scored it, and the count turns that round.
    // Goals are taken back only if scored before minute 85, so that the decision, two minutes
    // later, comes before the second half ends.
    this.add(type, minute, extra, {
      at,
      side: type === 'ownGoal' ? otherSide(side) : side,
      player: type === 'ownGoal' ? random.pick(this.pitch[otherSide(side)]) : scorer,
      ...(type === 'goal' && random.chance(0.7) && { assist }),
      listedAt,
      namedAt: listedAt + (random.chance(0.75) ? 0 : random.whole(30, 120) * SECOND),
      ...(type === 'goal' && minute < 85 && random.chance(0.06) && { ruledOutAt: at + 2 * MINUTE }),
    })
  }

  /** A second yellow card is a red one. */
  private card(side: Side, minute: number, extra: number, at: number, colour?: 'yellow' | 'red'): void {
    // A colour that was told is final, even for a player already booked. Without one, a booked
    // player is sent off, and anyone else in 3% of cases. Whoever is sent off leaves the pitch and
    // can't be picked for anything later.
    const player = this.random.pick(this.pitch[side])
    const isSecond = colour === undefined && this.booked.has(player.id)
    const isRed = colour ? colour === 'red' : isSecond || this.random.chance(0.03)
    this.booked.add(player.id)
    if (isRed) this.pitch[side] = this.pitch[side].filter((other) => other !== player)
    const subtype = isSecond ? { subtype: 'secondYellow' as const } : {}
    this.add(isRed ? 'red' : 'yellow', minute, extra, { at, side, player, ...subtype })
  }

  private change(side: Side, minute: number, extra: number, at: number): void {
    const [on, ...rest] = this.bench[side]
    // The last two on the bench stay there, so a bench of seven allows five changes.
    if (!on || rest.length < 2) return
    const off = this.random.pick(this.pitch[side].slice(1))
    this.bench[side] = rest
    // The new player takes over the place of the old one, because the choice of scorers and of
    // penalty takers goes by the order of this list.
    this.pitch[side] = this.pitch[side].map((player) => (player === off ? on : player))
    this.add('sub', minute, extra, { at, side, player: on, assist: off })
  }

  private obey({ at, side, what, player, scorerAfter = 0 }: Told, minute: number, extra: number): void {
    const time = Math.max(at, this.time)
    if (what === 'yellow' || what === 'red') {
      this.card(side, minute, extra, time, what)
      return
    }
    // If the name is missing or nobody on the pitch has it, the last player in the list scores.
    const scorer = this.pitch[side].find(({ name }) => name === player) ?? this.pitch[side].at(-1)!
    const listedAt = time + scorerAfter
    this.add('goal', minute, extra, { at: time, side, player: scorer, listedAt, namedAt: listedAt })
  }

  private add(
    type: Incident['type'],
    minute: number,
    extra: number,
    more: Pick<Happening, 'at' | 'side'> & { player: Player; assist?: Player } & Partial<
        Pick<Happening, 'subtype' | 'listedAt' | 'namedAt' | 'ruledOutAt'>
      >,
  ): void {
    // Without times of its own a happening is listed, and named, at the moment it occurs.
    const { at, player, assist, listedAt = at, namedAt = listedAt, ...rest } = more
    this.happenings.push({
      id: `${type}:${player.id}:${minute + extra}`,
      type,
      minute,
      ...(extra > 0 && { extra }),
      player: player.name,
      playerId: player.id,
      ...(assist && { assist: assist.name, assistId: assist.id }),
      at,
      listedAt,
      namedAt,
      ...rest,
    })
  }

  private counts({ at, ruledOutAt }: Happening): boolean {
    // The score follows the goal itself, not its row, so it can change up to 90 seconds before a
    // drawn goal is listed. A goal taken back stops counting at the moment of the decision.
    return at <= this.elapsed && (ruledOutAt === undefined || ruledOutAt > this.elapsed)
  }

  /** The row as the feed has it now: not yet, without a name, whole, or replaced by the referee's decision. */
  private listed(happening: Happening): Incident[] {
    const { at, listedAt, namedAt, ruledOutAt, ...row } = happening
    if (listedAt > this.elapsed) return []
    const { id, type, minute, extra, side } = row
    const bare = { minute, ...(extra !== undefined && { extra }), side }
    if (ruledOutAt !== undefined && ruledOutAt <= this.elapsed) {
      return [{ ...bare, id: `var:${id}`, type: 'var', detail: 'Goal cancelled', subtype: 'goalCancelled' }]
    }
    // The nameless row has an id of its own, with a question mark for the player, and gives way to
    // the full row once the name is due.
    return namedAt > this.elapsed ? [{ ...bare, id: `${type}:?:${minute}`, type }] : [row]
  }

  private stats(goals: readonly Happening[]): Course['stats'] {
    const random = new Random(this.game.seed, 'stats')
    // Measured against 95 minutes and held at the final whistle, so the figures stop growing when
    // the match does.
    const played = Math.min(this.elapsed, this.time) / (95 * MINUTE)
    const possession = Math.round(50 + this.game.edge * 40 + (random.next() - 0.5) * 12)
    const line = (key: string, most: number, atLeast: (side: Side) => number = () => 0) => {
      // The numbers are drawn in the same order at any elapsed time, and the share played merely
      // scales them, so the lines below must keep their order. The lower bound keeps shots on
      // target from falling below the goals, and shots from falling below those on target.
      const value = (side: Side) => Math.floor(most * (0.6 + random.next() * 0.8) * played) + atLeast(side)
      return { key, home: value('home'), away: value('away') }
    }
    const scored = (side: Side) => goals.filter((goal) => beneficiary(goal) === side).length
    const onTarget = line('shotsOnTarget', 3, scored)
    const shots = line('shots', 7, (side) => onTarget[side])
    // A shot is worth 0.11, so 11 shots make 1.21.
    const expected = (side: Side) => Math.round(shots[side] * 11) / 100
    return {
      stats: [
        { key: 'possession', home: possession, away: 100 - possession },
        shots,
        onTarget,
        { key: 'xg', home: expected('home'), away: expected('away') },
        line('corners', 5),
        line('fouls', 11),
      ],
      source: 'feed',
    }
  }
}

function beneficiary({ type, side }: Happening): Side {
  return type === 'ownGoal' ? otherSide(side) : side
}

/** "67'" or "45+2'" */
function clockOf({ from, minutes }: Half, played: number): string {
  // The minute under way counts as begun: 47.5 minutes into the first half is the 48th and reads
  // 45+3', and 20 minutes into the second reads 66'.
  const minute = Math.floor(played / MINUTE) + 1
  return minute > minutes ? `${from + minutes}+${minute - minutes}'` : `${from + minute}'`
}
