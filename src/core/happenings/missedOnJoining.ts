import { type Event, Phase } from '../model/Event'
import type { Incident } from '../model/Incident'
import { MINUTE } from '../time/iso'

// In minutes.
const newsLifetime = 10
/** By how much a match may begin before its time. */
const earliestStart = 5

/**
 * Whether something in a football match that seems to begin happened before anybody looked: the match is listed late, or
 * played on after it was broken off. Without an incident nobody knows when it happened.
 */
export function missedOnJoining(
  previous: Event,
  { sport, status, startTime }: Event,
  incident: Incident | undefined,
  now: number,
): boolean {
  if (sport !== 'football' || !Phase.isStart(previous.status.phase, status.phase)) return false
  if (status.phase === 'break') return true
  const clock = Number.parseInt(status.clock ?? '', 10)
  const isPlayedOn = clock > (now - startTime) / MINUTE + earliestStart
  const since = incident ? clock - incident.minute : clock
  return isPlayedOn || since > newsLifetime
}
