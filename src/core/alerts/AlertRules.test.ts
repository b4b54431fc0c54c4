/*
 * Checks which alerts the change from one copy of a match to the next raises, and in what order.
 * Each case builds two copies with `match`, hands them to `AlertRules` and compares a short
 * reading of the result: kind and detail, or the stage of a football goal. No case passes a
 * `GoalTrail`, so football goes by the two copies alone. Ended periods and cricket breaks are
 * tested directly, without the candidates around them.
 */
import { describe, expect, it } from 'vitest'
import { incident } from '../../testing/MatchStory'
import { match } from '../../testing/match'
import type { Event, EventStatus } from '../model/Event'
import { allSport, type Sport } from '../model/Sport'
import { AlertRules } from './AlertRules'

/**
 * An absent detail is dropped, so a result reads `final` and a lead `leadChange 2-1`.
 */
const kinds = (previous: Event, current: Event) =>
  AlertRules.candidates(previous, current).map(({ kind, detail }) => [kind, detail].filter(Boolean).join(' '))

it.each(allSport)('%s: nothing comes of an unchanged match, and a walkover has no start', (sport) => {
  // Formula 1 raises its `final` only once a finished match has results, so every sport is given
  // some.
  const results = [{ driver: { id: 'fo:dr:1', name: 'Ada First' } }]
  const finished = match(sport, 'finished', { results })
  expect(kinds(finished, finished)).toEqual([])
  const final = { football: 'fullTime', esports: 'seriesResult' }[sport as string] ?? 'final'
  expect(kinds(match(sport), finished)).toEqual([final])
  // Only the count is checked, as the start is called `kickoff` in football, `matchLive` in
  // esports and `start` elsewhere.
  expect(kinds(match(sport), match(sport, 'break'))).toHaveLength(1)
})

describe('the period that ended', () => {
  const live = (periodLabel?: string): EventStatus => ({ phase: 'live', ...(periodLabel && { periodLabel }) })
  const pause: EventStatus = { phase: 'break' }
  const level = { home: 9, away: 9 }
  const decided = { home: 9, away: 8 }

  // A row without a fifth value expects undefined. After Q4 the score decides: a break at 9-9
  // still ends a period, while 9-8 or an empty score gives none.
  it.each<[Sport, string, EventStatus, Event['score'], string?]>([
    ['basketball', 'Q1', pause, decided, 'Q1'],
    ['basketball', 'Q1', live('Q2'), decided, 'Q1'],
    ['basketball', 'Q1', live('Q1'), decided],
    ['basketball', 'Q1', live(), decided],
    ['basketball', 'Q1', { phase: 'break', detail: 'Delayed' }, decided],
    ['basketball', 'Half', live('Q3'), decided],
    ['basketball', 'Int.', live('Q3'), decided],
    ['basketball', 'Q4', pause, level, 'Q4'],
    ['basketball', 'Q4', pause, decided],
    ['basketball', 'Q4', pause, {}],
    ['american-football', '3OT', pause, decided],
    ['american-football', '2H', pause, decided, '2H'],
    ['ice-hockey', 'OT', pause, decided],
    ['ice-hockey', '2nd', pause, decided, '2nd'],
    ['rugby', '2nd half', pause, decided],
    ['handball', '1st half', pause, decided, '1st half'],
    ['volleyball', 'Q4', pause, decided, 'Q4'],
  ])('%s: %s, then %j at %j', (sport, periodLabel, status, score, ended) => {
    const before = match(sport, 'live', { score, status: { periodLabel } })
    expect(AlertRules.endedPeriod(before, match(sport, status.phase, { score, status }))).toBe(ended)
  })
})

// A key holds word, day and innings. The detail `Day 2: lead` gives `Day 2`, while `Day off` has
// no number and leaves the day empty. Coming from a break for tea, `Stumps` has a key but `Innings
// break` has none.
it.each<[EventStatus, Partial<EventStatus>, string?]>([
  [{ phase: 'live', periodLabel: 'Day 2' }, { periodLabel: 'Stumps' }, 'Stumps|Day 2|2'],
  [
    { phase: 'break', periodLabel: 'Tea' },
    { periodLabel: 'Stumps', detail: 'Day 2: lead' },
    'Stumps|Day 2|2',
  ],
  [{ phase: 'break', periodLabel: 'Tea' }, { periodLabel: 'Stumps', detail: 'Day off' }, 'Stumps||2'],
  [{ phase: 'live' }, { periodLabel: 'Innings break' }, 'Innings break||2'],
  [{ phase: 'break', periodLabel: 'Stumps' }, { periodLabel: 'Stumps' }],
  [{ phase: 'break', periodLabel: 'Tea' }, { periodLabel: 'Innings break' }],
  [{ phase: 'live' }, { periodLabel: 'Tea' }],
])('cricket: from %j to a break %j', (before, status, key) => {
  // One innings for each side makes the 2 that ends every expected key.
  const segments: Event['segments'] = [
    { index: 1, label: '', status: 'finished', text: { home: '205', away: '12/1' } },
  ]
  const current = match('cricket', 'break', { status, segments })
  expect(AlertRules.cricketBreak(match('cricket', before.phase, { status: before }), current)?.key).toBe(key)
})

describe('football', () => {
  const goal = incident('goal', 12, 'Lind')
  const live = (home: number, members: Parameters<typeof match>[2] = {}) =>
    match('football', 'live', { score: { home, away: 0 }, ...members })
  // A candidate without a stage is read by its kind, which is how a plain `goal` or `fullTime`
  // shows up.
  const stages = (previous: Event, current: Event) =>
    AlertRules.candidates(previous, current).map(({ kind, goalStage = kind }) => goalStage)

  it('goes by the score where it has no scorer, and waits for no score where it has one', () => {
    expect(stages(live(0), live(1))).toEqual(['scoreFirst'])
    // The score rose by two and one row names a scorer, so one goal is left for the score to tell.
    expect(stages(live(0), live(2, { incidents: [goal] }))).toEqual(['goal', 'scoreFirst'])
    expect(stages(live(0), live(0, { incidents: [goal] }))).toEqual(['goal'])
    // The score catches up with a goal that was told.
    expect(stages(live(0, { incidents: [goal] }), live(1, { incidents: [goal] }))).toEqual([])
    expect(stages(live(1), live(0))).toEqual(['disallowed'])
  })

  it('tells the last goal before the end of the match', () => {
    // The earlier copy is still in play, which lets the rise count although this one is finished.
    const finished = match('football', 'finished', { score: { home: 1, away: 0 } })
    expect(stages(live(0), finished)).toEqual(['scoreFirst', 'fullTime'])
  })

  it('leaves the kicks of a shoot-out alone', () => {
    const status = { periodLabel: 'PEN' }
    const kick = incident('penaltyGoal', 120, 'Lind')
    expect(stages(live(1, { status }), live(0, { status }))).toEqual([])
    expect(stages(live(0, { status }), live(1, { status, incidents: [kick] }))).toEqual([])
  })
})

// From 1-1 to 1-0 the home side comes to lead, but its own goals stay at 1, so it took nothing.
it.each([
  [[0, 0], [0, 1], ['leadChange 0-1']],
  [[1, 1], [2, 1], ['leadChange 2-1']],
  [[1, 0], [1, 2], ['leadChange 1-2']],
  [[1, 0], [2, 0], []],
  // The visitors' goal was taken back.
  [[1, 1], [1, 0], []],
])('ice hockey tells who takes the lead: %j, then %j', (before, after, expected) => {
  const at = ([home, away]: number[]) => match('ice-hockey', 'live', { score: { home, away } })
  expect(kinds(at(before), at(after))).toEqual(expected)
})
