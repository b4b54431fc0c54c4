import { footballCourse } from '../../content/footballCourse'
import { type Event, Phase } from '../../model/Event'
import { type Incident, IncidentType, type Side } from '../../model/Incident'
import { RenderText } from '../../text/RenderText'
import { ClockMinute } from './ClockMinute'

export interface MinuteMarker {
  /** The incident's. */
  id: string
  /** Its place along the strip, from 0 to 1. */
  fraction: number
  side: Side
  kind: 'goal' | 'red'
  /** "90+3'" */
  label: string
}

/** A football match from left to right: its goals, red cards and the minute being played. */
export interface MinuteStripLayout {
  /** 90, or 120 with extra time. */
  totalMinutes: number
  markers: MinuteMarker[]
  nowFraction?: number
}

/** Points: half a marker, so that one at either end lies wholly inside the strip. */
const markerInset = 4
/** Points from either end to the nearest centre of a label, so that none is cut. */
const labelEdge = 14
/** Points between the centres of two labels on one side of the rule. */
const labelGap = 30

export const MinuteStripLayout = {
  make(event: Event): MinuteStripLayout {
    const { status, incidents } = event
    const clock = ClockMinute.parse(status.clock)?.minute
    const latest = Math.max(clock ?? 0, ...incidents.map(({ minute }) => minute))
    const totalMinutes = latest > 90 ? 120 : 90
    const place = ({ minute, extra }: Incident) => MinuteStripLayout.fraction(minute, extra, totalMinutes)
    const markers = footballCourse(event)
      .played.filter(({ type }) => IncidentType.isGoal(type) || type === 'red')
      .map(
        (incident): MinuteMarker => ({
          id: incident.id,
          fraction: place(incident),
          side: incident.side,
          kind: incident.type === 'red' ? 'red' : 'goal',
          label: RenderText.minuteText(incident.minute, incident.extra),
        }),
      )
    const now = minuteOfNow(status, clock)
    return {
      totalMinutes,
      markers,
      ...(now !== undefined && { nowFraction: MinuteStripLayout.fraction(now, 0, totalMinutes) }),
    }
  },

  /** Added time is drawn at the end of its own half: a goal at 45+2 is none of the second. */
  fraction: (minute: number, _extra: number | undefined, total: number): number =>
    Math.min(minute, total) / total,

  halfTimeFraction: ({ totalMinutes }: Pick<MinuteStripLayout, 'totalMinutes'>): number => 45 / totalMinutes,

  /** Everything on the strip goes through this one mapping, so that it lines up. */
  x: (fraction: number, width: number): number => markerInset + (width - 2 * markerInset) * fraction,

  /** Where labels stand, by the marker's id. One that would run into its neighbour is left out. */
  labelPositions({ markers }: Pick<MinuteStripLayout, 'markers'>, width: number): Record<string, number> {
    const last: Partial<Record<Side, number>> = {}
    const positions: [id: string, x: number][] = []
    for (const { id, fraction, side } of markers.toSorted((a, b) => a.fraction - b.fraction)) {
      const x = Math.min(Math.max(MinuteStripLayout.x(fraction, width), labelEdge), width - labelEdge)
      if (x - (last[side] ?? Number.NEGATIVE_INFINITY) < labelGap) continue
      last[side] = x
      positions.push([id, x])
    }
    return Object.fromEntries(positions)
  },
}

/** Whether the match page draws the strip. `showsDetail` is false while the score is hidden. */
export function showsMinuteStrip(showsDetail: boolean, { sport, status, incidents }: Event): boolean {
  return showsDetail && sport === 'football' && (Phase.isInPlay(status.phase) || incidents.length > 0)
}

function minuteOfNow({ phase, periodLabel }: Event['status'], clock: number | undefined): number | undefined {
  if (phase === 'live') return clock
  if (phase !== 'break') return undefined
  if (periodLabel === 'HT') return 45
  return periodLabel === 'ET' ? 90 : undefined
}
