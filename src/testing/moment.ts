/*
 * Makes a complete football moment from its kind alone, so that a test spells out only what
 * matters to it.
 */
import type { MomentKind } from '../core/moments/MomentKind'
import { SportsMoment } from '../core/moments/SportsMoment'
import { kickOff } from './match'

/** A valid moment, of the football match that `match` makes unless told otherwise. */
export function moment(kind: MomentKind, overrides: Partial<SportsMoment> = {}): SportsMoment {
  // Read early because the id contains it: with eventId "fb:m:2" the id starts with "fb:m:2:".
  const { eventId = 'fb:m:1' } = overrides
  // An overridden context or key replaces the whole object; nothing is merged into it.
  return SportsMoment.make({
    id: `${eventId}:${kind}`,
    eventId,
    key: { sport: 'football', kind },
    evidence: 'explicitIncident',
    observedAt: kickOff,
    context: {
      homeName: 'Northgate',
      awayName: 'Southport',
      homeCode: 'NOR',
      awayCode: 'SOU',
      competitionLine: 'First League',
      score: { home: 0, away: 0 },
    },
    ...overrides,
  })
}
