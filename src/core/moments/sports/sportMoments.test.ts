/*
 * Walks short texts for successive states of a match through the detector and the ledger and
 * checks which moments each step adds. `copy` turns a text into an event, `follow` takes the
 * events pair by pair, and `tails` shortens the moment ids for the tables. One ledger lasts
 * through a run, so the order of the states matters: numbered, once-only and superseding moments
 * depend on the steps before them. Some tests call the basketball, rugby and period-sport helpers
 * directly instead.
 */
import { describe, expect, it } from 'vitest'
import { match } from '../../../testing/match'
import type { Event, Phase, Score } from '../../model/Event'
import type { Incident, Side } from '../../model/Incident'
import type { Segment } from '../../model/Segment'
import type { Sport } from '../../model/Sport'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentDetector } from '../MomentDetector'
import { MomentLedger } from '../MomentLedger'
import type { SportsMoment } from '../SportsMoment'
import { BasketballMomentDetector } from './BasketballMomentDetector'
import { PeriodSportMoments } from './PeriodSportMoments'
import { RugbyMomentDetector } from './RugbyMomentDetector'

const registry = new RendererRegistry()

/** "live | Q3 | 80-78 | detail", the later parts as needed. */
function copy(sport: Sport, text: string, more: Partial<Event> = {}): Event {
  const [phase, periodLabel, score, detail] = text.split(' | ') as [Phase, string?, string?, string?]
  // Without a score part the `score` key is left out below and the one in `more` stands. A lone
  // "-" splits into two blanks, which read as 0-0.
  const [home, away] = score ? (score.split('-').map(Number) as [number, number]) : []
  // The status is spread last, so a `status` in `more` would have no effect.
  return match(sport, phase, {
    ...more,
    ...(score && { score: { home, away } }),
    status: { periodLabel, ...(detail && { detail }) },
  })
}

/** What each tick adds to what the ledger knows. */
function follow(...copies: Event[]): SportsMoment[][] {
  const ledger = MomentLedger.make()
  // `slice(1)` shifts the list by one, so `copies[index]` is the state before `current`, and n
  // copies give n − 1 lists. The first copy is only a starting point and tells nothing itself.
  return copies.slice(1).map((current, index) => {
    const previous = [copies[index]!]
    const { moments } = MomentDetector.detect(previous, [current], { players: [] }, registry, ledger, index)
    const accepted = moments.filter((moment) => MomentLedger.accept(ledger, moment))
    // Trails are stored after detection, so they count from the next pair on and not for the pair
    // that made them.
    for (const { eventId, trail } of MomentDetector.trails(previous, [current], ledger, index)) {
      MomentLedger.setTrail(ledger, trail, eventId)
    }
    return accepted
  })
}
/**
 * The extra 1 skips the colon after the event id: "nb:m:1:final_overtime" of event "nb:m:1"
 * becomes "final_overtime".
 */
const tails = (moments: SportsMoment[]) => moments.map(({ id, eventId }) => id.slice(eventId.length + 1))

describe('the statuses of a match, by the ids that tell them apart', () => {
  // List i belongs to the step from text i to text i + 1. A break that names no period itself
  // takes the label played before it: "Half" after Q2 gives `half_time:Q2`, and "Int." after the
  // 1st gives `intermission:1st`. A stoppage is also a break, but must not end the period. Each
  // repeatable kind has its own count, so rugby reaches `resumed#2` while `interrupted` is still
  // at 1. Only the first overtime is announced: 2OT starts silently.
  it.each<[Sport, string[], string[][]]>([
    [
      'basketball',
      [
        'scheduled',
        'live | Q1 | 2-0',
        'break | Q1 | 20-18',
        'live | Q2 | 20-18',
        'break | Half | 40-38',
        'live | Q3 | 40-38',
        'break | Q3 | 50-48 | Suspended',
        'live | Q3 | 50-48',
        'live | Q4 | 60-60',
        'break | Q4 | 98-98',
        'live | OT | 98-98',
        'break | OT | 105-105',
        'live | 2OT | 105-105',
        'finished | 2OT | 110-108 | OT',
      ],
      [
        ['tip_off'],
        ['period_end:Q1'],
        [],
        ['half_time:Q2'],
        [],
        ['suspended#1'],
        ['resumed#1'],
        [],
        ['period_end:Q4'],
        ['overtime_start'],
        ['period_end:OT'],
        [],
        ['final_overtime'],
      ],
    ],
    [
      'ice-hockey',
      [
        'live | 1st | 0-0',
        'break | Int. | 0-0',
        'live | 3rd | 0-0',
        'break | 3rd | 0-0',
        'live | SO | 0-0',
        'finished | SO | 0-1 | SO',
      ],
      [['intermission:1st'], [], ['period_end:3rd'], ['shootout_start'], ['final_shootout']],
    ],
    [
      'rugby',
      [
        'scheduled',
        'live | 1st half | 0-0',
        'break | 1st half | 0-0 | Suspended',
        'live | 1st half | 0-0',
        'break | Half time | 0-0',
        'live | 2nd half | 0-0',
        'break | 2nd half | 0-0 | Interrupted',
        'live | 2nd half | 0-0',
        'live | ET | 0-0',
        'live | Kicks | 0-0',
        'finished | Kicks | 3-0 | Pens',
      ],
      [
        ['kickoff'],
        ['suspended#1'],
        ['resumed#1'],
        ['half_time:1st half'],
        ['second_half'],
        ['interrupted#1'],
        ['resumed#2'],
        ['extra_time_start'],
        [],
        [],
      ],
    ],
    [
      'handball',
      ['live | 2nd half | 9-9', 'live | ET | 9-9', 'live | Pens | 9-9', 'finished | Pens | 9-9 | Pens'],
      [['extra_time_start'], ['shootout_start'], ['shootout_final']],
    ],
    [
      'american-football',
      ['live | Q4 | 7-3', 'cancelled | Q4 | 7-3 | Abandoned', 'postponed'],
      [['abandoned'], ['postponed']],
    ],
    ['tennis', ['scheduled', 'live', 'finished'], [[], []]],
  ])('%s', (sport, texts, expected) =>
    expect(follow(...texts.map((text) => copy(sport, text))).map(tails)).toEqual(expected),
  )
})

describe('what only the score tells', () => {
  // Several goals in one tick can't all be named: from 2-2 to 4-4 each side gets one goal, home
  // first, and the rest becomes `score_update:4-4`. A score that falls is a correction, as from
  // 80-82 to 79-82. The last leader is remembered over a tie, so 10-14, 14-14, 17-14 changes the
  // lead. In handball 5-6, 7-6, 8-6 is a run of three home goals, and taking the lead in the first
  // half tells nothing.
  it.each<[Sport, string[], string[][]]>([
    ['ice-hockey', ['live | 2nd | 0-0', 'live | 2nd | 0-2'], [['goal:0-1', 'score_update:0-2']]],
    ['ice-hockey', ['live | 2nd | 2-2', 'live | 2nd | 4-4'], [['goal:3-2', 'goal:3-3', 'score_update:4-4']]],
    ['rugby', ['live | 1st half | 3-0', 'live | 1st half | 8-3'], [['try:8-0', 'three_points:8-3']]],
    ['rugby', ['live | Kicks | 9-9', 'finished | Kicks | 12-9'], [['full_time']]],
    [
      'basketball',
      ['live | Q4 | 80-78', 'live | Q4 | 80-80', 'live | Q4 | 80-82', 'live | Q4 | 79-82'],
      [[], [], ['correction:79-82']],
    ],
    [
      'american-football',
      ['live | Q4 | 10-7', 'live | Q4 | 10-14', 'live | Q4 | 14-14', 'live | Q4 | 17-14'],
      [['lead_change:10-14'], [], ['lead_change:17-14']],
    ],
    [
      'handball',
      ['live | 1st half | 5-6', 'live | 1st half | 7-6', 'live | 1st half | 8-6', 'live | 2nd half | 8-9'],
      [[], ['scoring_run:8-6'], ['lead_change:8-9', 'second_half']],
    ],
    ['handball', ['live | ET | 30-29', 'live | ET | 30-31'], [['lead_change:30-31']]],
  ])('%s %j', (sport, texts, expected) =>
    expect(follow(...texts.map((text) => copy(sport, text))).map(tails)).toEqual(expected),
  )

  it('a goal credited to the wrong side never shows a score that there is not', () => {
    // Home loses a goal in the tick in which away gains one. Adding the new goal to the old score
    // would show 1-1, which never stood, so all three moments carry 0-1.
    const [moments] = follow(copy('ice-hockey', 'live | 1st | 1-0'), copy('ice-hockey', 'live | 1st | 0-1'))
    expect(moments?.map(({ key, scoreAfter }) => [key.kind, scoreAfter])).toEqual([
      ['goal', { home: 0, away: 1 }],
      ['lead_change', { home: 0, away: 1 }],
      ['correction', { home: 0, away: 1 }],
    ])
  })

  it('a changed result takes the place of the moment that told it', () => {
    const results = ['101-99', '101-100', '101-102'].map((score) =>
      copy('basketball', `finished | Q4 | ${score} | OT`),
    )
    // The run starts with a finished match, so the final was never told here, yet the first
    // correction names its id. The second one replaces the first correction, not the final.
    expect(follow(...results).map(([moment]) => moment?.supersedesMomentId)).toEqual([
      'nb:m:1:final_overtime',
      'nb:m:1:correction:101-100',
    ])
    const rugby = [copy('rugby', 'finished | - | 9-6'), copy('rugby', 'finished | - | 9-8')]
    expect(follow(...rugby)[0]?.[0]).toMatchObject({ supersedesMomentId: 'ru:m:1:full_time', context: {} })
    // `toMatchObject` lets extra keys pass, so the missing minute needs a check of its own.
    expect(follow(...rugby)[0]?.[0]?.context).not.toHaveProperty('minuteText')
  })

  it('a final is the winner’s', () => {
    const final = copy('basketball', 'finished | Q4 | 90-99', { winnerSide: 'away' })
    // `final` is one of the `winnersResults`, whose side is taken from the outcome of the event.
    expect(follow(copy('basketball', 'live | Q4 | 90-99'), final)[0]?.[0]).toMatchObject({
      key: { kind: 'final' },
      side: 'away',
    })
  })

  it('a shoot-out in ice hockey tells its newest six kicks', () => {
    // The kicks are counted in the SO segment, while the score of the match stands still at 2-2.
    const during = (home: number, away: number, text = 'live | SO | 2-2') =>
      copy('ice-hockey', text, { segments: [{ index: 5, label: 'SO', home, away, status: 'live' }] })
    // Fifteen goals arrive at once. Home's eight are laid out first, then away's seven, so the
    // newest six run from 8-2 to 8-7.
    const [kicks] = follow(during(0, 0), during(8, 7))
    expect(tails(kicks!)).toEqual([2, 3, 4, 5, 6, 7].map((away) => `shootout_goal:8-${away}`))
    // The moment carries the score of the match; the tally of the kicks is only in its id.
    expect(kicks![0]!.scoreAfter).toEqual({ home: 2, away: 2 })
    const [won] = follow(during(1, 1), during(2, 1, 'finished | SO | 3-2 | SO'))
    expect(tails(won!)).toEqual(['shootout_goal:2-1', 'final_shootout'])
  })
})

describe('plays', () => {
  // The text is also the id, so two plays in one list need different texts. `more` comes last and
  // can replace the type or clear the period.
  const play = (text: string, more: Partial<Incident> = {}): Incident => {
    const [side, points, clock] = text.split(' ') as [Side, string, string?]
    return { id: text, type: 'score', minute: 0, side, points: Number(points), period: 4, clock, ...more }
  }

  it('show the score that they add up to; of many in one tick the newest are told', () => {
    // Eight baskets from 9:00 down to 2:00, the first of them known before the tick.
    const plays = Array.from({ length: 8 }, (_, i) => play(`home 2 ${9 - i}:00`))
    const before = copy('basketball', 'live | Q4 | 0-0', { incidents: plays.slice(0, 1) })
    const [moments] = follow(before, copy('basketball', 'live | Q4 | 20-0', { incidents: plays }))
    // Seven plays are new and the newest six are told. The third basket makes 6 points at 7:00,
    // the last 16 at 2:00: the sum of the plays, not the 20 on the board.
    expect(moments?.map(({ scoreAfter, context }) => [scoreAfter?.home, context.minuteText])).toEqual(
      [6, 8, 10, 12, 14, 16].map((home) => [home, `Q4 ${10 - home / 2}:00`]),
    )
    // Under an id that starts with `bk` the same plays tell nothing. The score stays at 0-0 in
    // both copies, so it can't tell anything either.
    const unfed = [before, { ...before, incidents: plays }].map((event) => ({ ...event, id: 'bk:m:1' }))
    expect(follow(...unfed)).toEqual([[]])
  })

  // Two seconds left still beat the buzzer, 2.1 don't. Without a period there is no buzzer to
  // beat, and one or four points never do. Three points outrank the word "dunk" in the detail, and
  // a turnover is no basket at all.
  it.each<[string, Partial<Incident>, string | undefined]>([
    ['home 2 0:02', {}, 'buzzer_beater'],
    ['home 2 2.1', { detail: 'Alley-oop DUNK' }, 'dunk'],
    ['home 3 2.1', { detail: 'no dunk' }, 'three_pointer'],
    ['home 3 0:01.5', { period: undefined }, 'three_pointer'],
    ['home 1 0.5', {}, 'free_throw'],
    ['home 4 0.5', {}, 'score_update'],
    ['home 2 1:00', { type: 'turnover' }, undefined],
  ])('in basketball: %s %j is %s', (text, more, kind) => {
    const basket = play(text, more)
    // A later play of another period must not spoil the buzzer beater; one of the same period
    // does, as the next test shows.
    const nextQuarter = play('away 2 0:01', { period: 5 })
    expect(BasketballMomentDetector.kind(basket, [basket, nextQuarter])).toBe(kind)
  })

  it('a basket that a free throw follows beats no buzzer', () => {
    const basket = play('home 3 0:01.5')
    expect(BasketballMomentDetector.kind(basket, [basket, play('home 1 0:01.5')])).toBe('three_pointer')
  })

  it('in American football are told by their points', () => {
    // Two points are a safety unless the detail speaks of a conversion. A turnover benefits the
    // other side, so away's goes to home. The card tells nothing.
    const plays = [
      play('home 6 9:00'),
      play('home 2 9:00', { detail: 'Two-point conversion' }),
      play('away 2 8:00'),
      play('away 0 7:00', { type: 'turnover' }),
      play('away 4 6:00'),
      play('away 3 5:00', { type: 'yellow' }),
    ]
    // Both copies keep the score 8-2, so whatever is told comes from the plays.
    const event = copy('american-football', 'live | Q4 | 8-2')
    const [moments] = follow(event, { ...event, incidents: plays })
    expect(moments?.map(({ key, beneficiarySide }) => `${key.kind} ${beneficiarySide}`)).toEqual([
      'touchdown home',
      'two_point_conversion home',
      'safety away',
      'turnover home',
      'score_update away',
    ])
  })

  it('read their clock strictly', () => {
    const read = ['11:48', ' 27.6 ', '0:01.5', ':5', '1.5:20', '1:2:3', '1:', '1 2', '2a', '', undefined]
    // 11:48 is 11 × 60 + 48 = 708 seconds. Spaces around a clock are fine, but the eight malformed
    // or missing ones must give `undefined`, since a wrong number could pass for the last seconds
    // of a period.
    expect(read.map(PeriodSportMoments.clockSeconds)).toEqual([708, 27.6, 1.5, ...Array(8).fill(undefined)])
  })
})

describe('esports', () => {
  const map = (index: number, winnerSide?: Side): Segment => ({
    index,
    label: `Map ${index}`,
    status: 'finished',
    ...(winnerSide && { winnerSide }),
  })
  // The score given here replaces the one that `copy` read from the text.
  const series = (text: string, segments: Segment[] = [], score: Score = {}) => ({
    ...copy('esports', text),
    segments,
    score,
  })

  it('each map shows the series as it stood after it', () => {
    // The maps come out of order and one has no winner yet: they are told by index, and the
    // undecided one is skipped. Map 3 would make the series 2-1, but the event reports 2-0, and
    // the score shown doesn't go beyond that.
    const maps = [map(2, 'home'), map(1, 'home'), map(3), map(3, 'away')]
    const [moments] = follow(series('scheduled'), series('live', maps, { home: 2, away: 0 }))
    expect(moments?.map(({ key, context }) => [key.kind, context.detailText, context.score])).toEqual([
      ['match_live', undefined, { home: 2, away: 0 }],
      ['map_result', 'Map 1', { home: 1, away: 0 }],
      ['map_result', 'Map 2', { home: 2, away: 0 }],
      ['map_result', 'Map 3', { home: 2, away: 0 }],
    ])
    expect(moments?.[0]?.key).toEqual({ sport: 'esports', title: 'counter-strike', kind: 'match_live' })
    // A map that was already finished isn't told again when its winner changes.
    expect(follow(series('live', [map(1, 'home')]), series('live', [map(1, 'away')]))).toEqual([[]])
    // The title belongs in the key of esports only; basketball drops it.
    const titled = (text: string) => ({ ...copy('basketball', text), title: 'counter-strike' })
    const [[started] = []] = follow(titled('scheduled'), titled('live'))
    expect(started?.key).toEqual({ sport: 'basketball', kind: 'tip_off' })
  })

  it('a series is delayed once, ends once and can be corrected again and again', () => {
    const won = (home: number, detail = '') => series(`finished | - | - | ${detail}`, [], { home, away: 0 })
    // The second "Delayed" is a fresh change of status, but the kind was already told for this
    // match.
    const told = follow(
      series('scheduled'),
      series('scheduled | - | - | Delayed'),
      series('scheduled'),
      series('scheduled | - | - | Delayed'),
      won(2, 'Forfeit'),
      won(1),
      won(0),
    )
    expect(told.map(tails)).toEqual([
      ['delayed'],
      [],
      [],
      ['forfeit'],
      ['correction:1-0'],
      ['correction:0-0'],
    ])
    // The first correction replaces the forfeit, although the new state no longer has that detail;
    // the second replaces the first.
    expect(told.slice(4).map(([moment]) => moment?.supersedesMomentId)).toEqual([
      'es:m:1:forfeit',
      'es:m:1:correction:1-0',
    ])
  })
})

it('rugby names a score by its points', () => {
  // Ten points fit no single score, so they fall back to `score_update`, as one point does.
  expect([5, 7, 2, 3, 1, 10].map(RugbyMomentDetector.kind)).toEqual([
    'try',
    'converted_try',
    'conversion',
    'three_points',
    'score_update',
    'score_update',
  ])
})
