import type { Event } from '../model/Event'
import { MomentKind } from './MomentKind'
import type { SportsMoment } from './SportsMoment'

/** What begins a period, each with the last minute before it in football. */
const starts = new Map<MomentKind, number>([
  ['kickoff', 0],
  ['tip_off', 0],
  ['face_off', 0],
  ['first_ball', 0],
  ['throw_off', 0],
  ['match_live', 0],
  ['second_half', 45],
  ['overtime_start', 90],
  ['extra_time_start', 90],
  ['shootout_start', 120],
])

/** The moments of one match in one tick, the start of a period before what has happened in it. */
export function periodStartFirst(
  moments: readonly SportsMoment[],
  previous: Event,
  { sport, incidents }: Event,
): readonly SportsMoment[] {
  const place = moments.findIndex(({ key }) => starts.has(key.kind))
  const start = moments[place]
  if (!start) return moments
  const isOfPeriod = ({ key, incidentId }: SportsMoment) => {
    if (MomentKind.isShootoutKick(key.kind)) return true
    const incident = sport === 'football' && incidents.find(({ id }) => id === incidentId)
    // Only football says when: elsewhere, what comes with the end of a break has happened since.
    return incident ? incident.minute > starts.get(start.key.kind)! : previous.status.phase !== 'live'
  }
  const first = moments.slice(0, place).findIndex(isOfPeriod)
  return first < 0 ? moments : moments.toSpliced(place, 1).toSpliced(first, 0, start)
}
