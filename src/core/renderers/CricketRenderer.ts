/*
 * Words a cricket match for lists, the menu bar, alerts and the match page. `make` starts from the
 * shared answers and replaces those that cricket words differently, taking innings from
 * `CricketScore` and the rest from `event.status`. The service's sentence in `status.detail` goes
 * through `resultReport`, which drops its full stop and turns an empty text into undefined, so
 * that callers can put their own word in its place. No state is kept between calls.
 */
import type { AlertKind } from '../model/AlertKind'
import { type Event, type EventStatus, Phase } from '../model/Event'
import type { Side } from '../model/Incident'
import { SportStyle } from '../model/SportStyle'
import { RenderText } from '../text/RenderText'
import { alertCopyOf, bracketed } from './alertCopyOf'
import { CricketScore } from './CricketScore'
import { commonAnswers, displayName, hasBegun } from './commonAnswers'
import { joined } from './joined'
import { MatchStart } from './MatchStart'
import type { SportRenderer } from './SportRenderer'

/** The service's sentence that goes with a notification. */
const reports: { [K in AlertKind]?: (event: Event) => string | undefined } = {
  // An alert kind without an entry here has no report, and its body is then made from the
  // competition alone.
  periodEnd: (event) => CricketRenderer.reportLine(event),
  final: ({ status }) => CricketRenderer.resultReport(status),
}

/** Innings, reports and results as the service words them: nothing here works out overs, targets or days. */
export const CricketRenderer = {
  make(): SportRenderer {
    const style = SportStyle.of('cricket')
    const answers = commonAnswers(style)
    // The two tests never hold together: one needs the detail "Delayed", the other no detail at
    // all. A scheduled match with some other detail is therefore not delayed, however late it is.
    const isDelayed = (event: Event, now: number) =>
      MatchStart.isServedAsDelayed(event) || MatchStart.isLate(event, now, style)

    /** Each side with its latest innings, the one that bats with the overs. */
    const core = (event: Event, overs?: string) => {
      // Without overs no batting side is looked up, so neither side can equal `batting` below and
      // no brackets appear. The same happens when the batting side can't be told from the innings.
      const batting = overs ? CricketScore.battingSide(event) : undefined
      const part = (side: Side) => {
        const innings = CricketScore.latest(event, side)
        const more = side === batting ? bracketed(overs) : ''
        return answers.shortName(event[side]) + (innings === undefined ? '' : ` ${innings}${more}`)
      }
      return `${part('home')} v ${part('away')}`
    }

    return {
      ...answers,
      isDelayed,
      isPlainKickOff: (event, now) => MatchStart.isPlain(event, isDelayed(event, now)),
      incidentSymbol: (type) => (type === 'wicket' ? 'xmark.circle' : 'circle'),
      rowScoreText(event) {
        // A side that has not batted gives undefined and is filtered out, so a first innings of
        // "171/3" stands alone without a dash. With no innings on either side the join is empty
        // and the row falls back to "vs".
        const innings = [CricketScore.latest(event, 'home'), CricketScore.latest(event, 'away')]
        return (hasBegun(event) && innings.filter(Boolean).join(RenderText.dash)) || 'vs'
      },
      statusText(event, now, timeZone, clock) {
        switch (event.status.phase) {
          case 'scheduled':
            return MatchStart.text(event, isDelayed(event, now), now, timeZone, clock)
          case 'live':
            return CricketRenderer.liveText(event)
          case 'break':
            return CricketRenderer.breakText(event.status)
          case 'finished':
            return CricketRenderer.resultText(event.status)
          case 'postponed':
            return 'Postponed'
          case 'cancelled':
            return event.status.detail || 'Cancelled'
        }
      },
      menuBarText(event) {
        switch (event.status.phase) {
          case 'live':
            // Only a live match hands over its clock; in a break or after the end the innings
            // stand without overs.
            return core(event, event.status.clock)
          case 'break':
            return `${core(event)} · ${CricketRenderer.breakText(event.status)}`
          case 'finished':
            return `${core(event)} · Result`
          default:
            return answers.menuBarNamesText(event)
        }
      },
      menuBarCompactText: (event) => (hasBegun(event) ? core(event) : answers.menuBarNamesText(event)),
      alertCopy: (candidate) =>
        alertCopyOf(candidate, style, (event) => {
          const { status, competitionName } = event
          const line = CricketScore.line(event, displayName)
          // Only the part of the detail before the first "|" names the pause. If that part is
          // empty or missing, the words for the break in the match's own status are used.
          const pause = candidate.detail?.split('|')[0] || CricketRenderer.breakText(status)
          return {
            fixture: answers.fixtureText(event),
            line,
            periodEnd: `${pause} — ${line}`,
            final: `Result — ${line}`,
            body: CricketRenderer.withCompetition(reports[candidate.kind]?.(event), competitionName),
          }
        }),
      awaySummaryLine(event) {
        const isOver = event.status.phase === 'finished'
        // The brackets at the end become a comma clause, so that the outer ones don't hold a
        // second pair: the example ends up as "Match tied, Southport won the Super Over". Brackets
        // earlier in the sentence stay.
        const report = isOver ? CricketRenderer.resultReport(event.status) : undefined
        // "Match tied (Southport won the Super Over)" has brackets of its own.
        return CricketScore.line(event, displayName) + bracketed(report?.replace(/ \((.+)\)$/, ', $1'))
      },
    }
  },

  /** "2nd inns · 26.2 ov" */
  liveText: ({ status }: Event): string =>
    [status.periodLabel, status.clock].filter(Boolean).join(' · ') || 'Live',

  breakText: ({ periodLabel }: EventStatus): string => periodLabel || 'Break',

  // `??` is enough here, since `resultReport` never returns an empty text.
  resultText: (status: EventStatus): string => CricketRenderer.resultReport(status) ?? 'Finished',

  /** The service's sentence on a finished match. */
  resultReport: ({ detail }: EventStatus): string | undefined =>
    CricketScore.present(CricketRenderer.withoutStop(detail ?? '')),

  /** The service's sentence on a match in play. */
  reportLine: ({ status }: Event): string | undefined =>
    Phase.isInPlay(status.phase) ? CricketRenderer.resultReport(status) : undefined,

  /** The sentence under the names on the match page. */
  heroLine: (event: Event): string | undefined =>
    hasBegun(event) ? CricketRenderer.resultReport(event.status) : undefined,

  // Takes off one stop at most, as the sentence is put before a separator or inside brackets.
  withoutStop: (text: string): string => (text.endsWith('.') ? text.slice(0, -1) : text),

  withCompetition: (report: string | undefined, competition: string): string =>
    joined(' · ', report, competition),
}
