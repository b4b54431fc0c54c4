import { fixture } from '../identity/fixture'
import { shieldedClock, spokenClock, spokenSide } from '../live/clockWords'
import type { PlateMatch } from './PlateMatch'

/** The tooltip of every Watch later toggle. */
export const watchLaterTitle = 'Watch later hides the score until you mark it watched.'

export function watchLaterLabel(match: PlateMatch): string {
  return `Watch later for ${fixture(match.home, match.away)}`
}

export function openTeamLabel(name: string): string {
  return `Open ${name}`
}

export const barMoveHint = 'Drag to move the bar.'

/** The plate in one sentence. */
export function plateLabel(match: PlateMatch): string {
  const { home, away, state, clock, outcome, scoresHidden } = match
  if (state === 'scheduled') {
    const start = listed([match.day, match.kickoff && `at ${match.kickoff}`], ' ')
    const spokenStart = start.charAt(0).toLowerCase() + start.slice(1)
    return listed([fixture(home, away), spokenStart, clock && spokenClock(clock)])
  }
  if (scoresHidden) {
    return listed([fixture(home, away), 'scores hidden', spokenClock(shownClock(match)!).toLowerCase()])
  }
  const hasScores = home.score !== undefined && away.score !== undefined && !isLetter(home.score)
  const scores = hasScores ? [home, away].map(spokenSide) : [fixture(home, away)]
  return listed([...scores, clock && spokenClock(clock), outcome])
}

/** "W", "L" or "D" of a match without figures, whose outcome is said in words. */
function isLetter(score: string): boolean {
  return /^[A-Z]$/.test(score)
}

/** The score bar's tooltip: what the plate has no room for. */
export function barCaption(match: PlateMatch): string {
  const { period, competition, detail, outcome, scoresHidden } = match
  const parts = listed(scoresHidden ? [competition] : [period, competition, outcome ?? detail])
  return listed([parts, barMoveHint], '. ')
}

/** How long the longer score is, when the bar must make room for it. */
export function widestScore({ home, away, state, scoresHidden }: PlateMatch): '2' | '3' | '4' | undefined {
  if (scoresHidden || state === 'scheduled') return undefined
  const longest = Math.max(...[home, away].map(({ score = '' }) => [...score].length))
  if (longest >= 4) return '4'
  return longest === 3 ? '3' : longest === 2 ? '2' : undefined
}

/** The clock, or what the results shield leaves of it. */
export function shownClock({ state, clock, scoresHidden }: PlateMatch): string | undefined {
  return scoresHidden ? shieldedClock(state, clock) : clock
}

function listed(parts: readonly (string | undefined)[], separator = ', '): string {
  return parts.filter(Boolean).join(separator)
}
