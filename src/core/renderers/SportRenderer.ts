import type { AlertCandidate } from '../happenings/AlertCandidate'
import type { AlertKind } from '../model/AlertKind'
import type { Event } from '../model/Event'
import type { IncidentType } from '../model/Incident'
import type { ParticipantRef } from '../model/Participant'
import type { Sport } from '../model/Sport'
import type { ClockStyle } from '../time/ClockStyle'

/** The words of one notification. */
export interface AlertCopy {
  title: string
  body: string
}

/** Every sentence about a match comes from the renderer of its sport. */
export interface SportRenderer {
  readonly sport: Sport
  readonly offeredAlertKinds: readonly AlertKind[]
  /** The sport, or for esports the game, in words. */
  typeName(title?: string): string
  /** A side's full name; "TBA" while undecided. */
  displayName(participant?: ParticipantRef): string
  /** A side's short code. */
  shortName(participant?: ParticipantRef): string
  /** The score column of a list row. */
  rowScoreText(event: Event): string
  /** The status word of a list row and of the match page. */
  statusText(event: Event, now: number, timeZone: string, clock?: ClockStyle): string
  /** Whether the status is nothing but the start time. */
  isPlainKickOff(event: Event, now: number): boolean
  isDelayed(event: Event, now: number): boolean
  /** The tray title of one match: "ARS 2–1 CHE" and its state. */
  menuBarText(event: Event): string
  /** The short tray title, joined for several matches. */
  menuBarCompactText(event: Event): string
  /** The tray title while scores are hidden: never a score or a state. */
  menuBarNamesText(event: Event): string
  /** "Arsenal v Chelsea" */
  fixtureText(event: Event): string
  /** One label for each segment, in order. */
  segmentLabels(event: Event): string[]
  /** The glyph of an incident on a timeline. */
  incidentSymbol(type: IncidentType): string
  alertCopy(candidate: AlertCandidate): AlertCopy
  /** The match's line in the summary of what happened while away. */
  awaySummaryLine(event: Event): string
}

/** What most renderers answer for a fixture. */
export const SportRenderer = {
  menuBarNamesText: (renderer: Pick<SportRenderer, 'shortName'>, event: Event): string =>
    `${renderer.shortName(event.home)} v ${renderer.shortName(event.away)}`,

  fixtureText: (renderer: Pick<SportRenderer, 'displayName'>, event: Event): string =>
    `${renderer.displayName(event.home)} v ${renderer.displayName(event.away)}`,
}
