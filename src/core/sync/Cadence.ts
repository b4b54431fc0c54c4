import { compareTuples } from '../base/compareTuples'
import { isPast, secondsBetween } from '../base/instants'
import { Event, Phase } from '../model/Event'
import type { Sport } from '../model/Sport'
import { LiveQuery } from '../snapshot/LiveQuery'
import type { ScheduledReminder } from '../snapshot/ScheduledReminder'
import { SECOND, utcDay } from '../time/iso'
import { tolerance } from '../time/tolerance'

/** All matches of a sport on one UTC day, as the service lists them. */
export interface DayList {
  sport: Sport
  /** "2026-10-13" */
  date: string
}

type Reminders = Readonly<Record<string, ScheduledReminder>>

/** When each thing is read; `Pace.ts` says when the next tick comes. Every constant is in seconds. */
export const Cadence = {
  liveInterval: 10,
  /** The match page's own reload while its match is in play. */
  matchPageInterval: 30,
  /** As `matchPageInterval`, of a page that lists matches. */
  openPageInterval: 60,
  idleInterval: 300,
  /** For so long a tick reads what is due before it asks what is live. */
  readingTime: 5,
  referenceRefresh: 21_600,
  rewardsRefresh: 21_600,
  catalogRefresh: 86_400,
  aliasesRefresh: 86_400,
  replaysRefresh: 3600,
  /** How near its start a match that is yet to be played is read again from the day lists. */
  shortHorizon: 28_800,
  shortHorizonRefresh: 900,
  /** Below the idle sleep, so that every idle tick reads the line-ups. */
  lineupRefresh: 270,
  kickoffLead: 120,
  kickoffGrace: 1800,
  /** The lead for a match whose start tells how exact its reminder was. */
  awaitedKickoffLead: 300,
  reminderWatchWindow: 3600,
  reminderWatchInterval: 60,
  /** Before and after the start of a match that is still to come. */
  startWatchWindow: 900,

  isLiveMode(matches: readonly Event[], windowOpen: boolean, now?: number): boolean {
    return (
      windowOpen ||
      matches.some((match) => Phase.isInPlay(match.status.phase)) ||
      (now !== undefined && matches.some((match) => Cadence.isNearKickoff(match, now)))
    )
  },

  /** What matches and an open window alone ask for: `Pace.ts` knows the other reasons. */
  interval(matches: readonly Event[], windowOpen: boolean, now?: number, reminderWatch = false): number {
    if (Cadence.isLiveMode(matches, windowOpen, now)) return Cadence.liveInterval
    return now !== undefined && reminderWatch ? Cadence.reminderWatchInterval : Cadence.idleInterval
  },

  tolerance,

  /** How long until the first of these matches is near its start: nobody may sleep through that. */
  untilKickoff(matches: readonly Event[], now: number): number {
    const waits = matches
      .filter((match) => match.status.phase === 'scheduled' && Event.hasConfirmedStartTime(match))
      .map(({ startTime }) => secondsBetween(startTime, now) - Cadence.kickoffLead)
    return Math.min(...waits.filter((wait) => wait > 0))
  },

  isNearKickoff: (match: Event, now: number): boolean => isNearStart(match, now, Cadence.kickoffLead),
  isNearAwaitedKickoff: (match: Event, now: number): boolean =>
    isNearStart(match, now, Cadence.awaitedKickoffLead),

  /** Whether the match should have begun, and still may. */
  isOverdue: (match: Event, now: number): boolean =>
    match.status.phase === 'scheduled' &&
    Event.hasConfirmedStartTime(match) &&
    match.startTime <= now &&
    LiveQuery.isWindowOpen(match, now),

  // Each takes when the refresh last ran, if it ever did. The versions are those of the follows' membership.

  needsRewardsRefresh: (
    last: number | undefined,
    lastVersion: number | undefined,
    version: number,
    now: number,
  ) => lastVersion !== version || isDue(last, now, Cadence.rewardsRefresh),
  needsAliasesRefresh: (last: number | undefined, now: number) => isDue(last, now, Cadence.aliasesRefresh),
  needsReplaysRefresh: (last: number | undefined, now: number) => isDue(last, now, Cadence.replaysRefresh),
  needsReminderPoll: (last: number | undefined, now: number) =>
    isDue(last, now, Cadence.reminderWatchInterval),

  isWithinShortHorizon: ({ status, startTime }: Pick<Event, 'status' | 'startTime'>, now: number): boolean =>
    Phase.isPreMatch(status.phase) && Math.abs(startTime - now) <= Cadence.shortHorizon * SECOND,

  /** Whether any minute may tell that the match is put off: while the start that was told is near. */
  isStartWatched: (match: Event, toldStart: number, now: number): boolean =>
    match.status.phase === 'scheduled' &&
    Event.hasConfirmedStartTime(match) &&
    Math.abs(toldStart - now) <= Cadence.startWatchWindow * SECOND,

  /** The day lists that hold these matches, each once, by date and sport. */
  dayLists(matches: readonly Event[]): DayList[] {
    const lists = new Map<string, DayList>()
    for (const { sport, startTime } of matches) {
      const list = { sport, date: Cadence.utcDay(startTime) }
      lists.set(Cadence.dayListKey(list), list)
    }
    return [...lists.values()].sort((a, b) => compareTuples([a.date, a.sport], [b.date, b.sport]))
  },

  dayListKey: ({ sport, date }: DayList): string => `${date}|${sport}`,
  utcDay,

  /** The matches whose reminder fires or whose alarm rings within the hour. */
  watchIds(reminders: Reminders, alarms: Readonly<Record<string, number>>, now: number): string[] {
    const isSoon = (fireDate: number) =>
      now < fireDate && fireDate <= now + Cadence.reminderWatchWindow * SECOND
    const ids = new Set([
      ...Object.values(reminders)
        .filter(({ fireDate }) => isSoon(fireDate))
        .flatMap(({ members }) => members.map(({ eventId }) => eventId)),
      ...Object.keys(alarms).filter((eventId) => isSoon(alarms[eventId]!)),
    ])
    return [...ids].sort().slice(0, LiveQuery.maxEventIds)
  },
}

function isDue(last: number | undefined, now: number, period: number): boolean {
  return last === undefined || isPast(last, period, now)
}

function isNearStart(match: Event, now: number, lead: number): boolean {
  return (
    match.status.phase === 'scheduled' &&
    Event.hasConfirmedStartTime(match) &&
    match.startTime - now <= lead * SECOND &&
    now - match.startTime <= Cadence.kickoffGrace * SECOND
  )
}
