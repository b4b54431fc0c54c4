import type { Event } from '../model/Event'
import { type Incident, IncidentType, type Side } from '../model/Incident'
import { SportStyle } from '../model/SportStyle'
import { CricketRenderer } from '../renderers/CricketRenderer'
import { displayName } from '../renderers/commonAnswers'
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

/**
 * "Goal Northgate, Okoro 61'": the last goal or red card of a football match. In cricket the service's sentence on how
 * it stands: "Day 3: Northgate lead by 189 runs".
 */
export function latestLine(event: Event): string | undefined {
  if (event.sport === 'cricket') return CricketRenderer.reportLine(event)
  const latest = event.sport === 'football' ? footballCourse(event).played.findLast(isShown) : undefined
  if (!latest) return undefined
  const { type, side, player, minute, extra } = latest
  const [word, mark = ''] = type === 'red' ? ['Red card'] : ['Goal', marks[type]]
  const who = player ? `, ${isolated(player)}` : ''
  return `${word} ${isolated(displayName(event[side]))}${who} ${RenderText.minuteText(minute, extra)}${mark}`
}

/** American football's plays worth more than an extra point: "TD Q2 4:15". */
function scoringPlayLines({ sport, incidents, segments }: Event, side: Side): string[] {
  if (sport !== 'american-football') return []
  return incidents
    .filter((play) => play.type === 'score' && play.side === side && (play.points ?? 0) >= 2)
    .map((play) => PeriodSportRenderer.playLine(play, sport, segments).replaceAll(' ', unbroken))
}

/** Up to ten stand behind one another, and none may be torn in two. */
const unbroken = '\u00a0'

const marks: { [T in IncidentType]?: string } = { penaltyGoal: ' pen', ownGoal: ' og', red: ' red' }

function isShown({ type }: Incident): boolean {
  return IncidentType.isGoal(type) || type === 'red'
}

function scorerLine({ type, player, minute, extra }: Incident): string {
  const time = RenderText.minuteText(minute, extra)
  if (type === 'red' && !player) return `Red card ${time}`
  return `${isolated(player || 'Goal')} ${time}${marks[type] ?? ''}`
}
