import { compareTuples } from '../base/compareTuples'
import { lookUp } from '../base/lookUp'
import { decodePart } from '../base/queryItems'
import { FollowedMoment } from '../follows/FollowedMoment'
import type { FollowKey } from '../follows/FollowKey'
import type { FollowsState } from '../follows/FollowsState'
import { EffectiveStart } from '../model/EffectiveStart'
import { Event, Phase } from '../model/Event'
import { StakesTag } from '../model/StakesTag'
import { Formula1Renderer } from '../renderers/Formula1Renderer'
import { MatchLength } from '../renderers/MatchLength'
import { SportMark } from '../renderers/SportMark'
import { RenderText } from '../text/RenderText'
import type { ClockStyle } from '../time/ClockStyle'
import { SECOND } from '../time/iso'
import { CalendarEntry } from './CalendarEntry'

type Matches = Readonly<Record<string, Event>>
type Lists<Member extends string> = Readonly<Record<string, Readonly<Record<Member, readonly Event[]>>>>

/** The fixtures of each follow, and the matches as last heard of, which alone carry estimates. */
interface Fixtures {
  readonly teamDetails: Lists<'next'>
  readonly playerDetails: Lists<'next'>
  readonly competitionDetails: Lists<'upcoming'>
  /** By moment. */
  readonly momentEvents?: Readonly<Record<string, readonly Event[]>>
  readonly knownEvents?: Matches
}

interface CalendarChanges {
  create: CalendarEntry[]
  update: CalendarEntry[]
  /** The ids of their matches. */
  delete: string[]
}

const undecided = 'TBD'
const linkStart = 'tallyfin://event/'

/** Which followed matches belong in a calendar of the system's own, and what a sync would change in it. */
export const CalendarPlan = {
  /** A competition can hold hundreds of matches, so it and a moment wait to be asked for. */
  isOn: ({ kind }: Pick<FollowKey, 'kind'>, calendar: boolean | undefined): boolean =>
    calendar ?? (kind === 'team' || kind === 'player'),

  desired(
    follows: FollowsState,
    fixtures: Fixtures,
    now: number,
    timeZone = 'UTC',
    clock: ClockStyle = 'twentyFourHour',
  ): CalendarEntry[] {
    const entries = new Map<string, CalendarEntry>()
    for (const listed of listedMatches(follows, fixtures)) {
      const match = CalendarPlan.withKnownEstimate(listed, fixtures.knownEvents ?? {})
      const start = EffectiveStart.of(match)
      const isPlanned = match.status.phase === 'scheduled' && Event.hasConfirmedStartTime(match)
      if (!isPlanned || start <= now || entries.has(match.id)) continue
      entries.set(match.id, {
        eventId: match.id,
        title: CalendarPlan.title(match),
        start,
        end: start + CalendarPlan.duration(match) * SECOND,
        notes: CalendarPlan.notes(match, timeZone, clock),
      })
    }
    return [...entries.values()].sort((a, b) => compareTuples([a.start, a.eventId], [b.start, b.eventId]))
  },

  /** An estimate made for another start says nothing about this one. */
  withKnownEstimate(match: Event, knownEvents: Matches): Event {
    const known = lookUp(knownEvents, match.id)
    const applies =
      known?.estimate && known.status.phase === 'scheduled' && known.startTime === match.startTime
    return applies ? { ...match, estimate: known.estimate } : match
  },

  /** The matches that have begun. */
  started: (copies: readonly Event[]): Set<string> =>
    new Set(
      copies
        .filter(({ status: { phase } }) => Phase.isInPlay(phase) || phase === 'finished')
        .map(({ id }) => id),
    ),

  /** In seconds. Where a match has no expected length, it goes by the games of the series. */
  duration: (match: Event): number =>
    MatchLength.expected(match) ?? MatchLength.series(match) ?? (match.bestOf ?? 3) * 3600,

  /** A match as a calendar names it: "Arsenal v Chelsea" */
  title: (match: Event): string =>
    match.sport === 'formula-1'
      ? Formula1Renderer.sessionTitle(match)
      : `${match.home?.name ?? undecided} v ${match.away?.name ?? undecided}`,

  notes(match: Event, timeZone: string, clock: ClockStyle): string {
    const { sport, title, competitionName, stageName, stakes = [], status, estimate } = match
    const type = SportMark.typeName(sport, title)
    const about = [type, competitionName === type ? '' : competitionName, stageName]
    // Read against itself, the estimate is a bare time of day: a day's name would change as the days pass.
    const time = estimate && RenderText.clockTime(estimate.startTime, estimate.startTime, timeZone, clock)
    return [
      about.filter(Boolean).join(', '),
      stakes.toSorted(StakesTag.compare).map(StakesTag.title).join(', '),
      status.phase === 'scheduled' && estimate && `About ${time} (${estimate.confidence})`,
      'Added by Tallyfin',
    ]
      .filter(Boolean)
      .join('\n')
  },

  /** Past entries stay, and so does that of a match that has begun, which may have been before its time. */
  diff(
    desired: readonly CalendarEntry[],
    existing: readonly CalendarEntry[],
    now: number,
    started: ReadonlySet<string> = new Set(),
  ): CalendarChanges {
    const held = new Map(existing.toReversed().map((entry) => [entry.eventId, entry]))
    const wanted = new Set(desired.map(({ eventId }) => eventId))
    return {
      create: desired.filter(({ eventId }) => !held.has(eventId)),
      update: desired.filter((entry) => {
        const other = held.get(entry.eventId)
        const { equals, roundedToSeconds } = CalendarEntry
        return other !== undefined && !equals(roundedToSeconds(entry), roundedToSeconds(other))
      }),
      delete: [...held.values()]
        .filter(({ eventId, start }) => !wanted.has(eventId) && !started.has(eventId) && start >= now)
        .map(({ eventId }) => eventId),
    }
  },

  /** The link by which a sync finds its own entries again. */
  eventURL: (eventId: string): string => linkStart + encodeURI(eventId).replace(/[?#]/g, encodeURIComponent),

  eventId(link: string | undefined): string | undefined {
    const path = /^tallyfin:\/\/event\/([^?#]+)/i.exec(link ?? '')?.[1]
    return path === undefined ? undefined : decodePart(path)
  },

  /** A calendar that holds an entry of the person's own is not to be deleted whole. */
  removal: (links: readonly (string | undefined)[]): 'wholeCalendar' | 'appEventsOnly' =>
    links.every((link) => CalendarPlan.eventId(link) !== undefined) ? 'wholeCalendar' : 'appEventsOnly',
}

function listedMatches(
  { teams, players, competitions, moments }: FollowsState,
  { teamDetails, playerDetails, competitionDetails, momentEvents = {} }: Fixtures,
): Event[] {
  const on = <T extends { calendar?: boolean }>(kind: FollowKey['kind'], follows: readonly T[]) =>
    follows.filter(({ calendar }) => CalendarPlan.isOn({ kind }, calendar))
  return [
    ...on('team', teams).map(({ id }) => lookUp(teamDetails, id)?.next),
    ...on('player', players).map(({ id }) => lookUp(playerDetails, id)?.next),
    ...on('competition', competitions).map(({ id }) => lookUp(competitionDetails, id)?.upcoming),
    ...on('moment', moments).map((moment) => lookUp(momentEvents, FollowedMoment.id(moment))),
  ].flatMap((matches) => matches ?? [])
}
