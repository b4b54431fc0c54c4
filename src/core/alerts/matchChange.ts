/*
 * Compares two successive snapshots of a match and returns an alert when play starts or the match
 * ends, or an empty list.
 */
import { AlertCandidate } from '../happenings/AlertCandidate'
import type { AlertKind } from '../model/AlertKind'
import { type Event, Phase } from '../model/Event'

/** A match's start, told once play has begun. A walkover has none. */
export function startAlerts(kind: AlertKind, previous: Event, current: Event): AlertCandidate[] {
  const begins = Phase.isStart(previous.status.phase, current.status.phase)
  return begins ? [AlertCandidate.forEvent(kind, current)] : []
}

/**
 * Repeated snapshots of a finished match yield nothing, so the end is told on the step into it
 * only.
 */
export function finalAlerts(kind: AlertKind, previous: Event, current: Event): AlertCandidate[] {
  return finishes(previous, current) ? [AlertCandidate.forEvent(kind, current)] : []
}

export function finishes(previous: Event, current: Event): boolean {
  return previous.status.phase !== 'finished' && current.status.phase === 'finished'
}
