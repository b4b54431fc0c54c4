/*
 * Gives a football match the words of a scoreboard. `make` lays its own answers over the shared
 * ones, and most texts come from `event.status` by phase, each with a fixed word for when the
 * service sends nothing. The page status and the menu bar read the same fields in a different
 * order of preference, so the two can differ for one match.
 */
import type { Event } from '../model/Event'
import type { IncidentType } from '../model/Incident'
import { SportStyle } from '../model/SportStyle'
import { copyWithoutMatch } from './alertCopyOf'
import { commonAnswers } from './commonAnswers'
import { footballAlertCopy } from './footballAlertCopy'
import { joined } from './joined'
import { MatchStart } from './MatchStart'
import type { SportRenderer } from './SportRenderer'
import { summaryLine } from './withStateWords'

/**
 * The record covers the whole `IncidentType`, so a new type doesn't compile until it has a symbol
 * here, even one that belongs to another sport.
 */
const incidentSymbols: Record<IncidentType, string> = {
  goal: 'soccerball',
  ownGoal: 'soccerball',
  penaltyGoal: 'soccerball',
  missedPenalty: 'xmark.circle',
  yellow: 'rectangle.portrait.fill',
  red: 'rectangle.portrait.fill',
  sub: 'arrow.left.arrow.right',
  var: 'tv',
  score: 'plus.circle',
  turnover: 'arrow.uturn.left.circle',
  wicket: 'circle',
}

/** The short words of a scoreboard, with the match clock as the service sends it. */
export const FootballRenderer = {
  make(): SportRenderer {
    const style = SportStyle.of('football')
    const answers = commonAnswers(style)
    const isDelayed = (event: Event, now: number) => MatchStart.isLate(event, now, style)
    const menuBarText = (event: Event) => joined(' ', answers.menuBarCompactText(event), trayState(event))

    return {
      ...answers,
      isDelayed,
      // Any detail rules out a plain kick-off, because `statusText` then shows that detail in
      // place of the time.
      isPlainKickOff: (event, now) =>
        event.status.phase === 'scheduled' && event.status.detail === undefined && !isDelayed(event, now),
      incidentSymbol: (type) => incidentSymbols[type],
      statusText(event, now, timeZone, clockStyle) {
        const { phase, clock, periodLabel, detail } = event.status
        switch (phase) {
          case 'scheduled':
            return detail ?? MatchStart.text(event, isDelayed(event, now), now, timeZone, clockStyle)
          case 'live':
            return clock ?? periodLabel ?? 'Live'
          case 'break':
            // "HT" is kept even if a detail is there; any other label gives way to the detail.
            return periodLabel === 'HT' ? periodLabel : (detail ?? periodLabel ?? 'Break')
          case 'finished':
            return detail === 'Penalties' ? 'FT (pens)' : (detail ?? 'FT')
          case 'postponed':
            return 'Postponed'
          case 'cancelled':
            return detail ?? 'Cancelled'
        }
      },
      menuBarText,
      // `menuBarText` comes after the spread so that it replaces the shared one.
      awaySummaryLine: (event) => summaryLine(event, { ...answers, menuBarText }),
      alertCopy: (candidate) =>
        candidate.event ? footballAlertCopy(candidate, candidate.event) : copyWithoutMatch,
    }
  },
}

/**
 * In a break the label goes before the detail here, and a finished match reads "FT" even after
 * penalties. Phases without a state give undefined.
 */
function trayState({ status }: Event): string | undefined {
  const { phase, clock, periodLabel, detail } = status
  if (phase === 'live') return clock ?? periodLabel
  if (phase === 'break') return periodLabel ?? detail
  return phase === 'finished' ? 'FT' : undefined
}
