import { AlertKind } from '../model/AlertKind'
import type { Event } from '../model/Event'
import type { ParticipantRef } from '../model/Participant'
import type { SportStyle } from '../model/SportStyle'
import { RenderText } from '../text/RenderText'
import { ShortName } from './ShortName'
import { SportRenderer } from './SportRenderer'

/** What most sports answer alike: a renderer starts from these answers and words the rest itself. */
export function commonAnswers(style: SportStyle, shortName = servedOrMadeCode) {
  return {
    sport: style.sport,
    offeredAlertKinds: AlertKind.offered(style.sport),
    typeName: () => style.name,
    displayName,
    shortName,
    rowScoreText: (event: Event) => (hasBegun(event) ? RenderText.score(event.score) : 'vs'),
    menuBarCompactText: (event: Event) =>
      `${shortName(event.home)} ${hasBegun(event) ? RenderText.score(event.score) : 'v'} ${shortName(event.away)}`,
    menuBarNamesText: (event: Event) => SportRenderer.menuBarNamesText({ shortName }, event),
    fixtureText: (event: Event) => SportRenderer.fixtureText({ displayName }, event),
    segmentLabels: (event: Event) => event.segments.map(({ label }) => label),
  }
}

/** Live, at a break or finished: there is a score to show. */
export function hasBegun({ status }: Event): boolean {
  return status.phase === 'live' || status.phase === 'break' || status.phase === 'finished'
}

export function displayName(participant?: ParticipantRef): string {
  return participant?.name ?? RenderText.undecided
}

/** "Arsenal 2–1 Chelsea" */
export function scoreLine({ home, away, score }: Event): string {
  return `${displayName(home)} ${RenderText.score(score)} ${displayName(away)}`
}

function servedOrMadeCode(participant?: ParticipantRef): string {
  if (!participant) return RenderText.undecided
  return participant.shortName ?? ShortName.abbreviate(participant.name)
}
