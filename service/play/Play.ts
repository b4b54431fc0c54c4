import type { Event, WinnerSide } from '../../src/core/model/Event'
import type { Side } from '../../src/core/model/Incident'
import type { Competition, Team } from '../season/World'

/** A match to be played. */
export interface Game {
  /** What its course is drawn from. */
  seed: string
  id: string
  competition: Competition
  /** The home and the away side, or everyone in a race. */
  sides: readonly Team[]
  /** The round as the feed words it; of a race weekend the session. */
  round?: string
  /** How much better the home side is: from about -0.2 to 0.3. */
  edge: number
  needsWinner: boolean
  /** Series that decide something are longer. */
  isFinal: boolean
  /** What was told to happen, soonest first. */
  told: readonly Told[]
}

/** Something that happens to order, so many milliseconds after the match began. */
export interface Told {
  at: number
  side: Side
  what: 'score' | 'yellow' | 'red' | 'wicket'
  points?: number
  player?: string
  /** Milliseconds from the score to its scorer. */
  scorerAfter?: number
}

/** How a match stands. */
export interface Course
  extends Pick<Event, 'status' | 'score' | 'segments' | 'incidents'>,
    Partial<Pick<Event, 'stats' | 'serving' | 'results' | 'lineScore'>> {
  /** Where the score doesn't tell. */
  winnerSide?: WinnerSide
  /** Milliseconds after the match began; absent while it goes on. */
  endedAt?: number
}

/** Plays a match from its beginning to so many milliseconds later. The same game always goes the same way. */
export type Play = (game: Game, elapsed: number) => Course

/** Hands out what was told to happen, each thing once. */
export class Orders {
  private next = 0

  constructor(private readonly told: readonly Told[]) {}

  /** What was told to happen before a time and has not yet. */
  before(time: number): Told | undefined {
    const order = this.told[this.next]
    if (!order || order.at >= time) return undefined
    this.next += 1
    return order
  }

  allBefore(time: number): Told[] {
    const due: Told[] = []
    for (let order = this.before(time); order; order = this.before(time)) due.push(order)
    return due
  }
}
