import { lookUp } from '../../../../core/base/lookUp'
import {
  spokenHalfInning,
  spokenMinutes,
  spokenPeriodClock,
  spokenTennisPoints,
} from '../../../../core/content/islandSpeech'
import { counted } from '../../../../core/content/statNumbers'
import { CricketScore } from '../../../../core/renderers/CricketScore'
import { RenderText } from '../../../../core/text/RenderText'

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
  return (
    lookUp(spokenPhases, clock) ??
    spokenMinutes(clock) ??
    spokenHalfInning(clock) ??
    spokenPeriodClock(clock)?.replace(RenderText.dash, ' to ') ??
    spokenTennisPoints(clock) ??
    CricketScore.spoken(clock)
  )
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
