/*
 * Builds the volleyball renderer by laying its own alertCopy and awaySummaryLine over a
 * period-sport base. The base gets its state words from liveText, breakText and finalText, and
 * both overrides fall back on it, for the fixture or for a summary without sets. The match score
 * comes from scoreLine, while points and set scores are read from the segments through
 * TennisScore.
 */
import type { Event, EventStatus } from '../model/Event'
import { SportStyle } from '../model/SportStyle'
import { alertCopyOf, bracketed } from './alertCopyOf'
import { scoreLine } from './commonAnswers'
import { Outcome } from './Outcome'
import { PeriodSportRenderer } from './PeriodSportRenderer'
import type { SportRenderer } from './SportRenderer'
import { TennisScore } from './TennisScore'
import { withStateWords } from './withStateWords'

/** A period sport whose periods are sets, with the points of the set in play in place of a clock. */
export const VolleyballRenderer = {
  make(): SportRenderer {
    const style = SportStyle.of('volleyball')
    const base = withStateWords(PeriodSportRenderer.make(style), {
      live: (event) => VolleyballRenderer.liveText(event),
      break: ({ status }) => VolleyballRenderer.breakText(status),
      finished: ({ status }) => VolleyballRenderer.finalText(status),
    })
    return {
      ...base,
      // The period end is worded from candidate.detail, the set that ended, since the event's own
      // label may have moved on to the next set.
      alertCopy: (candidate) =>
        alertCopyOf(candidate, style, (event) => {
          const line = scoreLine(event)
          return {
            fixture: base.fixtureText(event),
            line,
            periodEnd: `${VolleyballRenderer.periodEndWords(candidate.detail)} — ${line}`,
            final: `Final — ${line}${Outcome.ending(event)}`,
            body: event.competitionName,
          }
        }),
      awaySummaryLine(event) {
        // Empty while the match is unfinished, and also when no set has both numbers; either way
        // the base words the summary.
        const sets = event.status.phase === 'finished' ? VolleyballRenderer.setLine(event) : ''
        if (sets === '') return base.awaySummaryLine(event)
        return `${scoreLine(event)}${bracketed(Outcome.remark(event))} · ${sets}`
      },
    }
  },

  /** "Set 3 7–6" */
  liveText(event: Event): string {
    const { periodLabel, detail } = event.status
    const parts = [periodLabel || detail, VolleyballRenderer.currentPoints(event)]
    return parts.filter(Boolean).join(' ') || 'Live'
  },

  currentPoints: (event: Event): string | undefined => TennisScore.currentGames(event),

  breakText: ({ periodLabel, detail }: EventStatus): string => detail || periodLabel || 'Break',

  finalText: ({ detail }: EventStatus): string => detail || 'Final',

  /** The state as the score bar has room for it: "S3", "FT". */
  islandTail(status: EventStatus): string {
    switch (status.phase) {
      case 'live':
        // The pattern takes exactly one digit: "Set 3" becomes "S3", while "Set 12" or another
        // label stays whole.
        return (status.periodLabel || 'Live').replace(/^Set (\p{N})$/u, 'S$1')
      case 'break':
        return VolleyballRenderer.breakText(status)
      case 'finished':
        return 'FT'
      default:
        return ''
    }
  },

  /** "End of set 2" */
  periodEndWords(label?: string): string {
    // Lowers the first character and keeps the rest, so "Set 2" gives "End of set 2"; a missing or
    // empty label gives "End of set".
    const [first = '', ...rest] = label || 'set'
    return `End of ${first.toLowerCase()}${rest.join('')}`
  },

  setLine: (event: Event): string => TennisScore.setLine(event, false),
}
