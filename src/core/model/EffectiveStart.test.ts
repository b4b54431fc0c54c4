/*
 * Checks which start planning uses: the estimate, here ten minutes after kick-off, counts only
 * while the match is scheduled; once live, or without an estimate, the scheduled start stands.
 */
import { expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { EffectiveStart } from './EffectiveStart'

it('is the estimate while the match is still to come', () => {
  const later = kickOff + 600_000
  const estimate = { startTime: later, confidence: 'high', basis: 'schedule', at: kickOff } as const
  expect(EffectiveStart.of(match('tennis', 'scheduled', { estimate }))).toBe(later)
  expect(EffectiveStart.of(match('tennis', 'live', { estimate }))).toBe(kickOff)
  expect(EffectiveStart.of(match('tennis', 'scheduled'))).toBe(kickOff)
})
