/*
 * Pins the wording of plays, rounds, period labels and countdowns, and the number of seconds a
 * match is expected to last. Most cases are tables that set an input beside its expected result
 * and map the whole list through one function, so a failure shows every row at once. Small helpers
 * build an incident or a match from a few overridden fields, which leaves each case with just the
 * values that decide its outcome.
 */
import { describe, expect, test } from 'vitest'
import { kickOff, match } from '../../testing/match'
import type { Event } from '../model/Event'
import type { Incident } from '../model/Incident'
import type { Sport } from '../model/Sport'
import { Countdown } from './Countdown'
import { MatchLength } from './MatchLength'
import { PeriodSportRenderer } from './PeriodSportRenderer'
import { PeriodText } from './PeriodText'
import { RoundLabel } from './RoundLabel'

describe('plays', () => {
  const play = (fields: Partial<Incident>): Incident => ({
    id: 'p',
    type: 'score',
    minute: 0,
    side: 'home',
    ...fields,
  })

  test('a play is named by its points and its detail', () => {
    const badges = (sport: Sport, ...plays: Partial<Incident>[]) =>
      plays.map((fields) => PeriodSportRenderer.playBadge(play(fields), sport)).join(' ')
    const turnover: Partial<Incident> = { type: 'turnover' }
    // Five is left out on purpose of coverage by value: 4 and 6 tell the sports apart, as 6 is a
    // touchdown in American football but plain PTS in basketball.
    const points = [1, 2, 3, 4, 6].map((value) => ({ points: value }))
    expect(badges('basketball', ...points, {}, turnover)).toBe('FT 2PT 3PT PTS PTS PTS TO')
    // The detail outranks the points: without it, 2 points would read 2PT.
    expect(badges('basketball', { points: 2, detail: 'Alley-oop Dunk shot' })).toBe('DUNK')
    expect(badges('american-football', ...points, {})).toBe('XP SAF FG PTS TD PTS')
    expect(badges('american-football', { points: 2, detail: 'Two-point conversion' })).toBe('2PT')
    // The detail is matched with its capitals. In lower case it isn't recognised, so the 2 points
    // decide and give SAF.
    expect(badges('american-football', { points: 2, detail: 'two-point conversion' })).toBe('SAF')
    expect(badges('american-football', { ...turnover, detail: 'Interception' }, turnover)).toBe('INT FUM')
    expect(badges('baseball', ...points.slice(0, 2), {})).toBe('1 RUN 2 RUNS PTS')
    expect(badges('ice-hockey', { points: 1 })).toBe('PTS')
    expect(badges('football', { type: 'goal' })).toBe('')
  })

  test('a play is placed by its segment, else by its period', () => {
    const segments = [
      { index: 2, label: '', status: 'finished' },
      { index: 5, label: 'OT', status: 'live' },
    ] as const
    const line = (fields: Partial<Incident>) =>
      PeriodSportRenderer.playLine(play({ points: 3, ...fields }), 'american-football', segments)
    // Segment 5 is found by its index, as the list holds just two entries. Segment 1 below has no
    // entry, so the play gets no place at all.
    expect(line({ segment: 5, clock: '4:15' })).toBe('FG OT 4:15')
    expect(line({ segment: 1 })).toBe('FG')
    expect(line({ period: 2 })).toBe('FG Q2')
    expect(line({ period: 4 })).toBe('FG Q4')
    // The period wins over the segment: four quarters come off period 6, which leaves the second
    // overtime, though segment 5 is labelled OT.
    expect(line({ period: 6, segment: 5 })).toBe('FG 2OT')
  })
})

test('a match is expected to last as long as its sport, its days and its session say', () => {
  const length = (sport: Sport, overrides: Partial<Event> = {}) => {
    const event = match(sport, 'scheduled', overrides as Parameters<typeof match>[2])
    return [MatchLength.expected(event), MatchLength.firstDay(event)]
  }
  const playDates = ['2026-10-17', '2026-10-18', '2026-10-19', '2026-10-20', '2026-10-21']
  // Five play dates put the last day four days after the first: 4 × 86,400 + 27,000 = 372,600
  // seconds.
  expect(length('cricket', { format: 'test', playDates })).toEqual([27_000 + 4 * 86_400, 27_000])
  // An empty list counts as one day, not as minus one.
  expect(length('cricket', { playDates: [] })).toEqual([27_000, 27_000])
  expect(length('cricket', { format: 'odi' })).toEqual([28_800, 28_800])
  expect(length('basketball')).toEqual([9000, 9000])
  expect(length('formula-1', { round: 'Race' })).toEqual([7200, 7200])
  expect(length('esports')).toEqual([undefined, undefined])
})

test('a round in few words and in more', () => {
  // Each row is the input, its short form and its long form. A number must be above zero and end
  // the text, so "- 0" and a trailing space leave the round as it came. A fraction has to be a
  // power of two: 1/1024 gives 2 × 1024 = 2048, while 1/3 and 1/2048 stay.
  const rounds: [string | undefined, string | undefined, string | undefined][] = [
    [undefined, undefined, undefined],
    ['', '', ''],
    ['Regular Season - 08', 'MW 8', 'matchweek 8'],
    ['Regular Season - 8 ', 'Regular Season - 8 ', 'Regular Season - 8 '],
    ['League Stage - 4', 'MD 4', 'League stage, matchday 4'],
    ['League Phase - 1', 'MD 1', 'League phase, matchday 1'],
    ['Group Stage - 0', 'Group Stage - 0', 'Group Stage - 0'],
    ['Round 2 Stage - 1', 'Round 2 Stage - 1', 'Round 2 Stage - 1'],
    ['1/2-final', 'Semi-finals', 'Semi-finals'],
    ['1/4-finals', 'Quarter-finals', 'Quarter-finals'],
    ['1/1024-Finals', 'Round of 2048', 'Round of 2048'],
    ['1/3-finals', '1/3-finals', '1/3-finals'],
    ['1/2048-finals', '1/2048-finals', '1/2048-finals'],
    ['regular-season', undefined, undefined],
    ['post-season', 'Playoffs', 'Playoffs'],
    ['play-in', 'Play in', 'Play in'],
    ['--', '--', '--'],
    ['Quarter-finals', 'Quarter-finals', 'Quarter-finals'],
  ]
  expect(rounds.map(([round]) => [round, RoundLabel.short(round), RoundLabel.long(round)])).toEqual(rounds)
})

test('a period label in words', () => {
  const labels = ['Q3', 'Bot 5th', 'q3', 'Map 2', '', undefined]
  const words = ['Third quarter', 'Bottom of the 5th', 'q3', 'Map 2', '', undefined]
  expect(labels.map(PeriodText.long)).toEqual(words)
})

test('a countdown rounds up to whole minutes before it splits them', () => {
  // 59.5 minutes become 60 and so "1h 0m"; 86,370 seconds are 1439.5 minutes, which become 1440
  // and so "1d 0h". From a day on, minutes are dropped.
  const left = [0, 30, 59.5 * 60, 134 * 60, 86_370, 52 * 3600]
  const words = [undefined, '1m', '1h 0m', '2h 14m', '1d 0h', '2d 4h']
  expect(left.map((seconds) => Countdown.text(kickOff + seconds * 1000, kickOff))).toEqual(words)
})
