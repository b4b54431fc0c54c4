/*
 * Pins down the text at the bar's right end and the words a screen reader says for it. A table
 * runs through sports and phases, and each case is read with scores shown, with scores hidden and
 * aloud. Later tests speak countdowns and period clocks directly, then the whole bar, starting
 * from one football content that each of them copies with changes. The registry and the fixed time
 * are shared and nothing here alters them.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import type { Event, Phase } from '../model/Event'
import type { Segment } from '../model/Segment'
import type { Sport } from '../model/Sport'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { IslandContent } from './IslandContent'

const registry = new RendererRegistry()
/**
 * One hour after the kick-off. The clock reads the time only in phases other than live, break and
 * finished, so here it can touch just the scheduled and postponed cases.
 */
const now = kickOff + 3_600_000

/**
 * Folds the text and the running flag into one string, so that a case in the table checks both at
 * once: "HT" stands still, "2H ▸" runs.
 */
function tailOf(event: Event, hidesScores = false): string {
  const { text, isRunning } = IslandContent.clock(
    event,
    registry.renderer(event.sport),
    'UTC',
    now,
    hidesScores,
  )
  return isRunning ? `${text} ▸` : text
}

/**
 * One live segment with the games or points so far. Tennis needs it: "Match tiebreak 9–8" is too
 * wide for the tail, so the games of the set, "3–2", take its place.
 */
const playing = (home: number, away: number): Segment[] => [
  { index: 2, label: '', home, away, status: 'live' },
]

// Sport, phase, status; the tail with scores shown (▸ while it runs), hidden, and as it is spoken; the parts played.
const cases: [Sport, Phase, Partial<Event['status']>, string, string, string, Segment[]?][] = [
  ['football', 'live', { clock: "45+2'" }, "45+2' ▸", 'Live ▸', '45 plus 2 minutes'],
  ['football', 'live', { clock: "1'" }, "1' ▸", 'Live ▸', '1 minute'],
  ['football', 'break', { periodLabel: 'HT', detail: 'Late' }, 'HT', 'HT', 'half time'],
  ['football', 'break', { periodLabel: 'ET' }, 'ET', 'Live ▸', 'ET'],
  ['football', 'break', { detail: 'Interrupted' }, 'Interrupted', 'Live ▸', 'Interrupted'],
  ['football', 'break', { detail: 'Floodlight failure' }, 'Break', 'Live ▸', 'Break'],
  ['football', 'finished', { detail: 'Penalties' }, 'FT pens', 'FT', 'full time, penalties'],
  ['football', 'finished', { detail: 'Walkover' }, 'FT', 'FT', 'full time'],
  ['esports', 'live', { periodLabel: 'Map 2' }, 'Map 2 ▸', 'Live ▸', 'Map 2', playing(11, 8)],
  ['esports', 'break', { periodLabel: 'Map 2' }, 'Map 2 ▸', 'Live ▸', 'Map 2'],
  ['esports', 'finished', { detail: 'Forfeit' }, 'Final', 'Final', 'final'],
  ['basketball', 'live', { periodLabel: 'Q3', clock: '7:42' }, 'Q3 7:42 ▸', 'Live ▸', 'third quarter, 7:42'],
  ['basketball', 'live', { periodLabel: 'Second OT', clock: '0:42' }, '0:42 ▸', 'Live ▸', '0:42'],
  ['basketball', 'break', { periodLabel: 'Q1' }, 'End Q1', 'Live ▸', 'end of first quarter'],
  ['basketball', 'break', { periodLabel: '4OT' }, 'End 4OT', 'Live ▸', 'End 4OT'],
  ['american-football', 'break', { detail: 'Weather delay' }, 'Weather delay', 'Live ▸', 'Weather delay'],
  ['american-football', 'break', { detail: 'Delayed 45 min' }, 'Break', 'Live ▸', 'Break'],
  ['ice-hockey', 'live', { periodLabel: '2nd', clock: '12:00' }, '2nd ▸', 'Live ▸', 'second period'],
  ['cricket', 'live', { clock: '26.2 ov' }, '26.2 ov ▸', 'Live ▸', '26.2 overs'],
  ['cricket', 'live', { clock: '126.2 overs left' }, '126.2 ▸', 'Live ▸', '126.2'],
  ['cricket', 'break', { periodLabel: 'Stumps' }, 'Stumps', 'Live ▸', 'Stumps'],
  ['cricket', 'break', { periodLabel: 'Innings break' }, 'Break', 'Live ▸', 'Break'],
  ['rugby', 'live', { periodLabel: '2nd half' }, '2H ▸', 'Live ▸', 'second half'],
  ['rugby', 'break', { periodLabel: 'Half time' }, 'HT', 'HT', 'half time'],
  ['rugby', 'finished', { detail: 'AET' }, 'AET', 'FT', 'full time, after extra time'],
  ['volleyball', 'live', { periodLabel: 'Set 3' }, 'S3 ▸', 'Live ▸', 'set 3', playing(23, 21)],
  ['volleyball', 'finished', {}, 'FT', 'FT', 'full time'],
  [
    'baseball',
    'live',
    { periodLabel: 'Bottom 5th', clock: '2 out' },
    'B5 · 2 out ▸',
    'Live ▸',
    'bottom of the 5th, 2 out',
  ],
  ['baseball', 'live', { periodLabel: 'Top 11th' }, 'T11 ▸', 'Live ▸', 'top of the 11th'],
  ['baseball', 'break', { periodLabel: 'Rain delay' }, 'Rain delay', 'Live ▸', 'Rain delay'],
  ['tennis', 'live', { clock: '40–AD' }, '40–AD ▸', 'Live ▸', '40 advantage', playing(3, 5)],
  ['tennis', 'live', { clock: 'Match tiebreak 9–8' }, '3–2 ▸', 'Live ▸', '3 2', playing(3, 2)],
  ['tennis', 'finished', { detail: 'Retired' }, 'Final', 'Final', 'final'],
  ['formula-1', 'live', {}, 'Live ▸', 'Live ▸', 'Live'],
  ['formula-1', 'break', { periodLabel: 'Red flag' }, 'Red flag', 'Live ▸', 'Red flag'],
  ['formula-1', 'finished', {}, 'Final', 'Final', 'final'],
  ['football', 'scheduled', {}, 'Delayed', 'Delayed', 'Delayed'],
  ['tennis', 'postponed', {}, 'Postponed', 'Postponed', 'Postponed'],
]

// The spoken form is made from the shown text, so the marker has to come off first: with it, "HT
// ▸" would match no known phase. No case here is a countdown, hence the fixed false. Cases without
// a seventh entry run with no segments.
it.each(cases)('%s, %s %o reads %s', (sport, phase, status, shown, hidden, spoken, segments = []) => {
  const event = match(sport, phase, { status, segments })
  expect([tailOf(event), tailOf(event, true)]).toEqual([shown, hidden])
  expect(IslandContent.spokenClock(shown.replace(' ▸', ''), false, sport)).toBe(spoken)
})

// A part that is zero isn't spoken, so "1h 0m" is just one hour. "KO" ends in no known unit and
// comes back as it is.
it('speaks a countdown, and no period where none leads', () => {
  const left = (text: string) => IslandContent.spokenClock(text, true, 'football')
  expect(['16m', '1h 0m', '2d 4h', 'KO'].map(left)).toEqual([
    'in 16 minutes',
    'in 1 hour',
    'in 2 days 4 hours',
    'KO',
  ])
  // Only the first text has a period's label in front. The others must give undefined and not the
  // text itself, because the caller goes on to its next wording only then.
  expect(["Q2 7'", '7:42', 'Live', ''].map(IslandContent.spokenPeriodClock)).toEqual([
    'second quarter, 7 minutes',
    undefined,
    undefined,
    undefined,
  ])
})

// These check the order of the sentence: type, sides with scores, clock, then the server or the
// live numbers.
describe('the whole bar in words', () => {
  const content = IslandContent.fromFields({
    eventId: 'fb:m:1',
    sport: 'football',
    typeName: 'Football',
    homeCode: 'NOR',
    awayCode: 'SOU',
    homeName: 'Northgate',
    awayName: 'Southport',
    homeScore: '2',
    awayScore: '1',
    clockText: "63'",
    clockIsRunning: true,
    isLive: true,
    isFinished: false,
    competitionLine: 'First League',
    homeLines: [],
    awayLines: [],
    score: '2–1',
    pips: [],
  })
  // Called without their object from here on, so they mustn't rely on `this`.
  const { accessibilityLabel, barAccessibilityLabel, leftText } = IslandContent

  it('names the match, its state and the server', () => {
    expect(accessibilityLabel(content)).toBe('Football, Northgate 2, Southport 1, 63 minutes')
    expect(leftText(content)).toBe('NOR 2–1 SOU')

    // The clock still runs, as in the content above. Together with a match that isn't live and has
    // no home score, that makes "16m" a countdown; with a score it wouldn't be read as "in 16
    // minutes".
    const waiting = {
      ...content,
      homeScore: undefined,
      awayScore: undefined,
      isLive: false,
      clockText: '16m',
    }
    expect(accessibilityLabel(waiting)).toBe('Football, Northgate v Southport, in 16 minutes')
    expect(leftText(waiting)).toBe('NOR v SOU')

    // A cricket score has words of its own: "171/3" becomes "171 for 3", and a lone dash is a side
    // yet to bat. On the bar the same dash is left out and "v" stands before the other side.
    const cricket = {
      ...content,
      sport: 'cricket' as const,
      typeName: 'Cricket',
      homeScore: '171/3',
      awayScore: '–',
    }
    expect(accessibilityLabel({ ...cricket, clockText: '26.2 ov' })).toBe(
      'Cricket, Northgate 171 for 3, Southport yet to bat, 26.2 overs',
    )
    expect(leftText(cricket)).toBe('NOR 171/3 v SOU')

    // The points lose their dash in speech, and the server closes the sentence by name, not by
    // side.
    const tennis = { ...content, sport: 'tennis' as const, typeName: 'Tennis', clockText: '30–15' }
    expect(accessibilityLabel({ ...tennis, servingSide: 'away' })).toBe(
      'Tennis, Northgate 2, Southport 1, 30 15, Southport serving',
    )
  })

  it('speaks the live numbers where they are drawn, and a bare result in words', () => {
    // No kills and no minute are set yet; each assertion adds what it needs.
    const game = { ...content, sport: 'esports' as const, typeName: 'Dota 2', clockText: 'Game 2' }
    // The kills and the minute follow the whole plain label, and one kill stays singular.
    expect(barAccessibilityLabel({ ...game, homeKills: 1, awayKills: 6, liveMinute: 9 })).toBe(
      'Dota 2, Northgate 2, Southport 1, Game 2, Northgate 1 kill, Southport 6 kills, 9 minutes',
    )
    // The letters W and L must not be read out as scores. Once a result side is set, the sentence
    // is built from it and the score texts are passed over.
    const result = { ...game, homeScore: 'W', awayScore: 'L', clockText: 'Final' }
    expect(accessibilityLabel({ ...result, resultSide: 'home' })).toBe(
      'Dota 2, Northgate won against Southport, final',
    )
    // A draw names both sides as equals, even though the score texts still say W and L.
    expect(accessibilityLabel({ ...result, resultSide: 'draw' })).toBe(
      'Dota 2, Northgate v Southport, draw, final',
    )
  })
})
