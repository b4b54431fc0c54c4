import { lookUp } from '../../../../core/base/lookUp'
import {
  spokenFigures,
  spokenHalfInning,
  spokenMinutes,
  spokenPeriodClock,
} from '../../../../core/content/islandSpeech'
import { counted } from '../../../../core/content/statNumbers'
import { CricketScore } from '../../../../core/renderers/CricketScore'
import { RenderText } from '../../../../core/text/RenderText'
import { WeekTimeStatus } from '../../../../core/ui/following/WeekTimeStatus'

/** Stands for the score of a cricket side without an innings. */
export const yetToBat = RenderText.dash

export type MatchState = 'live' | 'break' | 'finished' | 'scheduled'

const spokenPhases: Record<string, string> = {
  HT: 'half time',
  FT: 'full time',
  'FT pens': 'full time, penalties',
  AET: 'after extra time',
}

/** A match's clock as a screen reader says it. */
export function spokenClock(clock: string): string {
  const left = /^(\d+)m$/.exec(clock)?.[1]
  if (left) return `starts in ${counted(Number(left), 'minute')}`
  // Who won follows.
  if (/\d (pens|kicks)$/.test(clock)) return 'full time'
  const known = lookUp(spokenPhases, clock) ?? spokenMinutes(clock)
  if (known) return known
  const period = spokenHalfInning(clock) ?? spokenPeriodClock(clock)
  return spokenFigures(period ?? CricketScore.spoken(WeekTimeStatus.spoken(clock)))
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
