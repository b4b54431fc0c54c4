import { resultsAfter } from '../../../service/play/formula1'
import { Calendar, type Fixture } from '../../../service/season/Calendar'
import { Random } from '../../../service/season/Random'
import { Season } from '../../../service/season/Season'
import { SeasonClock } from '../../../service/season/SeasonClock'
import { type Competition, type Team, World } from '../../../service/season/World'
import { type Event, Phase } from '../../core/model/Event'
import { sides } from '../../core/model/Incident'
import { allSport } from '../../core/model/Sport'
import { LiveQuery } from '../../core/snapshot/LiveQuery'
import { DAY, HOUR, MINUTE, SECOND } from '../../core/time/iso'
import { catalogueRow, type ScriptedService } from '../ScriptedService'
import { type Detour, detourOf, onDetour } from './Detour'

const world = new World()
const step = 5 * SECOND
/** How long the live list keeps a match once its result is out. */
const keptAfterResult = 10 * MINUTE
const rowsOfPage = 10

/** What should be told at once; of goals, only football's are. */
export interface Turn {
  at: number
  what: 'start' | 'goal' | 'end'
}

/** Two weeks in the life of some sides and competitions: how each match truly goes, which is what the service says. */
export class Fortnight {
  /** A Monday in October. */
  static readonly start = Date.UTC(2026, 9, 12)
  static readonly end = Fortnight.start + 14 * DAY

  readonly fixtures: readonly Fixture[]
  private readonly season: Season
  private readonly detours = new Map<string, Detour>()
  private readonly known = new Map<string, { time: number; copy: Event }>()
  private readonly turning = new Map<string, readonly Turn[]>()
  private time = (Fortnight.start + Fortnight.end) / 2

  constructor(
    seed: string,
    teams: readonly Team[],
    private readonly competitions: readonly Competition[],
  ) {
    this.season = new Season(seed, world, new SeasonClock(() => this.time, 1))
    const found = [
      ...teams.flatMap(({ id }) => this.season.fixturesOf(id, 7 * DAY)),
      ...competitions.flatMap((competition) => Calendar.between(competition, Fortnight.start, Fortnight.end)),
    ]
    this.fixtures = [...new Map(found.map((fixture) => [fixture.id, fixture])).values()]
    for (const fixture of this.fixtures) {
      const detour = detourOf(fixture, new Random(seed, 'detour', fixture.id))
      if (detour) this.detours.set(fixture.id, detour)
    }
  }

  /** A match as it stands at an instant. */
  at(instant: number, fixture: Fixture): Event {
    // Far from its play, an hour more or less changes nothing.
    const isNear = instant > fixture.startTime - 3 * HOUR && instant < fixture.startTime + 10 * HOUR
    this.time = isNear ? instant : Math.floor(instant / HOUR) * HOUR
    let known = this.known.get(fixture.id)
    if (known?.time !== this.time) {
      known = { time: this.time, copy: this.season.record(fixture) }
      this.known.set(fixture.id, known)
    }
    const detour = this.detours.get(fixture.id)
    return detour ? onDetour(known.copy, detour, instant) : known.copy
  }

  /** A match minute by minute, from shortly before its start until there is nothing more to come. */
  story(fixture: Fixture): { at: number; copy: Event }[] {
    const story: { at: number; copy: Event }[] = []
    for (let at = fixture.startTime - 5 * MINUTE; at < fixture.startTime + 10 * HOUR; at += MINUTE) {
      const copy = this.at(at, fixture)
      story.push({ at, copy })
      const { phase } = copy.status
      if (phase === 'cancelled' || phase === 'postponed' || hasResult(copy)) break
    }
    return story
  }

  /** When a match truly began, when its score moved and when it ended, to five seconds. */
  turns(fixture: Fixture): readonly Turn[] {
    const known = this.turning.get(fixture.id)
    if (known) return known
    const story = this.story(fixture)
    const turns: Turn[] = []
    for (const [place, { at: end }] of story.entries()) {
      let before = story[Math.max(place - 1, 0)]!
      if (turnsBetween(before.copy, story[place]!.copy).length === 0) continue
      for (let at = before.at + step; at <= end; at += step) {
        const copy = this.at(at, fixture)
        turns.push(...turnsBetween(before.copy, copy).map((what) => ({ at, what })))
        before = { at, copy }
      }
    }
    this.turning.set(fixture.id, turns)
    return turns
  }

  /** Whether anything happened that should be told at once. */
  hasNews(from: number, to: number): boolean {
    return this.fixtures
      .filter(({ startTime }) => startTime > from - 10 * HOUR && startTime < to + 5 * MINUTE)
      .some((fixture) => this.turns(fixture).some(({ at }) => at > from && at <= to))
  }

  /** Whether the page of its competition names a match at an instant. */
  isListed(instant: number, { id, competition }: Fixture): boolean {
    const fixtures = this.fixtures.filter((fixture) => fixture.competition === competition)
    const copies = fixtures.map((fixture) => this.at(instant, fixture))
    return page(copies, instant).next.some((match) => match.id === id)
  }

  /** Has the service answer as it does at an instant. */
  serve(service: ScriptedService, instant: number): void {
    const copies = this.fixtures.map((fixture) => this.at(instant, fixture))
    const inPlay = copies.filter((match, place) => this.isLive(match, this.fixtures[place]!, instant))
    Object.assign(service, { asked: [], updatedAt: instant, sports: allSport, matches: copies })
    for (const { id, sport, capabilities } of this.competitions) {
      service.catalogue[sport] = [{ ...catalogueRow(id, capabilities), sport }]
    }
    service.beforeAnswer = (asked) => {
      const [path = '', items] = asked.split('?')
      const query = new URLSearchParams(items)
      const [events = [], teams = []] = ['events', 'teams'].map((name) => query.get(name)?.split(','))
      service.live = inPlay.filter((match) => LiveQuery.covers({ events, teams }, match))
      const id = path.slice(path.indexOf('/') + 1)
      if (path.startsWith('team/')) {
        const ofSide = copies.filter(({ home, away }) => home?.id === id || away?.id === id)
        service.teams[id] = page(ofSide, instant)
      }
      if (path.startsWith('competition/')) {
        const ofCompetition = copies.filter(({ competitionId }) => competitionId === id)
        const { next, last } = page(ofCompetition, instant)
        service.competitions[id] = { upcoming: next, recent: last }
      }
    }
  }

  private isLive({ status, sport }: Event, fixture: Fixture, instant: number): boolean {
    if (status.phase !== 'finished') return Phase.isInPlay(status.phase)
    const wait = keptAfterResult + (sport === 'formula-1' ? resultsAfter : 0)
    return !this.season.results.ended(fixture, instant - wait)
  }
}

function turnsBetween(before: Event, after: Event): Turn['what'][] {
  const isOn = ({ status }: Event) => Phase.isInPlay(status.phase)
  const isGoal = after.sport === 'football' && sides.some((side) => before.score[side] !== after.score[side])
  return [
    ...(!isOn(before) && isOn(after) ? ['start' as const] : []),
    ...(isOn(before) && isGoal ? ['goal' as const] : []),
    ...(before.status.phase !== 'finished' && after.status.phase === 'finished' ? ['end' as const] : []),
  ]
}

export function hasResult({ status, sport, results = [] }: Event): boolean {
  return status.phase === 'finished' && (sport !== 'formula-1' || results.length > 0)
}

export function competitionOf(id: string): Competition {
  return world.competition(id)!
}

/** The first side of each of these competitions. */
export function sidesOf(...competitionIds: string[]): Team[] {
  return competitionIds.map((id) => competitionOf(id).teams[0]!)
}

/** Everyone who plays in one of these competitions. */
export function allSidesOf(...competitionIds: string[]): Team[] {
  return competitionIds.flatMap((id) => competitionOf(id).teams)
}

/** The matches of a side or a competition as its page lists them: all of the next day, however many. */
function page(matches: readonly Event[], instant: number): { next: Event[]; last: Event[] } {
  const inOrder = matches.toSorted((a, b) => a.startTime - b.startTime)
  const isOver = ({ status }: Event) => status.phase === 'finished'
  return {
    next: inOrder
      .filter((match) => !isOver(match))
      .filter(({ startTime }, place) => place < rowsOfPage || startTime < instant + DAY),
    last: inOrder.filter(isOver).slice(-rowsOfPage),
  }
}
