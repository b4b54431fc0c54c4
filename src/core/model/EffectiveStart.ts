import { MINUTE, SECOND } from '../time/iso'
import type { Event } from './Event'

/** Seconds. An estimate wanders; what was planned from it moves only when it has moved further than this. */
const hysteresis = 300

/** The start that everything is planned from. */
export const EffectiveStart = {
  /** In milliseconds: of a match that moves this far, the person is reminded and woken again. */
  farMove: 30 * MINUTE,

  /** The service's estimate while the match is still to come, else the scheduled start. */
  of: ({ status, estimate, startTime }: Pick<Event, 'status' | 'estimate' | 'startTime'>): number =>
    status.phase === 'scheduled' && estimate ? estimate.startTime : startTime,

  shouldMove: (pending: number, next: number): boolean => Math.abs(next - pending) > hysteresis * SECOND,
}
