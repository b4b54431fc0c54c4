/*
 * Words an esports series or single game, including its alerts. `make` wraps the shared answers
 * and turns to separate functions wherever `event.resultOnly` is set, so that a game without a
 * known score is told by its winner. Alerts go through `alertCopy`, which picks the copy by kind
 * and leaves map results and series results to functions of their own. `segmentLabel`, `wonText`
 * and `shortName` are shared between these paths, so a change to one of them shows in several
 * places.
 */
import { wholeNumber } from '../base/numbers'
import type { AlertCandidate } from '../happenings/AlertCandidate'
import { countable, statedWinner } from '../happenings/momentValues'
import { strictLeader } from '../happenings/strictLeader'
import type { Event } from '../model/Event'
import { otherSide, type Side } from '../model/Incident'
import type { ParticipantRef } from '../model/Participant'
import type { Segment } from '../model/Segment'
import { SportStyle } from '../model/SportStyle'
import { prefixCharacters } from '../text/characters'
import { RenderText } from '../text/RenderText'
import { copyWithoutMatch, startingSoonTitle } from './alertCopyOf'
import { commonAnswers, displayName, hasBegun, scoreLine } from './commonAnswers'
import { joined } from './joined'
import { MatchStart } from './MatchStart'
import { SeriesFormat } from './SeriesFormat'
import { ShortName } from './ShortName'
import { SportMark } from './SportMark'
import type { AlertCopy, SportRenderer } from './SportRenderer'

/**
 * Adds the names of the games to the common renderer; `typeName` and `titleName` are the same
 * function in what `make` returns.
 */
export interface EsportsRenderer extends SportRenderer {
  /** The games that the service lists, by slug. */
  readonly titleNames: Readonly<Record<string, string>>
  titleName(slug?: string): string
}

/** The titles that are played on maps; every other one is played in games. */
const mapTitles: ReadonlySet<string | undefined> = new Set(['cs-go', 'valorant', 'r6-siege', 'ow', 'cod-mw'])

/**
 * A series of maps or games, or a single game of which only the winner is known. The latter never shows a
 * score, and an empty text that the service sends is shown as it is.
 */
export const EsportsRenderer = {
  make(titleNames: Readonly<Record<string, string>> = {}): EsportsRenderer {
    const answers = commonAnswers(SportStyle.of('esports'), shortName)
    const titleName = (slug?: string) => SportMark.typeName('esports', slug, titleNames)
    // The shared compact text is passed over for a match of which only the result is known; the
    // names alone take its place.
    const menuBarCompactText = (event: Event) =>
      event.resultOnly ? answers.menuBarNamesText(event) : answers.menuBarCompactText(event)
    const menuBarText = (event: Event) => {
      if (event.resultOnly) return resultOnlyMenuBarText(event, answers.menuBarNamesText(event))
      const { phase, periodLabel } = event.status
      // "Final" wins over a period label that is still set on a finished match. Otherwise the
      // label is shortened, so "Map 2" adds "M2", and the state is added only once the match has
      // begun.
      const state =
        phase === 'finished' ? 'Final' : periodLabel && EsportsRenderer.abbreviatePeriod(periodLabel)
      return joined(' · ', menuBarCompactText(event), hasBegun(event) ? state : undefined)
    }

    return {
      ...answers,
      titleNames,
      titleName,
      typeName: titleName,
      isDelayed: MatchStart.isServedAsDelayed,
      isPlainKickOff: (event) => MatchStart.isPlain(event, MatchStart.isServedAsDelayed(event)),
      rowScoreText: (event) => (event.resultOnly ? resultOnlyRowText(event) : answers.rowScoreText(event)),
      statusText(event, now, timeZone, clock) {
        const { phase, periodLabel, detail } = event.status
        switch (phase) {
          case 'scheduled':
            return MatchStart.text(event, MatchStart.isServedAsDelayed(event), now, timeZone, clock)
          case 'live':
            return periodLabel ?? 'Live'
          case 'break':
            return periodLabel ?? 'Break'
          case 'finished':
            return detail ?? 'Final'
          case 'postponed':
            return 'Postponed'
          case 'cancelled':
            return detail ?? 'Cancelled'
        }
      },
      menuBarText,
      menuBarCompactText,
      segmentLabels: (event) => event.segments.map((segment) => segmentLabel(event, segment)),
      incidentSymbol: () => 'gamecontroller',
      alertCopy: (candidate) =>
        candidate.event ? alertCopy(candidate, candidate.event, titleName) : copyWithoutMatch,
      awaySummaryLine(event) {
        // A winner is asked for only after the end. Without one the line is the menu bar text,
        // which makes its own distinction for matches without a score.
        const winner = event.status.phase === 'finished' ? statedWinner(event) : undefined
        return winner ? wonText(event, winner) : menuBarText(event)
      },
    }
  },

  // A missing title is not in the set and so gives "Game".
  segmentWord: (title?: string): string => (mapTitles.has(title) ? 'Map' : 'Game'),

  /** "M2" for "Map 2"; a label of another shape stays. */
  abbreviatePeriod(label: string): string {
    // Empty pieces are dropped, so extra spaces don't matter. A third word lands in `rest` and
    // keeps the label whole: "Map 2 of 3" is not cut to "M2", which would lose part of it.
    const [word = '', digits = '', ...rest] = label.split(' ').filter((piece) => piece !== '')
    const number = rest.length === 0 ? wholeNumber(digits) : undefined
    return number === undefined ? label : `${prefixCharacters(word, 1)}${number}`
  },
}

function alertCopy(candidate: AlertCandidate, event: Event, titleName: (slug?: string) => string): AlertCopy {
  const { competitionName, status } = event
  const fixture = `${shortName(event.home)} vs ${shortName(event.away)}`
  switch (candidate.kind) {
    case 'startingSoon':
      return {
        title: startingSoonTitle(fixture),
        body: joined(' · ', competitionName, titleName(event.title)),
      }
    case 'matchLive':
      return {
        title: `🎮 Live — ${fixture}`,
        body: joined(' · ', competitionName, SeriesFormat.short(event), "may not match the stream's timing"),
      }
    // Without a segment index 0 is looked for, and the label is built from that number if no such
    // segment is found.
    case 'mapResult':
      return mapResultCopy(event, candidate.segmentIndex ?? 0)
    case 'seriesResult':
      return { title: seriesTitle(event), body: joined(' · ', competitionName, status.detail) }
    // Every kind not named above gets the score line as its title and the competition as its body.
    default:
      return { title: scoreLine(event, shortName), body: competitionName }
  }
}

function mapResultCopy(event: Event, index: number): AlertCopy {
  // The index is the segment's own number, not its place in the array, so the list may be in any
  // order or have gaps.
  const segment = event.segments.find((each) => each.index === index)
  const winner = segment?.winnerSide && event[segment.winnerSide]
  // An unknown segment is replaced by an empty label, which makes `segmentLabel` build one: index
  // 3 of a "valorant" series gives "Map 3".
  const label = segmentLabel(event, segment ?? { index, label: '' })
  return {
    title: `🎮 ${label} — ${shortName(winner)} won`,
    body: joined(' · ', scoreLine(event, shortName), segment?.name),
  }
}

function seriesTitle(event: Event): string {
  const { home, away, winnerSide, resultOnly } = event
  // Only a side can be turned into a winner and a loser. "draw" and an unknown winner go on to the
  // title below, which names both sides.
  if (winnerSide === 'home' || winnerSide === 'away') {
    return `🎮 ${wonText(event, winnerSide)} vs ${shortName(winnerSide === 'home' ? away : home)}`
  }
  const sides = resultOnly ? `${shortName(home)} vs ${shortName(away)}` : scoreLine(event, shortName)
  return `🎮 ${winnerSide === 'draw' ? 'Draw' : 'Final'} — ${sides}`
}

/** "NAVI won 2–1": the winner's games come first, whichever side it is. Who won by forfeit may have fewer. */
function wonText(event: Event, winner: Side): string {
  const { score, resultOnly } = event
  const name = shortName(event[winner])
  // The score follows only if the side that leads by it is also the stated winner. After a forfeit
  // the text stops at "won", as the numbers would speak against it.
  if (resultOnly || strictLeader(countable(score)) !== winner) return `${name} won`
  // The winner's games are put in the home place whichever side won: an away win with home 1 and
  // away 2 is passed as 2 and 1.
  return `${name} won ${RenderText.score({ home: score[winner], away: score[otherSide(winner)] })}`
}

function resultOnlyRowText(event: Event): string {
  // A running game reads "vs" too, since there is no score to show until the winner is known.
  if (event.status.phase !== 'finished') return 'vs'
  if (event.winnerSide === undefined) return 'Final'
  return event.winnerSide === 'draw' ? 'Draw' : `${resultOnlyWinnerName(event, event.winnerSide)} won`
}

/** A code that both sides share would name neither. */
function resultOnlyWinnerName(event: Event, winner: Side): string {
  // Codes are compared between the two sides, not with the winner's name. If they are equal the
  // full display name is used, otherwise the code.
  const code = badgeCode(event[winner])
  return badgeCode(event.home) === badgeCode(event.away) ? displayName(event[winner]) : code
}

function resultOnlyMenuBarText(event: Event, fixture: string): string {
  const { home, away, winnerSide, status } = event
  if (!hasBegun(event)) return fixture
  // Once begun, any phase but finished reads "Live", whatever the period label says.
  if (status.phase !== 'finished') return joined(' · ', fixture, 'Live')
  if (winnerSide === 'home') return `${shortName(home)} won v ${shortName(away)}`
  if (winnerSide === 'away') return `${shortName(away)} won v ${shortName(home)}`
  // Reached only by a finished match without a winning side: a draw, or an end of which the winner
  // was not given.
  return joined(' · ', fixture, winnerSide === 'draw' ? 'Draw' : 'Final')
}

function segmentLabel({ title }: Event, { index, label }: Pick<Segment, 'index' | 'label'>): string {
  // `||` lets an empty label count as missing, which `mapResultCopy` relies on.
  return label || `${EsportsRenderer.segmentWord(title)} ${index}`
}

function shortName(participant?: ParticipantRef): string {
  // Only a missing short name falls back to the display name; an empty one is kept.
  return participant?.shortName ?? displayName(participant)
}

function badgeCode(participant?: ParticipantRef): string {
  return ShortName.badge(shortName(participant), displayName(participant))
}
