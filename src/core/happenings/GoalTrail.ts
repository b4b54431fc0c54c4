import { arrayCodec, codecApi, type TypeOf } from '../json/codec'
import { type Event, Phase, type Score } from '../model/Event'
import { type Incident, IncidentType, otherSide, type Side, sides } from '../model/Incident'
import { AlertCandidate } from './AlertCandidate'
import { GoalScore } from './GoalScore'
import { IncidentDiff } from './IncidentDiff'
import { byTime, KnownGoal } from './KnownGoal'

const trail = codecApi(arrayCodec(KnownGoal.codec))

/**
 * Every goal that a football match ever listed or counted, with what became of it. A score, its goal's row and the
 * referee's decision come in any order and may go again, so two copies alone can't tell what is new.
 */
export type GoalTrail = TypeOf<typeof trail>

/** What the later of two copies says anew about the goals. */
export interface GoalNews {
  /** The goals that new rows name. The score may have counted one before, and a banner may have told that. */
  named: { incident: Incident; side: Side; wasCounted: boolean; banner?: string }[]
  /** The goals that only the score shows, or shows again, each by its banner. */
  scored: Record<Side, string[]>
  /** Listed before, and not counted by the earlier score. */
  ahead: { incident: Incident; side: Side }[]
  /** New rows of goals that don't count. */
  withheld: Set<Incident>
  /** Listed goals that count after all. */
  given: Incident[]
}

/** Minutes for which a listed goal waits for its score, however many others are listed. */
const longestWait = 10

export const GoalTrail = {
  ...trail,

  /** `known` is the trail up to the earlier copy. */
  follow(
    known: GoalTrail | undefined,
    previous: Event,
    current: Event,
  ): { trail: GoalTrail; news: GoalNews } {
    // A match that was put off may have lost its score, and is played on with it.
    const isInStep =
      known &&
      (Phase.isPreMatch(previous.status.phase) ||
        sides.every((side) => counted(known, side) === KnownGoal.score(previous, side)))
    const goals = isInStep ? known.map((entry) => ({ ...entry })) : KnownGoal.ofCopy(previous)
    return { trail: goals, news: new Reading(goals, previous, current).news }
  },
}

/** Goes through what changed, and brings the goals up to date. */
class Reading {
  readonly news: GoalNews = {
    named: [],
    scored: { home: [], away: [] },
    ahead: [],
    withheld: new Set(),
    given: [],
  }
  /** How far each side's score rose beyond the goals read so far. */
  private readonly rises: Required<Score>
  private readonly listed: ReadonlyMap<string, Incident>
  private readonly ruledOut: ReadonlySet<KnownGoal>

  constructor(
    private readonly goals: KnownGoal[],
    previous: Event,
    private readonly current: Event,
  ) {
    const rise = (side: Side) => Math.max(0, KnownGoal.score(current, side) - counted(goals, side))
    this.rises = { home: rise('home'), away: rise('away') }
    this.listed = new Map(current.incidents.map((incident) => [incident.id, incident]))
    const wasRuledOut = KnownGoal.ruledOut(goals, previous)
    const rows = this.freshRows(previous)
    const arrivals = rows.filter(({ id }) => !goals.some(({ row }) => row === id)).map(KnownGoal.ofRow)
    this.ruledOut = KnownGoal.ruledOut([...goals, ...arrivals], current)

    for (const goal of goals) {
      if (!wasRuledOut.has(goal)) this.exchange(goal, arrivals)
    }
    for (const side of sides) this.takeBack(side)
    this.countListed()
    for (const row of rows) {
      const arrival = arrivals.find((goal) => goal.row === row.id)
      if (arrival) this.read(row, arrival)
      else this.readAgain(row)
    }
    this.giveAfterAll(wasRuledOut)
    this.nameScorers()
    for (const side of sides) this.countUnlisted(side, previous)
  }

  /** The rows of goals that are new to the list, in the order of play. A corrected row stays the goal that it was. */
  private freshRows(previous: Event): Incident[] {
    const { fresh, rekeyed } = IncidentDiff.diff(previous, this.current)
    for (const pair of rekeyed) {
      const known = this.goals.find(({ row }) => row === pair.old.id)
      if (known) known.row = pair.new.id
    }
    return [...new Map(fresh.map((incident) => [incident.id, incident])).values()]
      .filter(({ type }) => IncidentType.isGoal(type))
      .sort(byTime)
  }

  /** One goal was ruled out and another scored since: the score tells of neither. */
  private exchange(goal: KnownGoal, arrivals: readonly KnownGoal[]): void {
    const { rises, ruledOut, goals, current } = this
    const { side, state } = goal
    const hasFallen = counted(goals, side) > KnownGoal.score(current, side)
    const scored = arrivals.filter((arrival) => arrival.side === side && !ruledOut.has(arrival))
    // A score that counts them all has yet to hear of the decision, or that is on another goal.
    const isReplaced = scored.length > rises[side]
    if (state !== 'counted' || !ruledOut.has(goal) || hasFallen || !isReplaced) return
    goal.state = 'takenBack'
    rises[side] += 1
  }

  /** A score that fell takes back the goal that is ruled out, else one whose row is gone, else the last. */
  private takeBack(side: Side): void {
    // A match that is put off takes back none of its goals.
    if (Phase.isPreMatch(this.current.status.phase)) return
    const evidence = (goal: KnownGoal) =>
      this.ruledOut.has(goal) ? 2 : Number(goal.row !== undefined && !this.listed.has(goal.row))
    const standing = this.goals
      .filter((goal) => goal.side === side && goal.state === 'counted')
      .reverse()
      .sort((a, b) => evidence(b) - evidence(a) || (b.minute ?? 0) - (a.minute ?? 0))
    const fallen = standing.length - KnownGoal.score(this.current, side)
    for (const goal of standing.slice(0, Math.max(0, fallen))) goal.state = 'takenBack'
  }

  /** The score catches up with the goals listed ahead of it. */
  private countListed(): void {
    const { goals, listed, rises, ruledOut } = this
    const now = minuteOf(this.current) ?? 0
    const isOwn = (goal: KnownGoal) => listed.get(goal.row!)?.type === 'ownGoal'
    const standing = goals.filter((goal) => listed.has(goal.row!) && !ruledOut.has(goal))
    const listsMore = (side: Side) =>
      standing.filter((goal) => goal.side === side && !isOwn(goal)).length > counted(goals, side)
    const waiting = standing.filter(({ state }) => state === 'ahead')
    // Either side may be credited with an own goal, so it takes what the others leave.
    for (const goal of waiting.sort((a, b) => Number(isOwn(a)) - Number(isOwn(b)))) {
      // After a while, only a score that lacks a goal is still to catch up: else another one has been scored.
      if (now - goal.minute! > longestWait && (isOwn(goal) || !listsMore(goal.side))) continue
      const credited = isOwn(goal) ? [goal.side, otherSide(goal.side)] : [goal.side]
      const side = credited.find((each) => rises[each] > 0)
      if (side) this.count(goal, side)
      this.news.ahead.push({ incident: listed.get(goal.row!)!, side: goal.side })
    }
  }

  /** A row seen for the first time: of a goal that only the score told, or of a new one. */
  private read(incident: Incident, arrival: KnownGoal): void {
    const { goals, news, rises } = this
    const credited = incident.type === 'ownGoal' ? [arrival.side, incident.side] : [incident.side]
    const unlisted = credited
      .map((side) => this.unlistedGoal(side, incident.minute))
      .find((found) => found !== undefined)
    if (this.ruledOut.has(arrival) && !unlisted) {
      goals.push({ ...arrival, state: 'withheld' })
      news.withheld.add(incident)
      return
    }
    const goal = unlisted ?? arrival
    const { banner, state: before } = goal
    if (unlisted) Object.assign(unlisted, { minute: incident.minute, row: incident.id })
    else goals.push(arrival)
    if (GoalScore.isKnownPlayer(incident.player)) delete goal.banner
    else goal.banner ??= bannerOfRow(this.current, incident)
    if (before !== 'counted') {
      const side = (unlisted ? [goal.side] : credited).find((each) => rises[each] > 0)
      if (side) this.count(goal, side)
      else if (before === 'takenBack') {
        news.withheld.add(incident)
        return
      }
    }
    const wasCounted = before === 'counted'
    news.named.push({ incident, side: goal.side, wasCounted, ...(wasCounted && banner && { banner }) })
  }

  /** The latest goal that the minute of a new row fits and that no listed row names; rather one that counts. */
  private unlistedGoal(side: Side, minute: number): KnownGoal | undefined {
    const fits = (goal: KnownGoal) =>
      goal.row === undefined
        ? // The clock may lag behind the row by a minute. Without one, a score that rises now is rather the row's own.
          minute <= (goal.minute ?? (this.rises[side] > 0 ? 0 : minute)) + 1
        : goal.state === 'counted' && !this.listed.has(goal.row) && Math.abs(minute - goal.minute!) <= 3
    const isGone = ({ state }: KnownGoal) => Number(state === 'takenBack')
    return this.goals
      .filter((goal) => goal.side === side && fits(goal))
      .sort((a, b) => isGone(a) - isGone(b) || (a.minute ?? 200) - (b.minute ?? 200))[0]
  }

  /** A row that had gone and is back: with a rise of the score, its goal is given after all. */
  private readAgain(incident: Incident): void {
    const goal = this.goals.find(({ row }) => row === incident.id)!
    if (goal.state === 'takenBack' && this.rises[goal.side] > 0) this.give(goal)
  }

  /** The decision is gone and the score rose. */
  private giveAfterAll(wasRuledOut: ReadonlySet<KnownGoal>): void {
    for (const goal of this.goals) {
      if (this.rises[goal.side] === 0 || this.ruledOut.has(goal)) continue
      const isListed = goal.row !== undefined && this.listed.has(goal.row)
      if (goal.state === 'takenBack' ? wasRuledOut.has(goal) : goal.state === 'withheld' && isListed)
        this.give(goal)
    }
  }

  /** The name of a scorer may come later than the row of his goal. */
  private nameScorers(): void {
    for (const goal of this.goals) {
      const { row, banner, side, state } = goal
      const incident = row === undefined ? undefined : this.listed.get(row)
      const stands = state === 'counted' || state === 'ahead'
      if (!incident || !banner || !stands || !GoalScore.isKnownPlayer(incident.player)) continue
      this.news.named.push({ incident, side, wasCounted: true, banner })
      delete goal.banner
    }
  }

  private give(goal: KnownGoal): void {
    const { news, listed } = this
    const incident = goal.row === undefined ? undefined : listed.get(goal.row)
    const isNew = goal.state === 'withheld'
    this.count(goal, goal.side)
    if (incident) news.given.push(incident)
    if (incident && isNew) {
      news.named.push({ incident, side: goal.side, wasCounted: false })
      return
    }
    const banner = bannerOf(this.current, goal.side)
    news.scored[goal.side].push(banner)
    if (goal.row === undefined || goal.banner) goal.banner = banner
  }

  /** What is left of a rise has no row yet. */
  private countUnlisted(side: Side, { status, score }: Event): void {
    const minute = minuteOf(this.current)
    // As a match begins, no banner tells its score. Nor does one tell the first score that is known.
    const hasBanner = Phase.isInPlay(status.phase) && score[side] !== undefined
    for (let later = this.rises[side] - 1; later >= 0; later--) {
      const banner = bannerOf(this.current, side, later)
      this.goals.push({
        side,
        state: 'counted',
        ...(hasBanner && { banner }),
        ...(minute !== undefined && { minute }),
      })
      this.news.scored[side].push(banner)
    }
  }

  private count(goal: KnownGoal, side: Side): void {
    this.rises[side] -= 1
    goal.side = side
    goal.state = 'counted'
  }
}

/** Of a side's latest goal, or of one that many goals before it. */
function bannerOf(copy: Event, side: Side, before = 0): string {
  const score = { ...copy.score, [side]: KnownGoal.score(copy, side) - before }
  return AlertCandidate.scoreFirst({ ...copy, score }, side).id
}

function bannerOfRow(copy: Event, incident: Incident): string {
  return AlertCandidate.forEvent('goal', copy, { incident }).id
}

function counted(goals: GoalTrail, side: Side): number {
  return goals.filter((goal) => goal.side === side && goal.state === 'counted').length
}

/** The minute that is played, "45+2'" being 45; none in a break. */
function minuteOf({ status }: Event): number | undefined {
  const minute = Number.parseInt(status.clock ?? '', 10)
  return Number.isNaN(minute) ? undefined : minute
}
