/*
 * Words the states of a rugby match and builds the renderer for a sport of two halves.
 * `halvesRenderer` takes the period renderer of the sport as its base, then replaces the live,
 * break and final words and the alert texts with those of the `words` it is given. Names, fixtures
 * and start times stay as the base answers them.
 */
import type { EventStatus } from '../model/Event'
import type { Sport } from '../model/Sport'
import { SportStyle } from '../model/SportStyle'
import { alertCopyOf } from './alertCopyOf'
import { scoreLine } from './commonAnswers'
import { Outcome } from './Outcome'
import { PeriodSportRenderer } from './PeriodSportRenderer'
import type { SportRenderer } from './SportRenderer'
import { withStateWords } from './withStateWords'

/** Two halves without a clock, then "Full time". */
export const RugbyRenderer = {
  // `RugbyRenderer` passes itself as the words, which works because the arrow runs only when
  // called, after the object exists.
  make: (): SportRenderer => halvesRenderer('rugby', RugbyRenderer),

  // An empty label falls through like a missing one.
  liveText: ({ periodLabel, detail }: EventStatus): string => periodLabel || detail || 'Live',

  // The order is the reverse of `liveText`: in a break the detail tells more than the period.
  breakText: ({ periodLabel, detail }: EventStatus): string => detail || periodLabel || 'Break',

  finalText({ detail }: EventStatus): string {
    if (!detail) return 'Full time'
    return detail === 'AET' ? 'Full time (AET)' : detail
  },

  /** A first half may end into a break or straight into the second half. */
  periodEndWords(ended: string | undefined, { periodLabel }: EventStatus): string {
    // A missing label counts as half time too. Otherwise "2nd half" gives "End of 2nd half".
    if (!ended || ended === '1st half' || periodLabel === 'Half time') return 'Half time'
    return `End of ${ended === 'ET' ? 'extra time' : ended}`
  },

  /** The state as the score bar has room for it: "1H", "HT", "FT". */
  islandTail({ phase, periodLabel, detail }: EventStatus): string {
    switch (phase) {
      case 'live':
        if (periodLabel === '1st half') return '1H'
        return periodLabel === '2nd half' ? '2H' : periodLabel || 'Live'
      case 'break':
        // A served detail is passed on as it is, without shortening.
        return detail || (periodLabel === 'Half time' ? 'HT' : periodLabel || 'Break')
      case 'finished':
        // Details other than "AET" are left out here, though `finalText` shows them.
        return detail === 'AET' ? 'AET' : 'FT'
      default:
        // Scheduled, postponed and cancelled matches add nothing to the score.
        return ''
    }
  },
}

/** What a sport of two halves calls its moments. */
interface HalvesWords {
  liveText(status: EventStatus): string
  breakText(status: EventStatus): string
  finalText(status: EventStatus): string
  periodEndWords(ended: string | undefined, status: EventStatus): string
}

export function halvesRenderer(sport: Sport, words: HalvesWords): SportRenderer {
  const style = SportStyle.of(sport)
  const base = PeriodSportRenderer.make(style)
  return {
    ...withStateWords(base, {
      live: ({ status }) => words.liveText(status),
      break: ({ status }) => words.breakText(status),
      finished: ({ status }) => words.finalText(status),
    }),
    // Stands after the spread so that these texts win over the base's, which would say "Final" for
    // "Full time". No words for a change of lead are given.
    alertCopy: (candidate) =>
      alertCopyOf(candidate, style, (event) => {
        const line = scoreLine(event)
        return {
          fixture: base.fixtureText(event),
          line,
          periodEnd: `${words.periodEndWords(candidate.detail, event.status)} — ${line}`,
          final: `Full time — ${line}${Outcome.ending(event)}`,
          body: event.competitionName,
        }
      }),
  }
}
