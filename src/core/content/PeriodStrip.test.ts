/*
 * Checks which periods or sets make it into the strip, which one is marked as current and which
 * ones carry a label. Cases write a strip as short strings through cellsOf, and played builds
 * matches whose numbers reveal the place of each period.
 */
import { expect, it } from 'vitest'
import { match } from '../../testing/match'
import type { Event, Phase } from '../model/Event'
import type { Segment } from '../model/Segment'
import type { Sport } from '../model/Sport'
import { PeriodStrip } from './PeriodStrip'

/** "Q1* 20-18": the star marks the current one; a label shows only past regulation. */
function cellsOf(event: Event): string[] | undefined {
  // No strip gives undefined and not an empty list.
  return PeriodStrip.make(event)?.cells.map(
    ({ label, showsLabel, home, away, isCurrent, tiebreak }) =>
      `${showsLabel ? `${label} ` : ''}${home}-${away}${tiebreak === undefined ? '' : `(${tiebreak})`}${isCurrent ? '*' : ''}`,
  )
}

function played(sport: Sport, phase: Phase, labels: string[], periodLabel = labels.at(-1)): Event {
  // The home number is the period's position, so "2-1" can only be the third. Every segment reads
  // live, which leaves the status label as the only sign of the current one.
  const segments = labels.map(
    (label, i): Segment => ({ index: i + 1, label, home: i, away: 1, status: 'live' }),
  )
  // The order of the answer is not that of play.
  return match(sport, phase, { segments: segments.reverse(), status: { periodLabel } })
}

it('marks the period that the status names, and labels overtime alone', () => {
  const quarters = ['Q1', 'Q2', 'Q3', 'Q4', 'OT']
  const overtime = played('basketball', 'live', quarters)
  expect(cellsOf(overtime)).toEqual(['0-1', '1-1', '2-1', '3-1', 'OT 4-1*'])
  expect(PeriodStrip.make(overtime)?.spoken).toBe(
    'Periods: first quarter 0 to 1, second quarter 1 to 1, third quarter 2 to 1, fourth quarter 3 to 1, overtime 4 to 1',
  )
  // The label still names Q1, but at a break nothing is being played and no star is set.
  expect(cellsOf(played('basketball', 'break', ['Q1']))).toEqual(['0-1'])
  expect(cellsOf(played('ice-hockey', 'finished', ['1st', '2nd', '3rd', 'OT']))?.at(-1)).toBe('OT 3-1')
  // Volleyball has five regular sets, so the fifth has no label, while the fourth period of ice
  // hockey does.
  expect(cellsOf(played('volleyball', 'live', ['S1', 'S2', 'S3', 'S4', 'S5']))?.at(-1)).toBe('4-1*')
})

it('keeps the last six periods that have both numbers', () => {
  // Of seven periods the oldest is dropped, so the strip begins with the second one, "1-1".
  const long = played('basketball', 'live', ['Q1', 'Q2', 'Q3', 'Q4', 'OT', '2OT', '3OT'])
  expect(cellsOf(long)).toHaveLength(6)
  expect(cellsOf(long)?.[0]).toBe('1-1')
  // Without the away number no period is complete, and the whole strip goes.
  const segments = long.segments.map(({ away, ...segment }) => segment)
  expect(cellsOf({ ...long, segments })).toBeUndefined()
})

it('shows the games of each set of a tennis match', () => {
  // The bracket shows the points of the tiebreak's loser, 3 here and not 7.
  const segments: Segment[] = [
    { index: 1, label: 'Set 1', home: 7, away: 6, status: 'finished', text: { home: '7(7)', away: '6(3)' } },
    { index: 2, label: 'Set 2', home: 3, away: 6, status: 'finished' },
    { index: 3, label: 'Set 3', home: 3, away: 2, status: 'live' },
  ]
  const live = match('tennis', 'live', { segments })
  expect(cellsOf(live)).toEqual(['7-6(3)', '3-6', '3-2*'])
  expect(PeriodStrip.make(live)?.spoken).toBe('Sets: 7–6, 3–6, 3–2')
  expect(cellsOf(match('tennis', 'break', { segments }))?.at(-1)).toBe('3-2')
  expect(cellsOf(match('tennis', 'finished'))).toBeUndefined()
})

it('has no strip for other sports, nor outside of play', () => {
  for (const sport of ['football', 'esports', 'cricket', 'baseball', 'formula-1'] as const) {
    expect(cellsOf(played(sport, 'live', ['1']))).toBeUndefined()
  }
  // The period has numbers, but a postponed match does not count as begun.
  expect(cellsOf(played('basketball', 'postponed', ['Q1']))).toBeUndefined()
})
