import { lookUp } from '../../../../core/base/lookUp'

export type MatchState = 'live' | 'break' | 'finished' | 'scheduled'

const spokenPhases: Record<string, string> = {
  HT: 'half time',
  FT: 'full time',
  AET: 'after extra time',
}

/** A match's clock as a screen reader says it. */
export function spokenClock(clock: string): string {
  const [, minute, added] = /^(\d+)(?:\+(\d+))?'$/.exec(clock) ?? []
  if (minute && added) return `${minute} plus ${minutes(added)}`
  if (minute) return minutes(minute)
  const left = /^(\d+)m$/.exec(clock)?.[1]
  return left ? `starts in ${minutes(left)}` : (lookUp(spokenPhases, clock) ?? clock)
}

/** What is left of a clock while the match's scores are hidden: its state, and no digit. */
export function shieldedClock(state: MatchState, clock?: string): string | undefined {
  if (state === 'scheduled') return clock
  if (state === 'live') return 'Live'
  if (clock && isWords(clock)) return clock
  return state === 'break' ? 'Break' : 'Final'
}

/** A clock that tells a state, not a time. */
export function isWords(clock: string): boolean {
  return !/\d/.test(clock)
}

function minutes(count: string): string {
  return `${count} ${Number(count) === 1 ? 'minute' : 'minutes'}`
}
