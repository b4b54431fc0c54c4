import { type Event, Phase } from '../model/Event'

/** Minutes of play. What happens in them is news together with the kick-off. */
const firstMinutes = 10

/** Whether a football match that seems to begin was under way before: it is played on, or nobody had looked. */
export function joinsUnderWay(previous: Event, { sport, status }: Event): boolean {
  const { phase, clock = '' } = status
  if (sport !== 'football' || !Phase.isStart(previous.status.phase, phase)) return false
  return phase === 'break' || Number.parseInt(clock, 10) > firstMinutes
}
