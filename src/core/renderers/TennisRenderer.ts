/*
 * Renders tennis, where the score is counted in sets and games and players go by surname or code.
 * `make` spreads the common answers and overrides what differs. The tray texts build on each
 * other: the full one is the compact one plus a state, and the compact one falls back to the names
 * while there are no sets to show. `setsWon` decides that for list rows as well, and `resultLine`
 * serves both the final alert and the away summary.
 */
import { statedWinner } from '../happenings/momentValues'
import type { Event, EventStatus, Score } from '../model/Event'
import { SportStyle } from '../model/SportStyle'
import { RenderText } from '../text/RenderText'
import { alertCopyOf, bracketed } from './alertCopyOf'
import { commonAnswers, displayName, hasBegun } from './commonAnswers'
import { joined } from './joined'
import { MatchStart } from './MatchStart'
import { Outcome } from './Outcome'
import { RoundLabel } from './RoundLabel'
import type { SportRenderer } from './SportRenderer'
import { TennisScore } from './TennisScore'

/** Two players, sets and games. Only the service's own word makes a match delayed: play follows play. */
export const TennisRenderer = {
  make(): SportRenderer {
    const style = SportStyle.of('tennis')
    const answers = commonAnswers(style, (player) =>
      player ? TennisScore.surname(player) : RenderText.undecided,
    )
    const menuBarNamesText = ({ home, away }: Event) =>
      `${TennisScore.code(home)} v ${TennisScore.code(away)}`
    const menuBarCompactText = (event: Event) => {
      const sets = setsWon(event)
      // Undefined before the match has begun, after a walkover without sets, or when neither side
      // has a figure.
      if (sets === undefined) return menuBarNamesText(event)
      return `${TennisScore.code(event.home)} ${sets} ${TennisScore.code(event.away)}`
    }
    const menuBarText = (event: Event) => joined(' · ', menuBarCompactText(event), trayState(event))

    return {
      ...answers,
      isDelayed: MatchStart.isServedAsDelayed,
      // Mirrors the scheduled case of `statusText`, where a detail takes the place of the time.
      isPlainKickOff: ({ status }) => status.phase === 'scheduled' && !status.detail,
      incidentSymbol: () => 'circle',
      // The walkover is asked first because `setsWon` is undefined for it too, and the row would
      // read "vs" as if the match were still to come.
      rowScoreText: (event) =>
        TennisRenderer.isWalkoverWithoutSets(event) ? 'W/O' : (setsWon(event) ?? 'vs'),
      statusText(event, now, timeZone, clock) {
        const { phase, detail } = event.status
        switch (phase) {
          case 'scheduled':
            return detail || RenderText.clockTime(event.startTime, now, timeZone, clock)
          case 'live':
            return TennisRenderer.liveText(event)
          case 'break':
            return TennisRenderer.breakText(event.status)
          case 'finished':
            return TennisRenderer.finalText(event.status)
          case 'postponed':
            return 'Postponed'
          case 'cancelled':
            return detail || 'Cancelled'
        }
      },
      menuBarText,
      menuBarCompactText,
      menuBarNamesText,
      // The fixture doubles as the line, so no running score is given there. The way the match
      // finished, if there is a word for it, follows the result in lower case.
      alertCopy: (candidate) =>
        alertCopyOf(candidate, style, (event) => {
          const fixture = answers.fixtureText(event)
          const finish = TennisScore.finishWord(event.status)
          return {
            fixture,
            line: fixture,
            final: `Match — ${resultLine(event)}${bracketed(finish?.toLowerCase())}`,
            body: TennisRenderer.alertBody(event),
          }
        }),
      // A finished match without a known winner keeps its tray text, since a result line would
      // have nobody to put first.
      awaySummaryLine: (event) =>
        event.status.phase === 'finished' && TennisRenderer.winner(event)
          ? resultLine(event)
          : menuBarText(event),
    }
  },

  /** "Set 3 · 3–2 · 30–15" */
  liveText(event: Event): string {
    const { periodLabel, clock } = event.status
    // Missing parts drop out together with their separators, and "Live" is left when nothing is
    // known.
    return [periodLabel, TennisScore.currentGames(event), clock].filter(Boolean).join(' · ') || 'Live'
  },

  breakText: ({ periodLabel, detail }: EventStatus): string => periodLabel || detail || 'Break',

  finalText: (status: EventStatus): string => TennisScore.finishWord(status) ?? 'Final',

  alertBody({ competitionName, round }: Event): string {
    const words = RoundLabel.long(round)
    return words ? `${competitionName} · ${words}` : competitionName
  },

  winner: statedWinner,

  // One known figure is enough for a score. Only when both are missing is there none.
  setsScore: (score: Score): string | undefined =>
    score.home === undefined && score.away === undefined ? undefined : RenderText.score(score),

  // A walkover with sets on record is not meant here: its sets are still shown.
  isWalkoverWithoutSets: (event: Event): boolean =>
    event.status.phase === 'finished' &&
    event.status.detail === TennisScore.walkover &&
    TennisScore.sets(event).length === 0,
}

function setsWon(event: Event): string | undefined {
  // Keeps a score that is already served from showing before the match has begun.
  if (!hasBegun(event) || TennisRenderer.isWalkoverWithoutSets(event)) return undefined
  return TennisRenderer.setsScore(event.score)
}

/** The games and points of the set in play, or the state of a match that stands still. */
function trayState(event: Event): string | undefined {
  const { status } = event
  switch (status.phase) {
    case 'live':
      // The set's label is left out as long as there are games or points. With neither, `liveText`
      // supplies the label or "Live".
      return (
        [TennisScore.currentGames(event), status.clock].filter(Boolean).join(' ') ||
        TennisRenderer.liveText(event)
      )
    case 'break':
      return TennisRenderer.breakText(status)
    case 'finished':
      return TennisRenderer.finalText(status)
    default:
      // Scheduled, postponed and cancelled matches show no state in the tray.
      return undefined
  }
}

/** The winner first, and each set from the winner's side: "Sinner d. Alcaraz 6–4 7–6(3)" */
function resultLine(event: Event): string {
  const bye = Outcome.bye(event)
  if (bye) return bye
  const winner = TennisRenderer.winner(event)
  const names = [displayName(event.home), displayName(event.away)]
  // `reverse` changes the array in place, which is harmless as `names` was made just above. If
  // away won, [Alcaraz, Sinner] gives "Sinner d. Alcaraz"; without a winner the order stays and
  // "v" joins the names.
  const head = winner === 'away' ? names.reverse().join(' d. ') : names.join(winner ? ' d. ' : ' v ')
  return [head, TennisScore.setLine(event, true)].filter(Boolean).join(' ')
}
