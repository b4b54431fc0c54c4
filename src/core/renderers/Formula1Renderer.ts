/*
 * Words a Formula 1 session, which is named by its grand prix and its round instead of two sides.
 * `make` builds each answer itself rather than spreading shared ones. The round passes through
 * `sessionName` first, and titles, codes, the session length and the practice test all work on the
 * name it returns. `progressText` tells how far a session is, and after the end it takes the
 * winner from `event.results`.
 */
import { lookUp } from '../base/lookUp'
import { AlertKind } from '../model/AlertKind'
import type { Event } from '../model/Event'
import type { ParticipantRef } from '../model/Participant'
import { SportStyle } from '../model/SportStyle'
import { prefixCharacters } from '../text/characters'
import { alertCopyOf } from './alertCopyOf'
import { hasBegun } from './commonAnswers'
import { joined } from './joined'
import { MatchStart } from './MatchStart'
import type { SportRenderer } from './SportRenderer'

/** Sessions as the service words them, in lower case. */
const sessionNames: Record<string, string> = {
  qual: 'Qualifying',
  qualifying: 'Qualifying',
  race: 'Race',
  sprint: 'Sprint',
  'sprint qual': 'Sprint qualifying',
  'sprint qualifying': 'Sprint qualifying',
  'sprint shootout': 'Sprint qualifying',
}

/** A match of Formula 1 is a session: it has no sides and no score, only a grand prix and a classification. */
export const Formula1Renderer = {
  make(): SportRenderer {
    const style = SportStyle.of('formula-1')
    const isDelayed = (event: Event, now: number) =>
      MatchStart.isServedAsDelayed(event) || MatchStart.isLate(event, now, style)
    // The compact and the names text are this text alone; the full menu bar text adds the progress
    // to it.
    const sessionText = ({ round }: Event) => `F1 ${Formula1Renderer.sessionName(round)}`

    return {
      sport: style.sport,
      offeredAlertKinds: AlertKind.offered(style.sport),
      typeName: () => style.name,
      displayName: (participant) => participant?.name ?? '',
      shortName: (participant) => participant?.shortName ?? participant?.name ?? '',
      rowScoreText: () => '',
      // `progressText` is undefined only for a scheduled session, so the start time or "Delayed"
      // appears just then.
      statusText: (event, now, timeZone, clock) =>
        Formula1Renderer.progressText(event) ??
        MatchStart.text(event, isDelayed(event, now), now, timeZone, clock),
      isPlainKickOff: (event, now) => MatchStart.isPlain(event, isDelayed(event, now)),
      isDelayed,
      // The check for a begun session has to come first: before the start `progressText` gives
      // undefined, and the template would print that word.
      menuBarText: (event) =>
        hasBegun(event)
          ? `${sessionText(event)} · ${Formula1Renderer.progressText(event)}`
          : sessionText(event),
      menuBarCompactText: sessionText,
      menuBarNamesText: sessionText,
      fixtureText: (event) => Formula1Renderer.sessionTitle(event),
      segmentLabels: () => [],
      incidentSymbol: () => 'circle',
      alertCopy: (candidate) =>
        alertCopyOf(candidate, style, (event) => {
          const session = Formula1Renderer.sessionName(event.round)
          const grandPrix = Formula1Renderer.grandPrix(event)
          const title = Formula1Renderer.sessionTitle(event)
          // Only the alert for the result carries the podium, with full names. Other kinds, and a
          // result without placed drivers, show the competition instead.
          const podium = candidate.kind === 'final' ? Formula1Renderer.podium(event, true) : undefined
          return {
            fixture: title,
            line: title,
            start: `${session} starts — ${grandPrix}`,
            final: `${session} result — ${grandPrix}`,
            body: podium ?? event.competitionName,
          }
        }),
      awaySummaryLine(event) {
        const title = Formula1Renderer.sessionTitle(event)
        const podium = Formula1Renderer.podium(event)
        return podium === undefined
          ? joined(' · ', title, Formula1Renderer.progressText(event))
          : `${title}: ${podium}`
      },
    }
  },

  /** "Race" for " race ", "Practice 2" for "FP2"; a session we don't know keeps its name. */
  sessionName(round?: string): string {
    // A missing round and one of blanks only both become "Session".
    const served = round?.trim()
    if (!served) return 'Session'
    const word = served.toLowerCase()
    // Leading zeros are left out of the number, so "FP02" and "practice 2" both give "Practice 2",
    // while a lone "0" stays. The pattern covers the whole text: "FP2 extra" doesn't match and
    // goes on to the table.
    const practice = /^(?:practice |fp)0*(?!0\d)(\d+)$/.exec(word)
    // Lower case serves only for the lookup; an unknown session keeps the capitals in which it was
    // served.
    return practice ? `Practice ${practice[1]}` : (lookUp(sessionNames, word) ?? served)
  },

  /** The session in up to four characters: "RACE", "SQ", "FP2". */
  sessionCode(round?: string): string {
    // Starting from the name gives all spellings one code: "qual" becomes "Qualifying" and then
    // "QUAL". The two sprint sessions are settled first, as four letters would make both "SPRI".
    const name = Formula1Renderer.sessionName(round)
    if (name === 'Sprint') return 'SPR'
    if (name === 'Sprint qualifying') return 'SQ'
    const practice = /^Practice (\d+)$/.exec(name)
    return practice ? `FP${practice[1]}` : prefixCharacters(name.toUpperCase(), 4)
  },

  // A served "Practice" without a number counts as well, since it keeps its name and only the
  // beginning is compared.
  isPractice: (round?: string): boolean => Formula1Renderer.sessionName(round).startsWith('Practice'),

  sessionTitle: (event: Event): string =>
    `${Formula1Renderer.grandPrix(event)} · ${Formula1Renderer.sessionName(event.round)}`,

  // An empty stage name also falls back to the competition.
  grandPrix: (event: Event): string => event.stageName || event.competitionName,

  /** In seconds. */
  sessionLength: (round?: string): number => (Formula1Renderer.sessionName(round) === 'Race' ? 7200 : 3600),

  /** The first three classified drivers, in the order of the classification. */
  podium(event: Event, fullNames = false): string | undefined {
    // Drivers without a position are dropped before the cut to three, so they take no place on the
    // podium. Nothing is sorted: the results must already be in order.
    const places = (event.results ?? [])
      .filter(({ position }) => position !== undefined)
      .slice(0, 3)
      .map(({ position, driver }) => `${position} ${fullNames ? driver.name : surname(driver)}`)
    // No placed driver gives undefined, not an empty text, and callers test for that to choose
    // another line.
    return places.length > 0 ? places.join(' · ') : undefined
  },

  finishedText(event: Event): string {
    // The winner is found by position 1, not by being first in the list. Without such a driver the
    // text is "Finished".
    const winner = event.results?.find(({ position }) => position === 1)
    return winner ? `1st ${surname(winner.driver)}` : 'Finished'
  },

  /** How far the session is; nothing before it begins. */
  progressText(event: Event): string | undefined {
    const { phase, periodLabel, detail } = event.status
    switch (phase) {
      case 'scheduled':
        return undefined
      case 'live':
        return 'Live'
      case 'break':
        return periodLabel || 'Break'
      case 'finished':
        return Formula1Renderer.finishedText(event)
      case 'postponed':
        return 'Postponed'
      case 'cancelled':
        return detail || 'Cancelled'
    }
  },
}

/**
 * An empty short name counts as missing here and gives the full name.
 */
function surname(driver: ParticipantRef): string {
  return driver.shortName || driver.name
}
