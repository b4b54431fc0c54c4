import { lookUp } from '../base/lookUp'
import { roundHalfAwayFromZero } from '../base/numbers'
import { type Event, Phase } from '../model/Event'
import type { ReminderLead } from '../model/ReminderLead'
import { MINUTE, SECOND } from '../time/iso'
import type { AwaitingStart } from './AwaitingStart'

/** The first sight of a football match in play. */
export interface FootballSighting {
  /** Absent when nobody was looking as it began. */
  startedAt?: number
}

export interface MeasuredReminder {
  reminder: AwaitingStart
  /** Seconds that it fired late; negative when it fired early. */
  delta: number
}

type Matches = Readonly<Record<string, Event>>

/** How early or late a reminder fired, measured against the real start of its match. */
export const ReminderAccuracy = {
  // All in seconds.
  /** The longest pause between two looks that still gives a fair reading. */
  maxPollGap: 90,
  /** A start that moved this far leaves nothing to compare with. */
  movedThreshold: 60,
  awaitingLimit: 21_600,

  /** Football matches carry no time of their own start: it is when one is first seen in play. */
  footballObservations(
    baseline: Matches,
    returned: readonly Event[],
    now: number,
    previousTick: number | undefined,
  ): Record<string, FootballSighting> {
    const gap = previousTick === undefined ? Number.NaN : (now - previousTick) / SECOND
    const isWatched = gap >= 0 && gap <= ReminderAccuracy.maxPollGap
    const begun = returned.filter(
      ({ id, sport, status }) =>
        sport === 'football' &&
        Phase.isInPlay(status.phase) &&
        lookUp(baseline, id)?.status.phase === 'scheduled',
    )
    return Object.fromEntries(
      begun.map(({ id, status }) => [id, isWatched && status.periodLabel === '1H' ? { startedAt: now } : {}]),
    )
  },

  resolve(
    awaiting: readonly AwaitingStart[],
    sightings: Readonly<Record<string, FootballSighting>>,
    known: Matches,
    now: number,
  ): { measured: MeasuredReminder[]; remaining: AwaitingStart[] } {
    const measured: MeasuredReminder[] = []
    const remaining: AwaitingStart[] = []
    for (const reminder of awaiting) {
      const copy = lookUp(known, reminder.eventId)
      if (isPastHope(reminder, copy, now)) continue
      const start = realStart(reminder, lookUp(sightings, reminder.eventId), copy)
      if (start === 'unknown yet') remaining.push(reminder)
      else if (start !== undefined) {
        measured.push({ reminder, delta: ReminderAccuracy.delta(reminder.fireDate, start, reminder.lead) })
      }
    }
    return { measured, remaining }
  },

  /** Seconds between the moment the reminder fired and the one it was meant for. */
  delta: (fireDate: number, start: number, lead: ReminderLead): number =>
    roundHalfAwayFromZero((fireDate - (start - lead.minutes * MINUTE)) / SECOND),
}

function isPastHope({ startTime }: AwaitingStart, copy: Event | undefined, now: number): boolean {
  if (now - startTime > ReminderAccuracy.awaitingLimit * SECOND) return true
  if (!copy) return false
  return (
    copy.status.phase === 'postponed' ||
    copy.status.phase === 'cancelled' ||
    Math.abs(copy.startTime - startTime) >= ReminderAccuracy.movedThreshold * SECOND
  )
}

/** Nothing where it will never be known. */
function realStart(
  { sport }: AwaitingStart,
  sighting: FootballSighting | undefined,
  copy: Event | undefined,
): number | 'unknown yet' | undefined {
  if (sport === 'football') return sighting ? sighting.startedAt : 'unknown yet'
  if (sport !== 'esports') return undefined
  const hasBegun = copy && (Phase.isInPlay(copy.status.phase) || copy.status.phase === 'finished')
  return (hasBegun ? copy.beganAt : undefined) ?? 'unknown yet'
}
