/*
 * Builds a renderer for a sport played in periods out of its style, and keeps the wording helpers
 * for periods, plays and scores beside it. `make` starts from the common answers, lays its own
 * start and delay wording over them, and hands the result to `withStateWords` together with the
 * live, break and final words. Alert texts come from the same helpers, so a match reads alike in a
 * list and in a notification. No state is kept: each text is worked out from the event, play or
 * status passed in.
 */
import { strictLeader } from '../happenings/strictLeader'
import type { Event, EventStatus } from '../model/Event'
import type { Incident } from '../model/Incident'
import type { Segment } from '../model/Segment'
import type { BySport, Sport } from '../model/Sport'
import type { SportStyle } from '../model/SportStyle'
import { alertCopyOf } from './alertCopyOf'
import { commonAnswers, displayName, scoreLine } from './commonAnswers'
import { joined } from './joined'
import { MatchStart } from './MatchStart'
import { Outcome } from './Outcome'
import type { SportRenderer } from './SportRenderer'
import { withStateWords } from './withStateWords'

/** What a score is called by the points it is worth, where the points alone tell. */
const scoreBadges: BySport<Record<number, string>> = {
  basketball: { 1: 'FT', 2: '2PT', 3: '3PT' },
  'american-football': { 1: 'XP', 2: 'SAF', 3: 'FG', 6: 'TD' },
}
/**
 * Used where the table has no entry for the points, such as a score without points, which counts
 * as 0, or one in a sport that has no table.
 */
const unknownPoints = 'PTS'
/**
 * Compared with the served detail as it stands, capitals included.
 */
const twoPointConversion = 'Two-point conversion'

/**
 * Basketball, American football and ice hockey, which differ by their style alone. Baseball, rugby, handball
 * and volleyball start from this renderer and put their own words in place of its live, final and alert words.
 */
export const PeriodSportRenderer = {
  make(style: SportStyle): SportRenderer {
    // One judgement of lateness serves `isDelayed`, `isPlainKickOff` and `statusText`, so the
    // three can't disagree about a match.
    const isDelayed = (event: Event, now: number) => MatchStart.isLate(event, now, style)
    const answers = {
      ...commonAnswers(style),
      isDelayed,
      isPlainKickOff: (event: Event, now: number) => MatchStart.isPlain(event, isDelayed(event, now)),
      incidentSymbol,
      statusText: ((event, now, timeZone, clock) => {
        // Postponed and cancelled are settled before `MatchStart` is asked, since a start time
        // would mislead for a match that isn't going ahead.
        const { phase, detail } = event.status
        if (phase === 'postponed') return 'Postponed'
        if (phase === 'cancelled') return detail ?? 'Cancelled'
        return MatchStart.text(event, isDelayed(event, now), now, timeZone, clock)
      }) satisfies SportRenderer['statusText'],
    }
    return {
      ...withStateWords(answers, {
        live: ({ status }) => PeriodSportRenderer.liveText(status, style),
        break: ({ status }) => PeriodSportRenderer.breakText(status),
        finished: ({ status }) => PeriodSportRenderer.finalText(status),
      }),
      // The kind and the ended period come from the candidate, while score, status and names come
      // from the event that `alertCopyOf` passes in.
      alertCopy: (candidate) =>
        alertCopyOf(candidate, style, (event) => {
          const line = scoreLine(event)
          return {
            fixture: answers.fixtureText(event),
            line,
            periodEnd: `${periodEndWords(candidate.detail, event.status, style.sport)} — ${line}`,
            leadChange: `${style.sport === 'ice-hockey' ? 'Lead' : 'Lead change'} — ${line}`,
            final: `Final — ${line}${Outcome.ending(event)}`,
            body: candidate.kind === 'leadChange' ? leadChangeBody(event, style) : event.competitionName,
          }
        }),
    }
  },

  /** "Q3 7:42", or without the clock where the sport shows none. */
  liveText({ periodLabel, clock }: EventStatus, { showsClock }: SportStyle): string {
    // A sport without a clock puts `false` into the list, which the filter drops along with
    // missing parts. With "Q3" and "7:42" this gives "Q3 7:42", or "Q3" where the style shows no
    // clock.
    return [periodLabel, showsClock && clock].filter(Boolean).join(' ') || 'Live'
  },

  // A served detail wins. "Half" and "Int." already name the pause itself, while "Q1" names the
  // period before it and becomes "End Q1".
  breakText({ periodLabel, detail }: EventStatus): string {
    if (detail) return detail
    if (!periodLabel) return 'Break'
    return periodLabel === 'Half' || periodLabel === 'Int.' ? periodLabel : `End ${periodLabel}`
  },

  // Only overtime and shoot-out are attached to the word, as in "Final/OT". Another detail
  // replaces it altogether.
  finalText({ detail }: EventStatus): string {
    if (!detail) return 'Final'
    return detail === 'OT' || detail === 'SO' ? `Final/${detail}` : detail
  },

  /** A period's label inside a sentence. */
  periodWords(label: string): string {
    if (label === '1H') return '1st half'
    return label === '2H' ? '2nd half' : label
  },

  /** 1 to 4 are quarters, 5 the first overtime. */
  periodLabel(period: number): string {
    // Period 5 is plain "OT" and the number starts with the next one: period 6 gives 6 - 4, so
    // "2OT".
    if (period <= 4) return `Q${period}`
    return period === 5 ? 'OT' : `${period - 4}OT`
  },

  /** The number of the period or half that a play belongs to. */
  playIndex: (play: Incident): number | undefined => play.period ?? play.segment,

  // The label of the matching segment comes first. A label is computed from `period` alone,
  // because `segment` may number a half, and half 2 must not turn into "Q2".
  playLabel(play: Incident, segments: readonly Segment[]): string | undefined {
    const index = PeriodSportRenderer.playIndex(play)
    const served = segments.find((segment) => segment.index === index)?.label
    if (served) return served
    return play.period === undefined ? undefined : PeriodSportRenderer.periodLabel(play.period)
  },

  // The checks on `detail` must precede the table, as two points are ambiguous: in American
  // football the table reads them as a safety, in basketball as a plain basket. An American
  // football turnover that isn't an interception counts as a fumble.
  playBadge({ type, points = 0, detail }: Incident, sport: Sport): string {
    if (type === 'turnover') {
      if (sport !== 'american-football') return 'TO'
      return detail === 'Interception' ? 'INT' : 'FUM'
    }
    // An empty badge makes `playLine` leave the badge out.
    if (type !== 'score') return ''
    if (sport === 'baseball' && points > 0) return points === 1 ? '1 RUN' : `${points} RUNS`
    if (sport === 'basketball' && points === 2 && detail?.toLowerCase().includes('dunk')) return 'DUNK'
    if (sport === 'american-football' && points === 2 && detail === twoPointConversion) return '2PT'
    return scoreBadges[sport]?.[points] ?? unknownPoints
  },

  /** "TD Q2 4:15" */
  playLine(play: Incident, sport: Sport, segments: readonly Segment[] = []): string {
    const badge = PeriodSportRenderer.playBadge(play, sport)
    return [badge, PeriodSportRenderer.playLabel(play, segments), play.clock].filter(Boolean).join(' ')
  },
}

function incidentSymbol(type: Incident['type']): string {
  if (type === 'score') return 'plus.circle'
  return type === 'turnover' ? 'arrow.uturn.left.circle' : 'circle'
}

/**
 * `ended` is the label of the period that is over, and `status` may already describe the pause
 * after it. "Q2" ends a half only in the two sports of four quarters, so elsewhere it reads "End
 * of Q2" unless the status says "Half".
 */
function periodEndWords(ended: string | undefined, status: EventStatus, sport: Sport): string {
  const endsHalf =
    (ended === 'Q2' && (sport === 'basketball' || sport === 'american-football')) ||
    (ended === '1H' && sport === 'basketball')
  if (endsHalf || status.periodLabel === 'Half') return 'Half time'
  return `End of ${ended === undefined ? 'period' : PeriodSportRenderer.periodWords(ended)}`
}

/** "Chelsea ahead · Q2 3:10 · First League" */
function leadChangeBody(event: Event, style: SportStyle): string {
  // The lead may change on the last play of a period, so during a break the state reads "End Q2"
  // instead of a running clock.
  const { status, score, competitionName } = event
  const state =
    status.phase === 'break'
      ? PeriodSportRenderer.breakText(status)
      : PeriodSportRenderer.liveText(status, style)
  const leader = strictLeader(score)
  return joined(' · ', leader && `${displayName(event[leader])} ahead`, state, competitionName)
}
