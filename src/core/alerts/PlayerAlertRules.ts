/*
 * Finds what followed players did between two copies of a football match and fits it into the
 * alerts of the match itself. `candidates` matches new incidents to players by id and folds a
 * second booking into one alert. `merge` then lets a player's alert replace the team alert on the
 * same incident, or places it ahead of the full-time result.
 */
import type { FollowedPlayer } from '../follows/FollowedPlayer'
import { AlertCandidate } from '../happenings/AlertCandidate'
import { GoalTrail } from '../happenings/GoalTrail'
import { IncidentDiff } from '../happenings/IncidentDiff'
import type { AlertKind } from '../model/AlertKind'
import type { Event } from '../model/Event'
import { type Incident, IncidentType } from '../model/Incident'

type Player = Pick<FollowedPlayer, 'id' | 'name'>

/** What happens to a followed player in a football match. Players are known by id, never by name. */
export const PlayerAlertRules = {
  candidates(
    previous: Event,
    current: Event,
    players: readonly Player[],
    goals?: GoalTrail,
  ): AlertCandidate[] {
    if (current.sport !== 'football' || players.length === 0) return []
    const { fresh } = IncidentDiff.diff(previous, current, (old, next) => isSameHappening(old, next, players))
    const known = new Set(previous.incidents.map(({ id }) => id))
    // New by id alone, unlike `fresh`, which also compares happenings; this is the pool in which
    // the two cards of a second booking find each other.
    const arrivals = current.incidents.filter(({ id }) => !known.has(id))
    const { withheld, given } = GoalTrail.follow(goals, previous, current).news
    return [...new Set([...fresh, ...given])].flatMap((incident) => {
      const about = match(incident, players)
      // A yellow is skipped when its red arrived too. With both at minute 70, the red alone is
      // told and covers the yellow's identifier.
      if (!about || withheld.has(incident) || otherCard(incident, 'yellow', 'red', arrivals)) return []
      const candidate = AlertCandidate.forPlayer(about.kind, current, incident, about.player)
      const yellow = otherCard(incident, 'red', 'yellow', arrivals)
      if (yellow) candidate.coveredIds.push(AlertCandidate.identifier(current.id, 'playerCard', yellow.id))
      return [candidate]
    })
  },

  /** One notification for each incident: that of the player stands for that of the match. */
  merge(teamAlerts: readonly AlertCandidate[], playerAlerts: readonly AlertCandidate[]): AlertCandidate[] {
    const merged = [...teamAlerts]
    for (const playerAlert of playerAlerts) {
      const index = merged.findIndex(
        ({ kind, incident }) =>
          (kind === 'goal' || kind === 'redCard') && incident?.id === playerAlert.incident?.id,
      )
      // When nothing was found the index is -1, which reads as undefined and leads to the
      // insertion below.
      const teamAlert = merged[index]
      if (teamAlert) merged[index] = standingFor(teamAlert, playerAlert)
      else merged.splice(placeOfFullTime(merged), 0, playerAlert)
    }
    return merged
  },
}

function match(
  { type, playerId, assistId }: Incident,
  players: readonly Player[],
): { kind: AlertKind; player: Player } | undefined {
  const kind = kindOf(type)
  const find = (id?: string) => players.find((player) => player.id === id)
  // A substitution names the player who comes on and, as its assist, the one who goes off.
  const player = find(playerId) ?? (kind === 'playerSub' ? find(assistId) : undefined)
  return kind && player && { kind, player }
}

function kindOf(type: IncidentType): AlertKind | undefined {
  if (IncidentType.isGoal(type)) return 'playerGoal'
  if (type === 'yellow' || type === 'red') return 'playerCard'
  return type === 'sub' ? 'playerSub' : undefined
}

/**
 * An incident may return under another id, so it is compared by kind and player. Substitutions may
 * differ by up to 3 minutes.
 */
function isSameHappening(old: Incident, next: Incident, players: readonly Player[]): boolean {
  const before = match(old, players)
  const now = match(next, players)
  if (!before || !now || before.kind !== now.kind || before.player !== now.player) return false
  return now.kind === 'playerSub'
    ? IncidentDiff.minuteDistance(old, next) <= 3
    : IncidentDiff.samePlayerIncident(old, next)
}

/** A second booking comes as a yellow and a red card, and is told as the red one. */
function otherCard(
  { type, playerId, minute, extra = 0 }: Incident,
  from: IncidentType,
  to: IncidentType,
  arrivals: readonly Incident[],
): Incident | undefined {
  if (type !== from) return undefined
  return arrivals.find(
    (other) =>
      other.type === to &&
      other.playerId === playerId &&
      other.minute === minute &&
      (other.extra ?? 0) === extra,
  )
}

/**
 * The player's alert takes over the team alert's id as covered, and its banner identifier if it
 * has one, so that banner can still be replaced. Other fields of the team alert, such as
 * `goalStage`, are left behind.
 */
function standingFor(teamAlert: AlertCandidate, playerAlert: AlertCandidate): AlertCandidate {
  const { id, coveredIds, notificationIdentifier } = teamAlert
  return {
    ...playerAlert,
    coveredIds: [...playerAlert.coveredIds, ...coveredIds, id],
    ...(notificationIdentifier !== undefined && { notificationIdentifier }),
  }
}

/**
 * Without a full-time alert the place is the end, so added alerts keep their order.
 */
function placeOfFullTime(alerts: readonly AlertCandidate[]): number {
  const index = alerts.findIndex(({ kind }) => kind === 'fullTime')
  return index < 0 ? alerts.length : index
}
