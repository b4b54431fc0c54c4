import type { EventStatus } from '../../src/core/model/Event'
import type { BySport } from '../../src/core/model/Sport'
import { HOUR, MINUTE, SECOND } from '../../src/core/time/iso'
import { Calendar, type Fixture } from './Calendar'
import { Random } from './Random'

/** What comes between a match and its plan. */
export interface Fate {
  /** Milliseconds from the planned start to the real one. */
  late: number
  /** It isn't played, which is known from a time on. */
  calledOff?: { from: number; status: EventStatus }
  /** Play stands still, so many milliseconds after it began and for so long. */
  stoppage?: { at: number; length: number; status: EventStatus }
  /** Until then only its day is known. */
  timeKnownFrom: number
}

/** How the feed words a match that stands still, where that happens. */
const stoppages: BySport<Omit<EventStatus, 'phase'>> = {
  football: { detail: 'Interrupted' },
  basketball: { detail: 'Interrupted' },
  'american-football': { detail: 'Suspended' },
  'ice-hockey': { detail: 'Interrupted' },
  cricket: { periodLabel: 'Delayed' },
  rugby: { detail: 'Interrupted' },
  handball: { detail: 'Interrupted' },
  volleyball: { detail: 'Interrupted' },
  baseball: { periodLabel: 'Rain delay' },
  tennis: { detail: 'Suspended' },
  'formula-1': { periodLabel: 'Red flag' },
}

export function fateOf(seed: string, fixture: Fixture): Fate {
  const { id, startTime, competition } = fixture
  const random = new Random(seed, 'fate', id)
  const fate: Fate = { late: lateness(random), timeKnownFrom: 0 }
  if (random.chance(0.06)) fate.timeKnownFrom = startTime - 5 * 24 * HOUR
  const roll = random.next()
  const stoppage = stoppages[competition.sport]
  // A knock-out goes on, whatever the weather.
  if (roll < 0.02 && !Calendar.isKnockout(fixture)) {
    const phase = roll < 0.015 ? 'postponed' : 'cancelled'
    fate.calledOff = { from: startTime - random.whole(1, 20) * HOUR, status: { phase } }
  } else if (roll < 0.04 && stoppage) {
    // Early enough that no sport has a break then.
    const at = random.whole(6, 22) * MINUTE
    fate.stoppage = { at, length: random.whole(5, 25) * MINUTE, status: { phase: 'break', ...stoppage } }
  }
  return fate
}

function lateness(random: Random): number {
  const roll = random.next()
  if (roll < 0.85) return random.whole(0, 150) * SECOND
  return roll < 0.95 ? random.whole(3, 8) * MINUTE : random.whole(12, 35) * MINUTE
}
