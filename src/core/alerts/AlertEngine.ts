import type { AlertKind } from '../model/AlertKind'
import type { Event } from '../model/Event'
import { DeliveredLog } from '../snapshot/DeliveredLog'
import { SECOND } from '../time/iso'
import { AlertCandidate } from './AlertCandidate'
import { AlertContext } from './AlertContext'
import { AlertRules } from './AlertRules'
import { goalsGivenAgain } from './goalsGivenAgain'
import { incidentTime, occurredAt } from './occurredAt'
import { PlayerAlertRules } from './PlayerAlertRules'
import { resolveGoal } from './resolveGoal'

/** Seconds. After a gap, what happened longer ago than this is summed up. */
const staleAge = 600

/** Decides what the person is told of one tick. Whatever it has dealt with, it never tells again. */
export const AlertEngine = {
  staleAge,
  incidentTime,
  occurredAt,

  /** The alerts to send, in order. Changes the log in place. */
  evaluate(
    previous: readonly Event[],
    current: readonly Event[],
    context: AlertContext,
    delivered: DeliveredLog,
  ): AlertCandidate[] {
    if (AlertContext.isFirstTick(context)) return []
    const alerts: AlertCandidate[] = []
    const missed: AlertCandidate[] = []
    const latest = new Map(previous.map((match) => [match.id, match]))
    for (const match of current) {
      const before = latest.get(match.id)
      if (!before || before === match || AlertContext.isMuted(context, match)) continue
      for (const candidate of candidatesOf(before, match, context, delivered)) {
        if (DeliveredLog.contains(delivered, candidate.id)) continue
        remember(candidate, delivered)
        if (candidate.notifies === false) continue
        if (!isStale(candidate, match, context)) {
          alerts.push(candidate)
          continue
        }
        rememberUnshown(candidate, delivered)
        if (!AlertContext.hidesScoresOf(context, match)) missed.push(candidate)
      }
    }
    if (missed.length > 0) {
      const summary = summaryOf(missed, context.now)
      remember(summary, delivered)
      alerts.push(summary)
    }
    if (!AlertContext.isQuiet(context)) return alerts
    for (const alert of alerts) rememberUnshown(alert, delivered)
    return []
  },
}

/** What the person wants to hear of one match. */
function candidatesOf(
  previous: Event,
  current: Event,
  context: AlertContext,
  delivered: DeliveredLog,
): AlertCandidate[] {
  const kinds = AlertContext.allowedKinds(context, current)
  const players = AlertContext.activePlayers(context, current)
  if (kinds.size === 0 && players.length === 0) return []
  const claimed = new Set<string>()
  const ofMatch = AlertRules.candidates(previous, current)
    .flatMap((candidate) => unfoldingMaps(candidate, current, kinds))
    .filter(({ kind }) => kinds.has(kind))
    .map((candidate) => resolveGoal(candidate, claimed, delivered))
  if (kinds.has('goal')) ofMatch.unshift(...goalsGivenAgain(previous, current, ofMatch, delivered))
  const ofPlayers = PlayerAlertRules.candidates(previous, current, players).filter((candidate) =>
    AlertContext.allows(context, candidate),
  )
  return PlayerAlertRules.merge(ofMatch, ofPlayers)
}

/** Gives the maps that ended with the series back to a person who hears of maps but not of series. */
function unfoldingMaps(
  candidate: AlertCandidate,
  event: Event,
  kinds: ReadonlySet<AlertKind>,
): AlertCandidate[] {
  const isUnfolded = candidate.kind === 'seriesResult' && !kinds.has('seriesResult') && kinds.has('mapResult')
  if (!isUnfolded) return [candidate]
  return event.segments
    .map(({ index }) => AlertCandidate.forEvent('mapResult', event, { segmentIndex: index }))
    .filter(({ id }) => candidate.coveredIds.includes(id))
    .sort((a, b) => a.segmentIndex! - b.segmentIndex!)
}

function isStale(candidate: AlertCandidate, event: Event, context: AlertContext): boolean {
  if (!AlertContext.isAway(context)) return false
  const at = occurredAt(candidate, event)
  return at === undefined || context.now - at > staleAge * SECOND
}

function summaryOf(missed: readonly AlertCandidate[], now: number): AlertCandidate {
  const matches = new Map<string, Event>()
  for (const { event } of missed) if (event && !matches.has(event.id)) matches.set(event.id, event)
  const covered = missed.flatMap(({ id, coveredIds }) => [id, ...coveredIds])
  return AlertCandidate.awaySummary(now, [...matches.values()], covered)
}

function remember({ id, coveredIds }: AlertCandidate, delivered: DeliveredLog): void {
  for (const told of [id, ...coveredIds]) DeliveredLog.insert(delivered, told)
}

/** A scorer doesn't follow a banner that nobody saw. */
function rememberUnshown({ id, goalStage }: AlertCandidate, delivered: DeliveredLog): void {
  if (goalStage === 'scoreFirst') DeliveredLog.insert(delivered, `${id}:quiet`)
}
