import { parseInt10 } from '../../base/numbers'
import { trimWhitespace } from '../../happenings/momentValues'
import type { Event, EventStatus } from '../../model/Event'
import type { MomentKind } from '../MomentKind'
import type { SportsMoment } from '../SportsMoment'
import { goalKinds } from './footballIncidents'

/** In minutes of the match. */
const tolerance = 5
/** No match runs this long: a larger number is wrong data. */
const maxMinute = 300

/** These follow the match as it is now, whatever minute they are filed under. */
const neverLate: ReadonlySet<MomentKind> = new Set(['goal_disallowed', 'shootout_scored', 'shootout_missed'])

/** Football incidents can arrive long after they happened. A late one is recorded and plays no scene. */
export const LateIncident = {
  isLate({ key, isDetailUpdate, incidentId }: SportsMoment, event: Event): boolean {
    if (event.sport !== 'football' || neverLate.has(key.kind)) return false
    // A new goal moves the score now; only what is learned of it later can be late.
    if (goalKinds.has(key.kind) && !isDetailUpdate) return false
    const incident = event.incidents.find(({ id }) => id === incidentId)
    if (!incident) return false
    const { minute, extra = 0 } = incident
    const now = LateIncident.matchMinute(event.status)
    return now !== undefined && isMinute(minute) && isMinute(extra) && now - (minute + extra) > tolerance
  },

  matchMinute({ phase, periodLabel, detail, clock }: EventStatus): number | undefined {
    if (phase === 'live') return periodLabel === 'PEN' ? undefined : LateIncident.clockMinute(clock)
    if (phase === 'finished') return detail === 'AET' || detail === 'Penalties' ? 120 : 90
    if (phase !== 'break') return undefined
    if (periodLabel === 'HT') return 45
    return detail === 'Break before extra time' ? 90 : undefined
  },

  /** "67'" is 67, "45+2'" 47. */
  clockMinute(clock: string | undefined): number | undefined {
    const pieces = clock?.replaceAll("'", '').split('+').map(trimWhitespace).map(parseInt10)
    if (!pieces || pieces.length > 2) return undefined
    let sum = 0
    for (const piece of pieces) {
      if (piece === undefined || !isMinute(piece)) return undefined
      sum += piece
    }
    return sum
  },
}

function isMinute(value: number): boolean {
  return value >= 0 && value <= maxMinute
}
