import type { Fixture } from '../../../service/season/Calendar'
import { Event } from '../../core/model/Event'
import { AppSettings } from '../../core/settings/AppSettings'
import { QuietHours } from '../../core/settings/QuietHours'
import { ShieldPolicy } from '../../core/shield/ShieldPolicy'
import { DAY, HOUR, MINUTE, SECOND } from '../../core/time/iso'
import type { Fortnight } from './Fortnight'
import type { Heard, Resident, Span } from './Resident'

/** Between two looks further apart than this, nobody was there. */
export const awayAfter = 10 * MINUTE

/** The service's lists of what is followed are read four times a day. */
export const listsReadEvery = 6 * HOUR

/** Knows what truly happened, and what one person could know and was told of it. */
export class Witness {
  readonly settings: AppSettings

  constructor(
    readonly resident: Resident,
    readonly fortnight: Fortnight,
  ) {
    this.settings = resident.stage.settings.settings
  }

  get looks(): readonly number[] {
    return this.resident.looks
  }

  get heard(): readonly Heard[] {
    return this.resident.heard
  }

  at(instant: number, fixture: Fixture): Event {
    return this.fortnight.at(instant, fixture)
  }

  /** What rang for a match, in order. */
  toldOf({ id }: Fixture): Heard[] {
    return this.heard.filter(({ alert }) => alert.eventId === id && !alert.silent)
  }

  isQuiet(instant: number): boolean {
    return QuietHours.contains(this.settings.quietHours, instant, AppSettings.timeZone(this.settings))
  }

  isHidden(match: Event): boolean {
    return ShieldPolicy.hides(match, this.settings, this.resident.stage.follows.state)
  }

  /** Whether the program knew the day of the match in time. */
  isExpected(fixture: Fixture): boolean {
    return this.isListed(this.learnedAt(fixture.startTime) - listsReadEvery, fixture)
  }

  /** Whether the program finds the match on its day, from what the pages say at an instant. */
  isListed(instant: number, fixture: Fixture): boolean {
    const { follows, snapshot } = this.resident.stage
    const match = this.at(instant, fixture)
    // The live question takes so many sides, with all of their matches.
    if (Event.isOf(match, new Set(snapshot.state.answered?.query.teams))) return true
    const isListed = Event.isOf(match, follows.participantIds) || this.fortnight.isListed(instant, fixture)
    return isListed && match.startTime < fixture.startTime + DAY / 2
  }

  /** From when the plans are that the program knows: while the service fails, they are those of the last lists. */
  plannedAt(instant: number): number {
    const look = this.learnedAt(instant)
    return instant - look > awayAfter ? look - listsReadEvery : look
  }

  /** When the program had last heard from the service. */
  learnedAt(instant: number): number {
    return this.looks.findLast((look) => look < instant) ?? instant
  }

  /** The first look from an instant on, and the one before it. */
  lookFrom(instant: number): { seenAt: number; lookedAt: number } | undefined {
    const place = this.looks.findIndex((look) => look >= instant)
    return place < 0 ? undefined : { seenAt: this.looks[place]!, lookedAt: this.looks[place - 1] ?? 0 }
  }

  /** For how many seconds between two instants the program ran and the service answered. */
  waitedFor(from: number, until: number): number {
    const outages = this.resident.outages.map((outage) => {
      return Math.max(0, Math.min(outage.until, until) - Math.max(outage.from, from))
    })
    return (until - from - outages.reduce((sum, length) => sum + length, 0)) / SECOND
  }

  /** For how many seconds what happened at an instant may wait until it is seen. */
  patienceAt(instant: number, seenAt: number): number {
    const isOnIt = ({ from, until }: Span) => from <= seenAt && instant <= until
    const journey = this.resident.journeys.find(isOnIt)
    if (!journey) return 75
    // After an absence, all matches of that time are read first, for a quarter of an hour at most.
    const isReturn = !this.looks.some((look) => look > journey.from - awayAfter && look < seenAt)
    return isReturn ? 900 : 300
  }

  /** Whether the program ran, with answers, around an instant. */
  isThere(instant: number): boolean {
    const look = this.lookFrom(instant)
    return look !== undefined && look.seenAt - look.lookedAt <= awayAfter
  }
}

/** "10-13 14:46" */
export function wordsOf(instant: number): string {
  return new Date(instant).toISOString().slice(5, 16).replace('T', ' ')
}
