/*
 * Lays out a match's timeline as rows ready to draw. The list is built oldest first, with the
 * played incidents, the half-time line between them and the shoot-out kicks at the end, and is
 * reversed once when complete. Each row passes through `rowOf`, which takes chip and texts from
 * `words` and the picture from `TimelineIcon`.
 */
import { withoutUndefined } from '../../base/values'
import { footballCourse } from '../../content/footballCourse'
import type { Event } from '../../model/Event'
import type { Incident } from '../../model/Incident'
import { RenderText } from '../../text/RenderText'
import { TimelineIcon } from './TimelineIcon'
import type { TimelineItem, TimelineRow } from './TimelineItem'

/** Every incident, the newest first, with the half-time score between the halves. */
export function footballItems(match: Event): TimelineItem[] {
  const { played, kicks } = footballCourse(match)
  const items = played.map((incident): TimelineItem => ({ kind: 'row', row: rowOf(incident, match) }))
  // A first half still running gives no line, and a match still marked scheduled needs at least
  // one incident besides.
  const firstHalf = match.segments.find(({ label, status }) => label === '1H' && status === 'finished')
  if (firstHalf && (items.length > 0 || match.status.phase !== 'scheduled')) {
    // Added time stays in the first half: 45+2 has minute 45 and is not past it, while 71 is. With
    // no later incident the index is -1 and the line goes last.
    const second = played.findIndex(({ minute }) => minute > 45)
    const text = `HT ${RenderText.score(firstHalf)}`
    items.splice(second < 0 ? items.length : second, 0, { kind: 'halfTime', text })
  }
  // Added after the half-time line is placed, so kicks can't shift it. The reversal then puts them
  // on top.
  items.push(...kicks.map((kick): TimelineItem => ({ kind: 'row', row: kickRow(kick, match) })))
  return items.reverse()
}

/** A kick of the shoot-out has no minute and is no goal of the match. */
function kickRow(kick: Incident, match: Event): TimelineRow {
  // The overrides must follow the spread: a scored penalty would otherwise keep its "goal" chip.
  return { ...rowOf(kick, match), minuteText: 'PEN', chip: 'plain' }
}

function rowOf(incident: Incident, { sport }: Event): TimelineRow {
  return withoutUndefined({
    id: incident.id,
    side: incident.side,
    minuteText: RenderText.minuteText(incident.minute, incident.extra),
    ...words(incident),
    icon: TimelineIcon.of(incident, sport),
  })
}

type Words = Pick<TimelineRow, 'chip' | 'primary' | 'secondary'>

function words({ type, ...texts }: Incident): Words {
  // The service may leave a text empty.
  const player = texts.player?.trim() || undefined
  const assist = texts.assist?.trim() || undefined
  const detail = texts.detail?.trim() || undefined
  // `??` passes over undefined but not "", which is why blank texts were turned into undefined
  // above. A goal whose player is "  " reads "?".
  const name = player ?? '?'
  switch (type) {
    case 'goal':
      return { chip: 'goal', primary: name, secondary: assist }
    case 'ownGoal':
      return { chip: 'goal', primary: name, secondary: 'Own goal' }
    case 'penaltyGoal':
      return { chip: 'goal', primary: name, secondary: 'Penalty' }
    case 'missedPenalty':
      return { chip: 'plain', primary: name, secondary: 'Penalty missed' }
    case 'yellow':
      return { chip: 'plain', primary: name, secondary: 'Yellow card' }
    case 'red':
      return { chip: 'red', primary: name, secondary: 'Red card' }
    case 'sub':
      return { chip: 'plain', primary: name, secondary: assist === undefined ? undefined : `for ${assist}` }
    case 'var':
      return { chip: 'plain', primary: detail ?? 'VAR', secondary: player }
    case 'wicket':
      return { chip: 'plain', primary: detail ?? 'Wicket' }
    // Scores and turnovers, among others, end here and show the service's own detail if there is
    // one.
    default:
      return { chip: 'plain', primary: detail ?? 'Play' }
  }
}
