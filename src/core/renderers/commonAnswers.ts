import { AlertKind } from '../model/AlertKind'
import { type Event, Phase } from '../model/Event'
import type { ParticipantRef } from '../model/Participant'
import type { SportStyle } from '../model/SportStyle'
import { RenderText } from '../text/RenderText'
import { ShortName } from './ShortName'
import { SportRenderer } from './SportRenderer'
import { TennisScore } from './TennisScore'

/** What most sports answer alike: a renderer starts from these answers and words the rest itself. */
export function commonAnswers(style: SportStyle, shortName = servedOrMadeCode) {
  return {
    sport: style.sport,
    offeredAlertKinds: AlertKind.offered(style.sport),
    typeName: () => style.name,
    displayName,
    shortName,
    rowScoreText: (event: Event) => shownScore(event) ?? 'vs',
    menuBarCompactText: (event: Event) =>
      `${shortName(event.home)} ${shownScore(event) ?? 'v'} ${shortName(event.away)}`,
    menuBarNamesText: (event: Event) => SportRenderer.menuBarNamesText({ shortName }, event),
    fixtureText: (event: Event) => SportRenderer.fixtureText({ displayName }, event),
    segmentLabels: (event: Event) => event.segments.map(({ label }) => label),
  }
}

/** Live, at a break or finished: there is a score to show. */
export function hasBegun({ status }: Event): boolean {
  return !Phase.isPreMatch(status.phase)
}

/** Nobody has told a score. A match that has just begun may then stand at 0–0; one that is over may not. */
export function lacksScore({ sport, status, score }: Event): boolean {
  // Some sources give 0–0 to what wasn't played.
  const isUnplayed = status.detail === TennisScore.walkover && !score.home && !score.away
  const isUnknown = isUnplayed || (score.home === undefined && score.away === undefined)
  // A walkover has no sets.
  return isUnknown && (status.phase === 'finished' || sport === 'tennis')
}

/** "2–1" */
export function shownScore(event: Event): string | undefined {
  return hasBegun(event) && !lacksScore(event) ? RenderText.score(event.score) : undefined
}

export function displayName(participant?: ParticipantRef): string {
  return participant?.name ?? RenderText.undecided
}

/** "Arsenal 2–1 Chelsea" */
export function scoreLine(event: Event, name = displayName): string {
  const score = lacksScore(event) ? 'v' : RenderText.score(event.score)
  return `${name(event.home)} ${score} ${name(event.away)}`
}

function servedOrMadeCode(participant?: ParticipantRef): string {
  if (!participant) return RenderText.undecided
  return participant.shortName ?? ShortName.abbreviate(participant.name)
}
