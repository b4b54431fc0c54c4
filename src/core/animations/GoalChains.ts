import { lookUp } from '../base/lookUp'
import { countable } from '../happenings/momentValues'
import type { Event, Score } from '../model/Event'
import { otherSide, type Side } from '../model/Incident'
import { MomentKind } from '../moments/MomentKind'
import type { SportsMoment } from '../moments/SportsMoment'
import type { PresentationEntry } from './PresentationEntry'

/** A goal that was told before the match's score counted it. */
export interface ChainedGoal {
  /** Its moment, then each that only credits another player with it. */
  readonly ids: readonly string[]
  readonly side: Side
  /** What the match's score is once this goal counts. */
  readonly score: Score
}

/**
 * The goals ahead of their matches' scores, each with the score that it will stand for. The provider may name
 * several at one score, so that only their order tells them apart.
 */
export class GoalChains {
  private readonly chains = new Map<string, readonly ChainedGoal[]>()

  /** Takes in new moments, in order, beside the entries that wait or play. */
  add(moments: readonly SportsMoment[], held: readonly PresentationEntry[]): void {
    // Of these matches the order is lost: a goal stays without a score rather than get a guessed one.
    const lost = new Set(held.filter((entry) => this.isLost(entry)).map(({ eventId }) => eventId))
    for (const moment of moments) {
      const { eventId, key, supersedesMomentId, isDetailUpdate, scorePending } = moment
      const chain = this.chains.get(eventId) ?? []
      const known = chain.findIndex(({ ids }) => ids.some((id) => id === supersedesMomentId))
      const side = beneficiary(moment)
      if (MomentKind.isCorrection(key.kind)) {
        if (chain.length > 0 && known < 0) lost.add(eventId)
        this.set(eventId, known < 0 ? [] : withdrawn(chain, known))
      } else if (isDetailUpdate && known >= 0) {
        const credited = { ...chain[known]!, ids: [...chain[known]!.ids, moment.id] }
        this.set(eventId, chain.with(known, credited))
      } else if (scorePending && side && !lost.has(eventId)) {
        const before = atLeast(chain.at(-1)?.score, moment.scoreAfter)
        this.set(eventId, [...chain, { ids: [moment.id], side, score: addingGoals(1, side, before) }])
      }
    }
  }

  /** Takes out the goals that the matches' scores count by now. */
  takeCounted(knownEvents: Readonly<Record<string, Event>>): ChainedGoal[] {
    return [...this.chains].flatMap(([eventId, chain]) => {
      const event = lookUp(knownEvents, eventId)
      if (!event) return []
      const firstAhead = chain.findIndex(({ score }) => !covers(event.score, score))
      const count = firstAhead < 0 ? chain.length : firstAhead
      this.set(eventId, chain.slice(count))
      return chain.slice(0, count)
    })
  }

  static isHeld({ momentIds }: PresentationEntry, { ids }: ChainedGoal): boolean {
    return momentIds.some((id) => ids.includes(id))
  }

  /** The entry with the score that its goal made, if it still waits for one. */
  static settled(entry: PresentationEntry, goal: ChainedGoal): PresentationEntry {
    if (!entry.scorePending || !GoalChains.isHeld(entry, goal)) return entry
    return { ...entry, scorePending: false, scoreAfter: goal.score }
  }

  private isLost(entry: PresentationEntry): boolean {
    const chain = this.chains.get(entry.eventId) ?? []
    return entry.scorePending && !chain.some((goal) => GoalChains.isHeld(entry, goal))
  }

  private set(eventId: string, chain: readonly ChainedGoal[]): void {
    if (chain.length > 0) this.chains.set(eventId, chain)
    else this.chains.delete(eventId)
  }
}

/** Every goal after the one taken back stands for a goal less. */
function withdrawn(chain: readonly ChainedGoal[], at: number): ChainedGoal[] {
  const { side } = chain[at]!
  return chain
    .toSpliced(at, 1)
    .map((goal, i) => (i < at ? goal : { ...goal, score: addingGoals(-1, side, goal.score) }))
}

/** The side that a goal counts for; none for a moment that is no goal. */
function beneficiary({ key, side, beneficiarySide }: SportsMoment): Side | undefined {
  if (key.kind === 'goal' || key.kind === 'penalty_scored') return beneficiarySide ?? side
  if (key.kind !== 'own_goal') return undefined
  return beneficiarySide ?? (side && otherSide(side))
}

function atLeast(a: Score = {}, b: Score = {}): Required<Score> {
  const [one, other] = [countable(a), countable(b)]
  return { home: Math.max(one.home, other.home), away: Math.max(one.away, other.away) }
}

function covers(a: Score, b: Score): boolean {
  const [one, other] = [countable(a), countable(b)]
  return one.home >= other.home && one.away >= other.away
}

function addingGoals(count: number, side: Side, score: Score): Required<Score> {
  const counted = countable(score)
  return { ...counted, [side]: counted[side] + count }
}
