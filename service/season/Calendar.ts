import { DAY, HOUR, MINUTE } from '../../src/core/time/iso'
import type { Competition, World } from './World'

/** A place in a competition's calendar: one match, or one session of a race weekend. */
export interface Fixture {
  id: string
  competition: Competition
  /** Which season of the competition it belongs to, counted from the first. */
  season: number
  /** Its round within the season. */
  round: number
  /** Its place within the round. */
  slot: number
  startTime: number
}

/** A Monday; every calendar is counted from there. */
const beginning = Date.UTC(2020, 0, 6)

/**
 * Seasons follow one another without end, so a match follows from its place alone: nothing is stored, and any
 * week can be looked at.
 */
export const Calendar = {
  groupRounds({ plan: { group = 0, weeks, sessions } }: Competition): number {
    if (sessions) return 24
    // Large leagues meet once, small ones at home and away.
    return weeks ?? (group > 16 ? group - 1 : Math.max(0, group - 1) * 2)
  },

  rounds: (competition: Competition): number =>
    Calendar.groupRounds(competition) + Math.log2(competition.plan.playoffs ?? 1),

  /** How many matches a round of the season has. */
  slots(competition: Competition, round: number): number {
    const { playoffs = 0, sessions } = competition.plan
    const knockout = round - Calendar.groupRounds(competition)
    if (knockout >= 0) return playoffs >> (knockout + 1)
    return sessions?.length ?? competition.teams.length / 2
  },

  isKnockout: ({ competition, round }: Pick<Fixture, 'competition' | 'round'>): boolean =>
    round >= Calendar.groupRounds(competition),

  /** Rounds still to play after this one; 0 is the final. */
  roundsLeft: ({ competition, round }: Pick<Fixture, 'competition' | 'round'>): number =>
    Calendar.rounds(competition) - 1 - round,

  isFinal: (fixture: Fixture): boolean => Calendar.isKnockout(fixture) && Calendar.roundsLeft(fixture) === 0,

  at(competition: Competition, season: number, round: number, slot: number): Fixture {
    const absolute = season * Calendar.rounds(competition) + round
    const prefix = competition.id.split(':')[0]
    return {
      id: `${prefix}:m:${(absolute * 1000 + competition.ordinal) * 1000 + slot}`,
      competition,
      season,
      round,
      slot,
      startTime: startOf(competition, absolute, slot, Calendar.slots(competition, round)),
    }
  },

  find({ competitions }: World, id: string): Fixture | undefined {
    const [, prefix, digits] = /^([a-z]{2}):m:(\d{1,15})$/.exec(id) ?? []
    const number = Number(digits)
    const competition = competitions[Math.floor(number / 1000) % 1000]
    if (!competition?.id.startsWith(`${prefix}:`)) return undefined
    const absolute = Math.floor(number / 1_000_000)
    const rounds = Calendar.rounds(competition)
    const fixture = Calendar.at(competition, Math.floor(absolute / rounds), absolute % rounds, number % 1000)
    return fixture.slot < Calendar.slots(competition, fixture.round) ? fixture : undefined
  },

  /** The matches of a competition that start in a span of time, in the order of their rounds. */
  between(competition: Competition, from: number, to: number): Fixture[] {
    const [every, day, days] = competition.plan.rounds
    const rounds = Calendar.rounds(competition)
    // A day of play may run past midnight.
    const first = Math.floor(((from - beginning) / DAY - day - days - 2) / every) + lead(competition)
    const last = Math.ceil((to - beginning) / DAY / every) + lead(competition)
    const found: Fixture[] = []
    for (let absolute = Math.max(0, first); absolute <= last; absolute++) {
      const season = Math.floor(absolute / rounds)
      const round = absolute % rounds
      const slots = Calendar.slots(competition, round)
      for (let slot = 0; slot < slots; slot++) {
        const start = startOf(competition, absolute, slot, slots)
        if (start >= from && start < to) found.push(Calendar.at(competition, season, round, slot))
      }
    }
    return found
  },

  seasonAt(competition: Competition, now: number): number {
    const absolute = Math.floor((now - beginning) / DAY / competition.plan.rounds[0]) + lead(competition)
    return Math.floor(absolute / Calendar.rounds(competition))
  },

  /** When the first round of a season begins. */
  seasonStart: (competition: Competition, season: number): number =>
    beginning +
    (season * Calendar.rounds(competition) - lead(competition)) * competition.plan.rounds[0] * DAY,

  /**
   * The two places that meet in a round in which everyone in a group meets someone else. From one round to the
   * next a side moves up or down by one match at most, so nobody plays again at once.
   */
  pairing(group: number, round: number, match: number): readonly [home: number, away: number] {
    const ring = group - 1
    const turn = round % ring
    const one = match === 0 ? ring : (turn + match) % ring
    const other = (turn - match + ring) % ring
    const isReturn = Math.floor(round / ring) % 2 === 1
    // A side moves on by one match from round to round, and so is at home every other time.
    const isEven = (match === 0 ? turn : match) % 2 === 0
    return isEven === isReturn ? [one, other] : [other, one]
  },
}

/** How many rounds a competition is ahead of the calendar, so that not all finals fall into one week. */
function lead(competition: Competition): number {
  return (competition.ordinal * 7) % Calendar.rounds(competition)
}

/** Matches of a round follow one another, within the hours of its days, and not when another competition's do. */
function startOf(competition: Competition, absolute: number, slot: number, slots: number): number {
  const { plan, ordinal } = competition
  const [every, day, days] = plan.rounds
  const [from, length] = plan.hours
  const shift = (ordinal * 0.618) % 1
  const time = (absolute - lead(competition)) * every + day + (days * (slot + shift)) / slots
  const date = Math.floor(time)
  const start = beginning + date * DAY + (from + (time - date) * length) * HOUR
  return Math.round(start / (5 * MINUTE)) * 5 * MINUTE
}
