/*
 * Simulates a baseball game from its seed, one batter after another, until the clock passes the
 * elapsed time or the game is decided. Each turn moves the clock on, then either carries out an
 * order or draws what the batter does, moves the runners and books the runs. Score, innings and
 * incidents are shared by the closures and changed in place. The draws come from one random
 * stream, so adding, dropping or reordering one changes all that follows.
 */
import { type Incident, otherSide, type Side } from '../../src/core/model/Incident'
import type { Segment } from '../../src/core/model/Segment'
import { BaseballRenderer } from '../../src/core/renderers/BaseballRenderer'
import { MINUTE, SECOND } from '../../src/core/time/iso'
import { Random } from '../season/Random'
import { type Course, Orders, type Play } from './Play'

/** What a batter may do: the chance of it and how many bases he takes. */
const hits: readonly (readonly [share: number, bases: number, name: string])[] = [
  [0.035, 4, 'Home run'],
  [0.05, 2, 'Double'],
  [0.165, 1, 'Single'],
]
/**
 * Tested after the hits, whose shares add up to 0.25, so a roll from 0.25 to just under 0.32 is a
 * walk and a higher one an out.
 */
const walk = 0.07
const innings = 9

/** Batter by batter; the away side bats the top of each inning. */
export const baseball: Play = (game, elapsed) => {
  const random = new Random(game.seed, 'baseball')
  const orders = new Orders(game.told)
  const score: Record<Side, number> = { home: 0, away: 0 }
  const lines = { home: { hits: 0, errors: 0 }, away: { hits: 0, errors: 0 } }
  const segments: Segment[] = []
  const incidents: Incident[] = []
  let time = 0

  const run = (side: Side, points: number, inning: number, detail: string) => {
    const segment = segments.at(-1)!
    segment[side] = (segment[side] ?? 0) + points
    score[side] += points
    const id = `${inning}:${Math.round(time)}`
    incidents.push({
      id,
      type: 'score',
      minute: Math.floor(time / MINUTE),
      side,
      points,
      detail,
      period: inning,
    })
  }
  const course = (status: Course['status']): Course => ({
    status,
    score,
    segments,
    incidents,
    lineScore: lines,
  })

  for (let inning = 1; ; inning++) {
    segments.push({ index: inning, label: String(inning), status: 'live' })
    for (const side of ['away', 'home'] as const) {
      const isLast = inning >= innings && side === 'home'
      if (isLast && score.home > score.away) break
      segments.at(-1)![side] = 0
      time += 1.5 * MINUTE
      const bases = [false, false, false]
      for (let outs = 0; outs < 3; ) {
        const next = time + random.whole(60, 165) * SECOND
        const order = orders.before(next)
        // An order that fell due between two halves happens now, so the clock never runs back.
        time = order ? Math.max(order.at, time) : next
        if (time > elapsed) {
          const half = `${side === 'away' ? 'Top' : 'Bot'} ${BaseballRenderer.ordinal(inning)}`
          return course({ phase: 'live', periodLabel: half, clock: `${outs} out` })
        }
        if (order) run(order.side, order.points ?? 1, inning, 'Home run')
        else {
          const [taken, name] = batter(random)
          if (taken === 0) {
            outs += 1
            if (random.chance(0.03)) lines[otherSide(side)].errors += 1
          } else if (name) lines[side].hits += 1
          const runs = advance(bases, taken)
          if (runs > 0) run(side, runs, inning, name ?? 'Walk')
        }
        // The home side's last turn ends as soon as it leads, even with fewer than three out.
        if (isLast && score.home > score.away) break
      }
    }
    segments.at(-1)!.status = 'finished'
    if (inning >= innings && score.home !== score.away) break
  }
  return { ...course({ phase: 'finished' }), endedAt: time }
}

function batter(random: Random): [bases: number, hit?: string] {
  let roll = random.next()
  for (const [share, bases, name] of hits) {
    if (roll < share) return [bases, name]
    roll -= share
  }
  return [roll < walk ? 1 : 0]
}

/** Moves everyone on by the bases that the batter took, and counts who came home. */
function advance(bases: boolean[], taken: number): number {
  if (taken === 0) return 0
  // Index 0 is the batter, 1 to 3 the bases. A double with runners on first and third gives [true,
  // true, false, true]: the one on third comes home, and second and third are then taken.
  const runners = [true, ...bases]
  const home = runners.filter((isOn, base) => isOn && base + taken > 3).length
  for (const base of [1, 2, 3]) bases[base - 1] = runners[base - taken] ?? false
  return home
}
