import { lookUp } from '../base/lookUp'
import { AlertCandidate } from '../happenings/AlertCandidate'
import { GoalScore } from '../happenings/GoalScore'
import type { AlertKind } from '../model/AlertKind'
import { DeliveredLog } from '../model/DeliveredLog'
import type { Event } from '../model/Event'
import { MatchLength } from '../renderers/MatchLength'
import { SECOND } from '../time/iso'
import { AlertContext } from './AlertContext'
import { AlertRules } from './AlertRules'
import { resolveGoal } from './footballAlerts'
import { incidentTime, occurredAt } from './occurredAt'
import { PlayerAlertRules } from './PlayerAlertRules'

/** Seconds. After a gap, what happened longer ago than this is summed up. */
const staleAge = 600

/** Decides what the person is told of one tick. Whatever it has dealt with, it never tells again. */
export const AlertEngine = {
  incidentTime,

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
    // An answer may list a match twice.
    for (const match of new Map(current.map((match) => [match.id, match])).values()) {
      const before = latest.get(match.id)
      if (!before || before === match || AlertContext.isMuted(context, match)) continue
      for (const candidate of candidatesOf(before, match, context, delivered)) {
        forget(candidate, delivered)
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
  const goals = lookUp(context.goals, current.id)
  const ofMatch = AlertRules.candidates(previous, current, goals)
    .flatMap((candidate) => unfoldingMaps(candidate, current, kinds))
    .filter(({ kind }) => kinds.has(kind))
    .map((candidate) => resolveGoal(candidate, delivered))
  const ofPlayers = PlayerAlertRules.candidates(previous, current, players, goals).filter((candidate) =>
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
  const happened = AlertCandidate.isResult(candidate) ? MatchLength.end(event) : at
  // Whoever was there by then wasn't away, however late the news comes.
  const { backAt = Number.POSITIVE_INFINITY } = context
  if (happened !== undefined && happened > backAt) return false
  return at === undefined || context.now - at > staleAge * SECOND
}

function summaryOf(missed: readonly AlertCandidate[], now: number): AlertCandidate {
  const matches = new Set(missed.flatMap(({ event }) => event ?? []))
  const covered = missed.flatMap(({ id, coveredIds }) => [id, ...coveredIds])
  return AlertCandidate.awaySummary(now, [...matches], covered)
}

function remember({ id, coveredIds }: AlertCandidate, delivered: DeliveredLog): void {
  for (const told of [id, ...coveredIds]) DeliveredLog.insert(delivered, told)
}

/** A scorer doesn't follow a banner that nobody saw. */
function rememberUnshown(candidate: AlertCandidate, delivered: DeliveredLog): void {
  const { id, kind, incident, coveredIds, goalStage } = candidate
  const isNameless = kind === 'goal' && incident && !GoalScore.isKnownPlayer(incident.player)
  const banners = goalStage === 'scoreFirst' ? coveredIds : isNameless ? [id] : []
  for (const banner of banners) DeliveredLog.insert(delivered, `${banner}:quiet`)
}

/**
 * A goal may be given, taken back and given again within the minute that names its banner. Each is news: the rules
 * raise it by the change of the score alone.
 */
function forget({ id, coveredIds, goalStage }: AlertCandidate, delivered: DeliveredLog): void {
  if (goalStage !== 'scoreFirst' && goalStage !== 'disallowed') return
  const banners = [id, ...coveredIds]
  DeliveredLog.removeAll(delivered, (told) => banners.some((banner) => told.startsWith(banner)))
}
