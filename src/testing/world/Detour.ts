import type { Fixture } from '../../../service/season/Calendar'
import type { Random } from '../../../service/season/Random'
import type { Event } from '../../core/model/Event'
import { DAY, HOUR, MINUTE } from '../../core/time/iso'

/** What a match's schedule says before it settles. */
export interface Detour {
  /** Until then it was planned for another time. */
  moved?: { until: number; from: number }
  /** While it is called off; the last time may be for good. */
  off: readonly { from: number; until: number; phase: 'postponed' | 'cancelled' }[]
}

/** One match in six is moved, or is called off and back on, once or twice. */
export function detourOf({ startTime }: Fixture, random: Random): Detour | undefined {
  const roll = random.next()
  if (roll < 0.08) {
    const from = startTime + random.pick([-DAY, -2 * HOUR, 2 * HOUR, DAY])
    // Some moves are made known only after the reminder.
    const notice = random.chance(0.5) ? 10 * MINUTE : random.whole(1, 30) * HOUR
    return { moved: { from, until: Math.min(from, startTime) - notice }, off: [] }
  }
  if (roll > 0.16) return undefined
  const phase = random.pick(['postponed', 'cancelled'] as const)
  const isTwice = random.chance(0.5)
  const isForGood = isTwice && random.chance(0.5)
  const off = [{ phase, from: startTime - 40 * HOUR, until: startTime - 30 * HOUR }]
  if (isTwice) {
    const until = isForGood ? Number.POSITIVE_INFINITY : startTime - 3 * HOUR
    off.push({ phase, from: startTime - random.whole(12, 20) * HOUR, until })
  }
  return { off }
}

/** The match as its schedule shows it meanwhile. */
export function onDetour(match: Event, { moved, off }: Detour, instant: number): Event {
  const now = off.find(({ from, until }) => from <= instant && instant < until)
  if (now) {
    const { beganAt: _, winnerSide: __, results: ___, estimate: ____, ...planned } = match
    const nothing = { score: {}, segments: [], incidents: [] }
    return { ...planned, ...nothing, status: { phase: now.phase }, timeStatus: now.phase }
  }
  return moved && instant < moved.until ? { ...match, startTime: moved.from } : match
}
