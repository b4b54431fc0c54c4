import type { EventStatus } from '../../model/Event'

/** Live under the sport's shoot-out label, or finished with its shoot-out detail; a sport may have neither. */
export function isShootout(
  status: EventStatus,
  liveLabel: string | undefined,
  finishedDetail: string | undefined,
): boolean {
  const { phase, periodLabel, detail } = status
  if (phase === 'live') return liveLabel !== undefined && periodLabel === liveLabel
  return phase === 'finished' && finishedDetail !== undefined && detail === finishedDetail
}
