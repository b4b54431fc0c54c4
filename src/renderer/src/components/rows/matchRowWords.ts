/*
 * Makes the words a row shows and the sentence its button speaks. Both take score and clock
 * through `shownScore` and `liveClock`, so the results shield treats them alike for eye and ear. A
 * match without a state counts as scheduled throughout.
 */
import { fixture } from '../identity/fixture'
import { shieldedClock, spokenClock, spokenSide, yetToBat } from '../live/clockWords'
import type { RowMatch, RowReminder } from './MatchRowProps'

export const RowCopy = {
  hidden: 'Hidden',
  fullTime: 'Full time',
}

/** The row in one sentence. */
export function rowLabel(match: RowMatch): string {
  return listed([fixture(match.home, match.away), match.competition, spokenStatus(match), match.caption])
}

export function isInPlay({ state }: RowMatch): boolean {
  return state === 'live' || state === 'break'
}

/** The live clock, or what the results shield leaves of it. */
export function liveClock(match: RowMatch): string | undefined {
  const { state = 'scheduled', clock, scoresHidden } = match
  if (!isInPlay(match)) return undefined
  return scoresHidden ? shieldedClock(state, clock) : clock
}

export function shownScore({ state = 'scheduled', score, scoresHidden }: RowMatch): RowMatch['score'] {
  return state === 'scheduled' || scoresHidden ? undefined : score
}

/** "2–1"; in cricket "60/2" until both sides have batted. */
export function scoreText({ home, away }: NonNullable<RowMatch['score']>): string {
  // Without the filter, "60/2" against a side yet to bat would end in a dash and a placeholder.
  return [home, away].filter((score) => score !== yetToBat).join('–')
}

export function bellTitle({ reminder, reminderMuted, reminderLabel }: RowReminder): string {
  // Muted comes first, so it also overrides a label passed in.
  if (reminderMuted) return 'Muted'
  return reminderLabel ?? (reminder ? 'Reminder on' : 'Remind me')
}

export function bellLabel({ home, away }: RowMatch): string {
  return `Remind me about ${fixture(home, away)}`
}

function spokenStatus(match: RowMatch): string {
  const { home, away, state = 'scheduled', when, time, note, scoresHidden } = match
  if (state === 'scheduled') {
    // A note replaces the time and takes a comma, "Today, Postponed"; a time reads on without one,
    // "Today at 17:45".
    return note ? listed([when, note]) : listed([when, time && `at ${time}`], ' ')
  }
  const score = shownScore(match)
  const clock = liveClock(match)
  return listed([
    ...(score
      ? [spokenSide({ ...home, score: score.home }), spokenSide({ ...away, score: score.away })]
      : [scoresHidden && 'scores hidden']),
    clock && spokenClock(clock).toLowerCase(),
    state === 'finished' && spokenClock(note || 'FT'),
  ])
}

/**
 * Drops empty strings as well as false and undefined, so a missing part leaves no stray separator.
 */
function listed(parts: readonly (string | false | undefined)[], separator = ', '): string {
  return parts.filter(Boolean).join(separator)
}
