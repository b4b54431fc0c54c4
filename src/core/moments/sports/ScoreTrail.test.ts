/*
 * Checks which runs and lead changes ScoreTrail.step reports and what trail it hands on. Matches
 * are written as short texts; follow turns them into events and feeds each step the trail of the
 * one before, and news reduces the steps to words that a table can compare. The last test calls
 * step directly, to look at the trail itself at the start, after a gap and at the end.
 */
import { expect, it } from 'vitest'
import { match } from '../../../testing/match'
import type { Event, Phase } from '../../model/Event'
import { ScoreTrail, type TrailStep } from './ScoreTrail'

const late = new Set(['2nd half', 'ET'])

/**
 * The parts are score, period label and phase, split at " | ". What is left out means live play in
 * the second half, so a bare "8-6" counts as late.
 */
function copy(text: string): Event {
  const [score, periodLabel = '2nd half', phase = 'live'] = text.split(' | ') as [string, string?, Phase?]
  const [home, away] = score.split('-').map(Number) as [number, number]
  return match('handball', phase, { score: { home, away }, status: { periodLabel } })
}

/** Follows a match from score to score, as ticks do. */
function follow(...copies: string[]): TrailStep[] {
  const events = copies.map(copy)
  let trail: ScoreTrail | undefined
  // Without the first copy the index points one back, so events[index] is the copy before current.
  // A list of n copies gives n - 1 results, and the index also serves as the time.
  return events.slice(1).map((current, index) => {
    const step = ScoreTrail.step(events[index]!, current, trail, late, 'Pens', 'Pens', index)
    trail = step.trail
    return step
  })
}
/**
 * A lead change reads as its side, a run as "home 3", and a step with nothing to report as "-".
 */
const news = (steps: TrailStep[]) =>
  steps.map(({ run, leadChange }) => leadChange ?? (run ? `${run.side} ${run.goals}` : '-'))

// In the case of the tie, 19-20 makes away the leader, 20-20 leaves that as it is, and 21-20 then
// differs from it and is told as "home". In the case that begins in the first half, the lead
// passes to home at 7-6 untold but is stored, so 8-6 tells only the run of 2 + 1 goals.
it.each([
  [
    'a run is told once, at its third goal',
    [
      '4-5 | 1st half',
      '5-5 | 1st half',
      '6-5 | 1st half',
      '7-5 | 1st half',
      '8-5 | 1st half',
      '8-6 | 1st half',
    ],
    ['-', '-', 'home 3', '-', '-'],
  ],
  ['a run may come in one go', ['5-5', '8-5'], ['home 3']],
  [
    'a goal of the other side starts a run of its own',
    ['9-5', '11-5', '11-6', '12-6', '12-9'],
    ['-', '-', '-', 'away 3'],
  ],
  ['a tick in which both score ends the run', ['5-5', '7-5', '8-6', '9-6', '10-6'], ['-', '-', '-', '-']],
  ['a lead changes over a tie', ['19-20', '20-20', '21-20'], ['-', 'home']],
  [
    'not before the second half, nor later for then',
    ['5-6 | 1st half', '7-6 | 1st half', '8-6'],
    ['-', 'home 3'],
  ],
  ['a lead change takes the place of its run', ['10-11', '13-11', '14-11'], ['home', '-']],
  [
    'a correction tells nothing and ends the run',
    ['10-10', '12-10', '11-10', '12-10', '13-10'],
    ['-', '-', '-', '-'],
  ],
  ['nor one of the other side, whoever else scored', ['10-12', '13-11'], ['-']],
  ['nothing is told of penalties', ['10-10', '14-10 | Pens', '14-18 | Pens'], ['-', '-']],
])('%s', (_, copies, expected) => expect(news(follow(...copies))).toEqual(expected))

it('the trail starts with the match, starts over after a missed tick and ends with it', () => {
  const begun = ScoreTrail.step(
    copy('0-0 | - | scheduled'),
    copy('1-0'),
    undefined,
    late,
    'Pens',
    'Pens',
    9,
  ).trail
  // The match was not in play before, so the trail starts from the current score: the leader is
  // known, but the goal that led to 1-0 is not counted as a run.
  expect(begun).toEqual({
    at: { home: 1, away: 0 },
    leader: 'home',
    runGoals: 0,
    runPlayed: false,
    seenAt: 9,
  })
  // This trail stands at 12-10 while the next step starts from 13-10. Its two goals must not
  // count, or the goal to 14-10 would make a run of three; the count starts over at 1 instead.
  const stale: ScoreTrail = {
    at: { home: 12, away: 10 },
    runSide: 'home',
    runGoals: 2,
    runPlayed: false,
    seenAt: 1,
  }
  const step = ScoreTrail.step(copy('13-10'), copy('14-10'), stale, late, 'Pens', 'Pens', 9)
  expect([step.run, step.trail?.runGoals]).toEqual([undefined, 1])
  // A finished match gives an empty step, without even a trail.
  expect(
    ScoreTrail.step(copy('13-10'), copy('14-10 | - | finished'), stale, late, 'Pens', 'Pens', 9),
  ).toEqual({})
})
