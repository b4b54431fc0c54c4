import { withoutUndefined } from '../../base/values'
import type { Event } from '../../model/Event'
import type { Incident } from '../../model/Incident'
import type { Segment } from '../../model/Segment'
import { BaseballRenderer } from '../../renderers/BaseballRenderer'
import { PeriodSportRenderer } from '../../renderers/PeriodSportRenderer'
import { RenderText } from '../../text/RenderText'
import { TimelineIcon } from './TimelineIcon'
import type { TimelineItem, TimelineRow } from './TimelineItem'

/** The plays as the service sends them, the newest first, with a line where a later period has begun. */
export function playItems(match: Event): TimelineItem[] {
  const periods = match.segments.toSorted((a, b) => a.index - b.index)
  let ended = 0
  const items: TimelineItem[] = []
  for (const play of match.incidents) {
    const period = PeriodSportRenderer.playIndex(play)
    while (period !== undefined && periods[ended] && periods[ended]!.index < period) {
      items.push(periodEnd(periods[ended]!))
      ended += 1
    }
    items.push({ kind: 'row', row: playRow(play, match) })
  }
  return items.reverse()
}

/** Baseball's plays by inning. */
export function inningItems(match: Event): TimelineItem[] {
  return byPeriod(
    match.incidents,
    (play) => playRow(play, match),
    (inning) => ({ kind: 'periodEnd', id: `period-${inning}`, text: BaseballRenderer.inningWord(inning) }),
  )
}

/** Cricket's wickets by innings. Each side counts its own, so both first innings stand together. */
export function wicketItems(match: Event): TimelineItem[] {
  return byPeriod(
    match.incidents.filter(({ type }) => type === 'wicket'),
    (wicket) => wicketRow(wicket, match),
    (innings) => ({
      kind: 'periodEnd',
      id: `innings-${innings}`,
      text: `${BaseballRenderer.ordinal(innings)} innings`,
    }),
  )
}

/** The newest first, with a line above each older period. An incident without one stays with its neighbour. */
function byPeriod(
  incidents: readonly Incident[],
  rowOf: (incident: Incident) => TimelineRow,
  lineOf: (period: number) => TimelineItem,
): TimelineItem[] {
  const items: TimelineItem[] = []
  let current: number | undefined
  for (const incident of incidents.toSorted((a, b) => (a.period ?? 0) - (b.period ?? 0)).reverse()) {
    const period = incident.period ?? current
    if (period !== undefined && current !== undefined && period !== current) items.push(lineOf(period))
    current = period
    items.push({ kind: 'row', row: rowOf(incident) })
  }
  return items
}

/** "End Q2 26–23", with the period's own points. */
function periodEnd({ index, label, home, away }: Segment): TimelineItem {
  const isKnown = home !== undefined && away !== undefined
  const score = isKnown ? ` ${RenderText.score({ home, away })}` : ''
  return { kind: 'periodEnd', id: `period-${index}`, text: `End ${label}${score}` }
}

function playRow(play: Incident, { sport, segments }: Event): TimelineRow {
  const isBaseball = sport === 'baseball'
  const period = isBaseball ? halfInning(play) : PeriodSportRenderer.playLabel(play, segments)
  // Three runs are no field goal.
  const isBig = !isBaseball && (play.points === 3 || play.points === 6)
  return withoutUndefined({
    id: play.id,
    side: play.side,
    minuteText: [period, play.clock].filter(Boolean).join(' '),
    chip: isBig ? 'goal' : 'plain',
    primary: PeriodSportRenderer.playBadge(play, sport),
    secondary: play.detail || undefined,
    icon: TimelineIcon.of(play, sport),
  })
}

/** The away side bats the top of an inning. */
function halfInning({ side, period }: Incident): string | undefined {
  return period === undefined ? undefined : `${side === 'away' ? 'T' : 'B'}${period}`
}

function wicketRow(wicket: Incident, { sport }: Event): TimelineRow {
  return withoutUndefined({
    id: wicket.id,
    side: wicket.side,
    minuteText: wicket.clock ?? '',
    chip: 'plain',
    primary: wicket.player || 'Wicket',
    secondary: [wicket.detail, wicket.assist].filter(Boolean).join(' · ') || undefined,
    icon: TimelineIcon.of(wicket, sport),
  })
}
