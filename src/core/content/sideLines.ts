/*
 * Picks the incidents worth a line under one side's name and words them. Period sports go by
 * scoring plays, of which American football alone gets lines; other sports go by the goals and red
 * cards of `footballCourse`.
 */
import type { Event } from '../model/Event'
import { type Incident, IncidentType, type Side } from '../model/Incident'
import { SportStyle } from '../model/SportStyle'
import { PeriodSportRenderer } from '../renderers/PeriodSportRenderer'
import { isolated } from '../text/isolated'
import { RenderText } from '../text/RenderText'
import { footballCourse } from './footballCourse'

/** The lines under a side's name: who scored or was sent off. */
export function sideLines(event: Event, side: Side): string[] {
  return SportStyle.of(event.sport).isPeriodSport
    ? scoringPlayLines(event, side)
    : footballCourse(event)
        .played.filter((incident) => incident.side === side && isShown(incident))
        .map(scorerLine)
}

/** American football's last two plays worth more than an extra point, the newest first: "TD Q2 4:15". */
function scoringPlayLines({ sport, incidents, segments }: Event, side: Side): string[] {
  if (sport !== 'american-football') return []
  // The side is filtered before the cut, so each side gets its own last two. The cut relies on
  // incidents listed oldest first, and `reverse` turns the filtered copy, not the event's list.
  return incidents
    .filter((play) => play.type === 'score' && play.side === side && (play.points ?? 0) >= 2)
    .slice(-2)
    .reverse()
    .map((play) => PeriodSportRenderer.playLine(play, sport, segments))
}

const marks: { [T in IncidentType]?: string } = { penaltyGoal: ' pen', ownGoal: ' og', red: ' red' }

function isShown({ type }: Incident): boolean {
  return IncidentType.isGoal(type) || type === 'red'
}

function scorerLine({ type, player, minute, extra }: Incident): string {
  const time = RenderText.minuteText(minute, extra)
  // Without this a red card with no player would be worded as "Goal".
  if (type === 'red' && !player) return `Red card ${time}`
  return `${isolated(player || 'Goal')} ${time}${marks[type] ?? ''}`
}
