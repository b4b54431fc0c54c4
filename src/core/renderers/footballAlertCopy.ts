/*
 * Words football's notifications, choosing by the candidate's kind and reading names, score and
 * competition from the event. Kinds that may be told before or without a score are built on the
 * fixture, the others on the score line. Goals, cards, line-ups and player incidents go to
 * helpers, which fill gaps in the candidate with neutral words, as a notification can arrive
 * before the details are known.
 */
import type { AlertCandidate } from '../happenings/AlertCandidate'
import { GoalScore } from '../happenings/GoalScore'
import type { Event } from '../model/Event'
import type { Incident } from '../model/Incident'
import { isolated } from '../text/isolated'
import { RenderText } from '../text/RenderText'
import { startingSoonTitle } from './alertCopyOf'
import { displayName, scoreLine } from './commonAnswers'
import { Outcome } from './Outcome'
import type { AlertCopy } from './SportRenderer'

export function footballAlertCopy(candidate: AlertCandidate, event: Event): AlertCopy {
  const { competitionName } = event
  const fixture = `${displayName(event.home)} vs ${displayName(event.away)}`
  const line = scoreLine(event)
  switch (candidate.kind) {
    case 'startingSoon':
      return { title: startingSoonTitle(fixture), body: competitionName }
    case 'kickoff':
      return { title: `⚽ Kick-off — ${fixture}`, body: competitionName }
    case 'goal':
      return goalCopy(candidate, event)
    case 'redCard':
      return { title: `🟥 Red card — ${line}`, body: cardBody(candidate.incident, event) }
    case 'fullTime':
      return { title: `⚽ Full time — ${line}${Outcome.ending(event)}`, body: competitionName }
    case 'playerLineup':
      return lineupCopy(candidate, fixture, event)
    case 'playerGoal':
    case 'playerCard':
    case 'playerSub':
      return playerIncidentCopy(candidate, event)
    // Kinds that football has no words for still get a usable title, the plain score line.
    default:
      return { title: line, body: competitionName }
  }
}

/** The score is told as soon as it changes, the scorer when he is known. */
function goalCopy({ goalStage, goalSide, incident }: AlertCandidate, event: Event): AlertCopy {
  const line = scoreLine(event)
  const team = goalSide ? displayName(event[goalSide]) : ''
  if (goalStage === 'disallowed') {
    return { title: `🚫 Goal disallowed — ${line}`, body: `${team}'s goal was ruled out.` }
  }
  // An unknown team or clock is dropped without leaving a stray space: "Northgate 46'" shrinks to
  // "Northgate". A stage other than "scoreFirst" takes its body from the incident, which is empty
  // if there is none.
  const body =
    goalStage === 'scoreFirst' ? [team, event.status.clock].filter(Boolean).join(' ') : goalBody(incident)
  return { title: `⚽ GOAL — ${line}`, body }
}

/** "Saka (pen) 45+2'" */
function goalBody(incident: Incident | undefined): string {
  if (!incident) return ''
  const { type, player } = incident
  // A name can be present and still say nothing, such as " ? ", so it is tested before use. With
  // an own goal at 45+2 the body is then "Goal (OG) 45+2'".
  const scorer = player !== undefined && GoalScore.isKnownPlayer(player) ? player : 'Goal'
  const tag = type === 'ownGoal' ? ' (OG)' : type === 'penaltyGoal' ? ' (pen)' : ''
  return `${isolated(scorer)}${tag} ${minuteOf(incident)}`
}

function cardBody(incident: Incident | undefined, event: Event): string {
  if (!incident) return ''
  const player = isolated(incident.player ?? 'Player')
  // The team is the side the incident belongs to, whatever the score.
  return `${player} ${minuteOf(incident)} · ${displayName(event[incident.side])}`
}

function lineupCopy(candidate: AlertCandidate, fixture: string, { competitionName }: Event): AlertCopy {
  // A missing status is read as "absent", so a candidate without one says that the player is not
  // in the squad.
  const { playerName = 'Player', playerStatus = 'absent', minutesToStart } = candidate
  const titles = {
    starting: `🟢 ${playerName} starts`,
    bench: `🪑 ${playerName} on the bench`,
    absent: `${playerName} not in the squad`,
  }
  return {
    title: `${titles[playerStatus]} — ${fixture}`,
    body:
      minutesToStart === undefined
        ? competitionName
        : `Kick-off in ${minutesToStart} min · ${competitionName}`,
  }
}

function playerIncidentCopy({ incident, playerId, playerName }: AlertCandidate, event: Event): AlertCopy {
  const { competitionName } = event
  const line = scoreLine(event)
  if (!incident) return { title: line, body: competitionName }
  // The followed player's name comes first, because in a substitution the incident's player may be
  // the other one.
  const name = playerName ?? incident.player ?? 'Player'
  const minute = minuteOf(incident)
  // The default body is minute and competition, "45+2' · First League"; penalties and
  // substitutions pass their own.
  const copy = (words: string, body = `${minute} · ${competitionName}`) => ({
    title: `${words} — ${line}`,
    body,
  })
  switch (incident.type) {
    case 'ownGoal':
      return copy(`${name} own goal`)
    case 'goal':
      return copy(`⚽ ${name.toUpperCase()} SCORES`)
    case 'penaltyGoal':
      return copy(`⚽ ${name.toUpperCase()} SCORES`, `${minute} (pen) · ${competitionName}`)
    case 'yellow':
      return copy(`🟨 ${name} booked`)
    case 'red':
      return copy(`🟥 ${name} sent off`)
    case 'sub': {
      // The incident names the player who came on; the other one is its assist.
      const { player, assist } = incident
      // Matched by id, not by name. If the ids differ, the followed player is taken to be the one
      // who went off, and the body names who came on.
      return incident.playerId === playerId
        ? copy(`🔁 ${name} on`, assist === undefined ? minute : `${minute} for ${assist}`)
        : copy(`${name} off`, player === undefined ? minute : `${minute}, ${player} on`)
    }
    default:
      return { title: line, body: competitionName }
  }
}

function minuteOf({ minute, extra }: Incident): string {
  return RenderText.minuteText(minute, extra)
}
