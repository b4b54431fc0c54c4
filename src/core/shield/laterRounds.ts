import { Event } from '../model/Event'
import type { ShieldState } from '../settings/ShieldState'
import { ShieldPolicy } from './ShieldPolicy'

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

/** Hides also those matches that tell who has won what waits to be watched. */
export function hidingLaterRounds(
  shield: ShieldState,
  matches: readonly Event[],
  { baseline, catchUpCopies }: Readonly<Record<'baseline' | 'catchUpCopies', Record<string, Event>>>,
  now: number,
): ShieldState {
  const waiting = ShieldPolicy.waiting(shield, baseline, catchUpCopies, now)
  if (waiting.length === 0) return shield
  const telling = matches.filter((match) => tellsWinner(match, waiting)).map(({ id }) => id)
  return { ...shield, events: new Set([...shield.events, ...telling]) }
}
