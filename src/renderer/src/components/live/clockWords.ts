import { lookUp } from '../../../../core/base/lookUp'
import { spokenFigures, spokenHalfInning, spokenPeriodClock } from '../../../../core/content/islandSpeech'
import { CricketScore } from '../../../../core/renderers/CricketScore'
import { WeekTimeStatus } from '../../../../core/ui/following/WeekTimeStatus'

/** Stands for the score of a cricket side without an innings. */
export const yetToBat = '–'

export type MatchState = 'live' | 'break' | 'finished' | 'scheduled'

const spokenPhases: Record<string, string> = {
  HT: 'half time',
  FT: 'full time',
  'FT pens': 'full time, penalties',
  AET: 'after extra time',
}

/** A match's clock as a screen reader says it. */
export function spokenClock(clock: string): string {
  const [, minute, added] = /^(\d+)(?:\+(\d+))?'$/.exec(clock) ?? []
  if (minute && added) return `${minute} plus ${minutes(added)}`
  if (minute) return minutes(minute)
  const left = /^(\d+)m$/.exec(clock)?.[1]
  if (left) return `starts in ${minutes(left)}`
  // Who won follows.
  if (/\d (pens|kicks)$/.test(clock)) return 'full time'
  const plain = () => CricketScore.spoken(WeekTimeStatus.spoken(clock))
  const words = spokenHalfInning(clock) ?? spokenPeriodClock(clock) ?? plain()
  return lookUp(spokenPhases, clock) ?? spokenFigures(words)
}

/** How a match ended, unless the sentence that follows says it. */
export function spokenEnd(clock: string, outcome = ''): string | undefined {
  const said = outcome.toLowerCase().split(/\W+/)
  return said.includes(clock.toLowerCase()) ? undefined : spokenClock(clock)
}

/** "Northgate 2", in cricket "Northgate 60 for 2" and "Southport yet to bat" */
export function spokenSide({ name, score = '' }: { name: string; score?: string | undefined }): string {
  return `${name} ${CricketScore.spoken(score)}`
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
