import { lookUp } from '../base/lookUp'
import type { FollowedPlayer } from '../follows/FollowedPlayer'
import type { FollowsState } from '../follows/FollowsState'
import { AlertLevel } from '../model/AlertLevel'
import { AlertLevelBook } from '../model/AlertLevelBook'
import { AlertLevelResolution } from '../model/AlertLevelResolution'
import { CompetitionAlerting } from '../model/CompetitionAlerting'
import type { Event } from '../model/Event'
import type { PlayerStatuses } from '../model/PlayerStatus'
import type { Sport } from '../model/Sport'
import { MomentKind } from './MomentKind'
import type { SportsMoment } from './SportsMoment'

/** The follow that wants a moment animated. */
export type AnimationReason =
  'matchFollow' | 'teamFollow' | 'leagueAllMatches' | 'playerIncident' | 'playerMatchScope'

type Facts = [event: Event, follows: FollowsState, statuses: PlayerStatuses]

/** Why a moment may become a scene for this person. Without a reason it is never shown. */
export const AnimationEligibility = {
  reasons,

  /** As if every follow wanted everything: tells a moment below its level from one that nothing follows. */
  unlevelledReasons: (kind: MomentKind, involvedPlayerIds: readonly string[], ...facts: Facts) =>
    decide(kind, involvedPlayerIds, facts),

  /** The followed players who start the match or have come on, by id alone. */
  participating: (
    { id, incidents }: Event,
    players: readonly FollowedPlayer[],
    statuses: PlayerStatuses,
  ): FollowedPlayer[] =>
    players.filter(
      (player) =>
        lookUp(lookUp(statuses, id) ?? {}, player.id) === 'starting' ||
        incidents.some(({ type, playerId }) => type === 'sub' && playerId === player.id),
    ),
}

function reasons(moment: SportsMoment, ...facts: [...Facts, book?: AlertLevelBook]): Set<AnimationReason>
function reasons(
  kind: MomentKind,
  involvedPlayerIds: readonly string[],
  ...facts: [...Facts, book?: AlertLevelBook]
): Set<AnimationReason>
function reasons(subject: SportsMoment | MomentKind, ...rest: unknown[]): Set<AnimationReason> {
  const isKind = typeof subject === 'string'
  const kind = isKind ? subject : subject.key.kind
  const playerIds = isKind ? (rest.shift() as readonly string[]) : subject.involvedPlayerIds
  const [event, follows, statuses, book] = rest as [...Facts, AlertLevelBook?]
  return decide(kind, playerIds, [event, follows, statuses], book ?? AlertLevelBook.everyMoment)
}

/** Without a book, levels don't count. */
function decide(
  kind: MomentKind,
  involvedPlayerIds: readonly string[],
  [event, follows, statuses]: Facts,
  book?: AlertLevelBook,
): Set<AnimationReason> {
  const { sport, home, away } = event
  const plays = (follow: { sport: Sport; level?: AlertLevel }) =>
    !book || AlertLevel.allowsScene(AlertLevelResolution.teamEffectiveLevel(follow, book), kind, sport)
  const found = new Set<AnimationReason>()

  if (plays({ sport }) && follows.events.some(({ id }) => id === event.id)) found.add('matchFollow')

  // A louder level plays all that a quieter one plays, so the loudest of two followed sides decides.
  const sides = follows.teams.filter(({ id }) => id === home?.id || id === away?.id)
  if (sides.some(plays)) found.add('teamFollow')

  const competition = follows.competitions.find(({ id }) => id === event.competitionId)
  if (competition && (!book || sides.length === 0)) {
    const wanted = book
      ? CompetitionAlerting.allowsScene(AlertLevelResolution.alerting(competition), kind, sport, book)
      : competition.animationsForAllMatches
    if (wanted) found.add('leagueAllMatches')
  }

  if (follows.players.some((player) => involvedPlayerIds.includes(player.id) && plays(player))) {
    found.add('playerIncident')
  }

  const isMatchCue = MomentKind.footballMatchCues.has(kind)
  const wantsMatch = (player: FollowedPlayer) =>
    isMatchCue
      ? player.animateMatchStartEnd
      : player.animationScope === 'wholeMatch' && !wentOff(event, player.id)
  const participating = AnimationEligibility.participating(event, follows.players, statuses)
  if (participating.some((player) => plays(player) && wantsMatch(player))) found.add('playerMatchScope')
  return found
}

function wentOff({ incidents }: Event, id: string): boolean {
  return incidents.some(({ type, assistId }) => type === 'sub' && assistId === id)
}
