import { AlertCandidate } from '../happenings/AlertCandidate'
import { DeliveredLog } from '../model/DeliveredLog'
import { Event } from '../model/Event'
import { MatchLength } from '../renderers/MatchLength'
import type { ShieldState } from '../settings/ShieldState'
import { MINUTE } from '../time/iso'
import { ShieldPolicy } from './ShieldPolicy'

interface Known extends Readonly<Record<'baseline' | 'catchUpCopies', Record<string, Event>>> {
  readonly delivered: DeliveredLog
}

/** Whether the later match may have its sides by the result of the earlier one. */
export function decidedBy(earlier: Event, { previousMatchId, sidesDecidedAt = 0 }: Event): boolean {
  return previousMatchId === earlier.id || sidesDecidedAt > earlier.startTime
}

/** Whether a match tells by its sides who has won one of those that wait to be watched. */
export function tellsWinner(match: Event, waiting: readonly Event[]): boolean {
  const sides = new Set([match.home, match.away].flatMap((side) => side?.id ?? []))
  return waiting.some(
    (earlier) =>
      earlier.id !== match.id &&
      earlier.competitionId === match.competitionId &&
      earlier.startTime < match.startTime &&
      Event.isOf(earlier, sides) &&
      decidedBy(earlier, match),
  )
}

/** Hides also those matches that tell who has won what waits to be watched, until the person knows who plays. */
export function hidingLaterRounds(
  shield: ShieldState,
  matches: readonly Event[],
  { baseline, catchUpCopies, delivered }: Known,
  now: number,
): ShieldState {
  const waiting = ShieldPolicy.waiting(shield, baseline, catchUpCopies, now)
  if (waiting.length === 0) return shield
  const telling = matches
    .filter((match) => tellsWinner(match, waiting) && !isAnnounced(match, waiting, delivered))
    .map(({ id }) => id)
  return { ...shield, events: new Set([...shield.events, ...telling]) }
}

/** Whether the start, or a reminder, has told the person who plays. */
function isAnnounced(match: Event, waiting: readonly Event[], delivered: DeliveredLog): boolean {
  const { contains, isQuiet } = DeliveredLog
  const { id, startTime, previousMatchId } = match
  const isShown = (start: string) => contains(delivered, start) && !isQuiet(delivered, start)
  if (AlertCandidate.startIdentifiers(id).some(isShown)) return true
  // A reminder of the day before may have come too early to name both sides.
  const feeder = waiting.find((earlier) => earlier.id === previousMatchId)
  const { sidesDecidedAt = feeder ? MatchLength.end(feeder) : 0 } = match
  const reminder = `rem:${id}:`
  const firedAt = (told: string) => startTime - Number(told.slice(reminder.length)) * MINUTE
  return delivered.order.some((told) => told.startsWith(reminder) && firedAt(told) >= sidesDecidedAt)
}
