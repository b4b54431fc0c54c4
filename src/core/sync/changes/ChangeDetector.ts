import { DeliveredLog } from '../../model/DeliveredLog'
import { type Event, Phase } from '../../model/Event'
import { ChangeWatchEntry, missesASide, namesBothSides } from '../../snapshot/ChangeWatchEntry'
import { ScheduleChange } from '../../snapshot/ScheduleChange'
import { SECOND } from '../../time/iso'
import { Cadence } from '../Cadence'

/** The watched matches, by match id. */
export type ChangeWatch = Record<string, ChangeWatchEntry>

interface Step {
  next: ChangeWatchEntry
  change?: ScheduleChange
}

/** A smaller shift, in seconds, is no move. */
const minimumMove = 60
/** A move to a start this near, in seconds, can't wait for a second read. */
const immediateWindow = 1800
const requiredPolls = 2

/** Compares each fresh copy of a match with what the person was last told of its schedule. */
export const ChangeDetector = {
  /** The watch after one read, and what to announce. The given watch is not changed. */
  observe(
    copies: readonly Event[],
    watch: Readonly<ChangeWatch>,
    wanted: ReadonlySet<string>,
    delivered: DeliveredLog,
    now: number,
  ): { watch: ChangeWatch; changes: ScheduleChange[] } {
    const after: ChangeWatch = { ...watch }
    const changes: ScheduleChange[] = []
    for (const copy of copies) {
      const { phase } = copy.status
      if (!wanted.has(copy.id) || !Phase.isPreMatch(phase)) {
        delete after[copy.id]
        continue
      }
      const known = Object.hasOwn(after, copy.id) ? after[copy.id] : undefined
      const step: Step = known ? ChangeDetector.step(known, copy, now) : { next: ChangeWatchEntry.make(copy) }
      after[copy.id] = { ...step.next, undecided: missesASide(copy) }
      const isDecided = known
        ? known.undecided && phase === 'scheduled' && namesBothSides(copy)
        : ChangeDetector.isFreshlyDecided(copy, now)
      if (step.change) changes.push(step.change)
      if (isDecided) changes.push({ kind: 'sidesDecided', eventId: copy.id, start: copy.startTime })
    }
    return {
      watch: after,
      changes: changes.filter(
        (change) => !DeliveredLog.contains(delivered, ScheduleChange.identifier(change)),
      ),
    }
  },

  missesASide,

  /** Whether the opponent was decided so lately that even a match seen for the first time tells of it. */
  isFreshlyDecided: (match: Event, now: number): boolean =>
    match.status.phase === 'scheduled' &&
    namesBothSides(match) &&
    match.sidesDecidedAt !== undefined &&
    now - match.sidesDecidedAt <= Cadence.referenceRefresh * SECOND,

  step(entry: ChangeWatchEntry, copy: Event, now: number): Step {
    const fresh = ChangeWatchEntry.make(copy)
    const eventId = copy.id
    const { phase } = fresh
    switch (entry.phase) {
      case 'scheduled':
        if (phase === 'scheduled') {
          // A start that is not confirmed on either side says nothing about a move.
          return entry.confirmed && fresh.confirmed
            ? ChangeDetector.move(entry, copy.startTime, eventId, now)
            : { next: fresh }
        }
        return phase === 'postponed'
          ? { next: unheld({ ...entry, phase }), change: { kind: phase, eventId, from: entry.start } }
          : { next: unheld({ ...entry, phase }), change: { kind: 'cancelled', eventId } }
      case 'postponed':
      case 'cancelled':
        if (phase === entry.phase || (phase === 'scheduled' && !fresh.confirmed)) return { next: entry }
        if (phase === 'scheduled') {
          return { next: fresh, change: { kind: 'restored', eventId, to: copy.startTime } }
        }
        return phase === 'cancelled'
          ? { next: unheld({ ...entry, phase }), change: { kind: 'cancelled', eventId } }
          : { next: { ...entry, phase } }
      default:
        return { next: fresh }
    }
  },

  /** Of a scheduled match with a confirmed start: whether it has moved, and whether that is sure. */
  move(entry: ChangeWatchEntry, start: number, eventId: string, now: number): Step {
    if (isSameStart(start, entry.start)) return { next: unheld(entry) }
    const isHeld = entry.heldStart !== undefined && isSameStart(entry.heldStart, start)
    const polls = isHeld ? entry.heldPolls + 1 : 1
    if (start - now <= immediateWindow * SECOND || polls >= requiredPolls) {
      const change: ScheduleChange = { kind: 'moved', eventId, from: entry.start, to: start }
      return { next: unheld({ ...entry, start }), change }
    }
    return { next: { ...entry, heldStart: isHeld ? entry.heldStart : start, heldPolls: polls } }
  },
}

function isSameStart(a: number, b: number): boolean {
  return Math.abs(a - b) < minimumMove * SECOND
}

function unheld({ heldStart: _, ...entry }: ChangeWatchEntry): ChangeWatchEntry {
  return { ...entry, heldPolls: 0 }
}
