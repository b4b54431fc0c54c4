import { Event, Phase } from '../../src/core/model/Event'
import type { Sport } from '../../src/core/model/Sport'
import { DAY, MINUTE } from '../../src/core/time/iso'
import { DataVendor } from '../../src/core/ui/match/DataVendor'
import { testDays } from '../play/cricket'
import { resultsAfter } from '../play/formula1'
import type { Told } from '../play/Play'
import { Calendar, type Fixture } from './Calendar'
import { MatchRecords } from './MatchRecords'
import { Results } from './Results'
import type { SeasonClock } from './SeasonClock'
import type { Competition, World } from './World'

/** How long the live list keeps a match once its result is out. */
const keptAfterResult = 10 * MINUTE

/** Every match of every competition, worked out from the seed and the time when somebody asks for it. */
export class Season {
  readonly results: Results
  /** Whose football data is served: 2 after a change of source. */
  footballGeneration = 1
  private readonly records: MatchRecords
  private readonly changes = new Map<string, { from: number; members: Readonly<Record<string, unknown>> }[]>()

  constructor(
    seed: string,
    readonly world: World,
    readonly clock: SeasonClock,
  ) {
    this.results = new Results(seed)
    this.records = new MatchRecords(seed, this.results, clock, (sport) => this.vendor(sport))
  }

  tell(id: string, order: Told): void {
    this.results.tell(id, order)
  }

  /** From a time on, a match has these members, in the words of the service's JSON. */
  change(id: string, from: number, members: Readonly<Record<string, unknown>>): void {
    this.changes.set(id, [...(this.changes.get(id) ?? []), { from, members }])
  }

  /** A match with its line-ups, which lists leave out. */
  match(id: string): Event | undefined {
    const fixture = Calendar.find(this.world, id)
    if (!fixture) return undefined
    const lineups = this.records.lineups(fixture)
    return { ...(lineups && { lineups }), ...this.record(fixture) }
  }

  /** The matches in play, and those that ended just now, of those that are wanted by their ids or their sides'. */
  live(
    competitions: readonly Competition[] = this.world.competitions,
    isWanted: (id: string, sides: readonly string[]) => boolean = () => true,
  ): Event[] {
    const { now } = this.clock
    return competitions
      .flatMap((competition) => {
        const days = competition.plan.format === 'test' ? testDays : 0.4
        return Calendar.between(competition, now - days * DAY, now)
      })
      .filter((fixture) => {
        const { home, away } = this.results.sides(fixture, now)
        return isWanted(fixture.id, [home?.id ?? '', away?.id ?? ''])
      })
      .filter((fixture) => {
        const resultAfter = fixture.competition.plan.sessions ? resultsAfter : 0
        return !this.results.ended(fixture, now - resultAfter - keptAfterResult)
      })
      .map((fixture) => this.record(fixture))
      .filter(({ status }) => Phase.isInPlay(status.phase) || status.phase === 'finished')
  }

  /** The matches that start in a span of the season's time, by start. */
  between(competitions: readonly Competition[], from: number, to: number): Event[] {
    return competitions
      .flatMap((competition) => Calendar.between(competition, from, to))
      .sort((a, b) => a.startTime - b.startTime)
      .map((fixture) => this.record(fixture))
  }

  /** A side's matches, so far as it is known to play them. */
  fixturesOf(teamId: string, span: number): Fixture[] {
    const { now } = this.clock
    return this.world
      .competitionsOf(teamId)
      .flatMap((competition) => Calendar.between(competition, now - span, now + span))
      .filter((fixture) => {
        const { home, away } = this.results.sides(fixture, now)
        return fixture.competition.plan.sessions || home?.id === teamId || away?.id === teamId
      })
  }

  vendor(sport: Sport): string {
    return DataVendor.sourceKey(DataVendor.of(sport, this.footballGeneration))
  }

  /** A match as it stands now. */
  record(fixture: Fixture): Event {
    const { now } = this.clock
    const event = this.records.make(fixture)
    const due = (this.changes.get(fixture.id) ?? []).filter(({ from }) => from <= now)
    if (due.length === 0) return event
    const members = Object.assign({}, ...due.map((change) => change.members))
    return Event.decodeOrThrow({ ...(Event.encode(event) as object), ...members })
  }
}
