import { AlarmPanelModel } from '../alarm/AlarmPanelModel'
import type { AlertCandidate } from '../happenings/AlertCandidate'
import { AlertKind } from '../model/AlertKind'
import { EffectiveStart } from '../model/EffectiveStart'
import type { Event } from '../model/Event'
import { SportStyle } from '../model/SportStyle'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import type { AlertCopy } from '../renderers/SportRenderer'
import type { ArmedAlarm } from '../settings/ArmedAlarm'
import { RenderText } from '../text/RenderText'
import type { ClockStyle } from '../time/ClockStyle'
import { ClipLink } from './ClipLink'
import { type AlertCategory, ComposedAlert } from './ComposedAlert'
import { creditFor } from './pandaScoreCredit'

type Registry = Pick<RendererRegistry, 'renderer'>

/** Windows refuses a text that is much longer. */
const longestSummary = 2000

/** Puts a live alert, or the notification behind an alarm, into words. */
export const AlertComposer = {
  /** `timeSensitive` is the person's switch, `sound` what they chose for the match. */
  compose(
    candidate: AlertCandidate,
    registry: Registry,
    timeSensitive: boolean,
    sound?: string,
  ): ComposedAlert {
    const { id, kind, event, eventId, notificationIdentifier = id, silent } = candidate
    const clipURL = kind === 'final' || kind === 'fullTime' ? ClipLink.first(event?.clips) : undefined
    return ComposedAlert.make({
      identifier: notificationIdentifier,
      ...wordsOf(candidate, registry),
      eventId,
      timeSensitive: timeSensitive && kind !== 'awaySummary' && !silent,
      category: AlertComposer.category(kind, clipURL),
      clipURL,
      subtitle: event && typeName(event, registry),
      sound,
      silent: silent ? true : undefined,
    })
  },

  category(kind: AlertKind, clipURL?: string): AlertCategory {
    if (clipURL !== undefined) return 'MATCH_CLIP'
    return AlertKind.keptWhenScoresHidden.has(kind) ? 'MATCH_START' : 'MATCH'
  },

  /** What the summary after an absence says of a match. A dot stands between two matches alone. */
  awayLine: (match: Event, registry: Registry): string =>
    registry.renderer(match.sport).awaySummaryLine(match).replaceAll(' · ', ', '),

  /** Neither a reminder's nor a bundle's, so that the reminders leave it alone. */
  alarmIdentifier: (eventId: string): string => `alarm:${eventId}`,

  /** Stands in for the alarm's panel should the program not run when it is due. */
  alarm(
    match: Event,
    alarm: Pick<ArmedAlarm, 'leadMinutes'>,
    registry: Registry,
    timeZone: string,
    clock: ClockStyle,
    sound?: string,
  ): ComposedAlert {
    return ComposedAlert.make({
      identifier: AlertComposer.alarmIdentifier(match.id),
      title: `Alarm: ${AlarmPanelModel.title(match, registry.renderer(match.sport))}`,
      body: `${startWords(match, alarm, timeZone, clock)} · ${match.competitionName}${creditFor([match])}`,
      eventId: match.id,
      timeSensitive: true,
      category: 'ALARM',
      subtitle: typeName(match, registry),
      sound,
    })
  },
}

function wordsOf(candidate: AlertCandidate, registry: Registry): AlertCopy {
  const { event, summaryEvents } = candidate
  if (event) {
    const { title, body } = registry.renderer(event.sport).alertCopy(candidate)
    return { title, body: body + creditFor([event]) }
  }
  const lines = summaryEvents.map((match) => AlertComposer.awayLine(match, registry))
  return { title: 'While you were away', body: summaryOf(lines) + creditFor(summaryEvents) }
}

/** As many whole lines as fit, and the number of the others. */
function summaryOf(lines: readonly string[]): string {
  let shown = lines.length
  while (lines.slice(0, shown).join(' · ').length > longestSummary) shown--
  const others = lines.length - shown
  return [...lines.slice(0, shown), ...(others > 0 ? [`and ${others} more`] : [])].join(' · ')
}

function typeName({ sport, title }: Event, registry: Registry): string {
  return registry.renderer(sport).typeName(title)
}

function startWords(
  match: Event,
  { leadMinutes }: Pick<ArmedAlarm, 'leadMinutes'>,
  timeZone: string,
  clock: ClockStyle,
): string {
  const start = EffectiveStart.of(match)
  const time = RenderText.clockTime(start, start, timeZone, clock)
  if (match.estimate && start !== match.startTime) return `About ${time}`
  const verb = SportStyle.startPhraseCapitalized(SportStyle.of(match.sport))
  return leadMinutes <= 0 ? `${verb} now` : `${verb} at ${time}`
}
