/*
 * Checks how the incidents of a match become a timeline, and how football's are placed on the
 * minute strip. The helpers build incidents and periods, TimelineSplit turns them into rows with
 * lines between them, and `words` flattens those to text, so that one comparison covers both order
 * and wording. Incidents are mostly given oldest first and expected newest first. The strip's
 * tests look at fractions of the match and at places in a given width instead.
 */
import { describe, expect, it, test } from 'vitest'
import { match } from '../../../testing/match'
import { sideLines } from '../../content/sideLines'
import type { Event } from '../../model/Event'
import { type Incident, sides } from '../../model/Incident'
import type { Segment } from '../../model/Segment'
import { ClockMinute } from './ClockMinute'
import { MatchSections } from './MatchSections'
import { MinuteStripLayout, showsMinuteStrip } from './MinuteStripLayout'
import { TimelineIcon } from './TimelineIcon'
import type { TimelineItem } from './TimelineItem'
import { TimelineSplit } from './TimelineSplit'

const incident = (id: string, fields: Partial<Incident> = {}): Incident => ({
  id,
  type: 'goal',
  minute: 0,
  side: 'home',
  ...fields,
})
/**
 * A score that isn't given leaves its key out altogether. The test is against undefined, so a 0 is
 * kept, as in the 3–0 of Q3.
 */
const period = (index: number, label: string, home?: number, away?: number): Segment => ({
  index,
  label,
  ...(home !== undefined && { home }),
  ...(away !== undefined && { away }),
  status: 'finished',
})
/**
 * A line gives its text, a row its filled parts. Empty parts drop out, so a VAR check without
 * detail reads "62' | VAR".
 */
const words = (items: readonly TimelineItem[]) =>
  items.map((item) => {
    if (item.kind !== 'row') return item.text
    const { minuteText, primary, secondary } = item.row
    return [minuteText, primary, secondary].filter(Boolean).join(' | ')
  })

describe('a football timeline', () => {
  const firstHalf = period(1, '1H', 2)
  // The later goal is listed first, so the order on the timeline has to come from the minutes.
  const goals = [
    incident('late', { minute: 45, extra: 2, player: 'Ines', assist: 'Mara' }),
    incident('early', { minute: 30, type: 'ownGoal' }),
  ]

  it('has the half-time score between the halves, the newest first', () => {
    const half = match('football', 'live', { segments: [firstHalf], incidents: goals })
    // The segment has no away score, and the line reads it as 0. Added time belongs to the first
    // half, so 45+2 stands below the line.
    expect(words(TimelineSplit.items(half))).toEqual(['HT 2–0', "45+2' | Ines | Mara", "30' | ? | Own goal"])
    const change = incident('x', { minute: 60, type: 'sub', assist: 'Mara' })
    const nameless = incident('y', { minute: 61, type: 'sub', player: '', assist: '' })
    const review = incident('z', { minute: 62, type: 'var', detail: '' })
    const whole = { ...half, incidents: [...goals, change, nameless, review] }
    // An empty name counts as none: the player becomes a question mark, and "for" goes away with
    // the assist.
    expect(words(TimelineSplit.items(whole)).slice(0, 4)).toEqual([
      "62' | VAR",
      "61' | ?",
      "60' | ? | for Mara",
      'HT 2–0',
    ])
    // The half-time line comes from the segment, so it stands without any incident, but not before
    // the match has begun.
    expect(words(TimelineSplit.items({ ...half, incidents: [] }))).toEqual(['HT 2–0'])
    expect(TimelineSplit.items(match('football', 'scheduled', { segments: [firstHalf] }))).toEqual([])
  })

  it('begins with the incident that the service sent last', () => {
    const incidents = [incident('a', { minute: 9 }), incident('b', { minute: 9 })]
    // Within one minute the place in the list decides, and the last one sent is the newest.
    expect(TimelineSplit.latest(match('football', 'live', { incidents }))?.id).toBe('b')
  })

  it('has the kicks of a shoot-out apart from the goals, where the service lists them', () => {
    // The player's name serves as the id, so Ito's second kick below needs an id of its own.
    const penalty = (player: string, minute: number, fields: Partial<Incident> = {}) =>
      incident(player, { type: 'penaltyGoal', player, minute, ...fields })
    const goals = [
      penalty('Ito', 30),
      penalty('Foss', 60, { type: 'missedPenalty' }),
      incident('Ode', { player: 'Ode', minute: 120, extra: 1, side: 'away' }),
    ]
    // All kicks bear minute 120 with no added time, less than Ode's 120+1. Two home kicks and one
    // away kick go in, which agrees with the 2–1 of the PEN segment.
    const kicks = [
      penalty('Berg', 120),
      penalty('Lund', 120, { side: 'away', type: 'missedPenalty' }),
      penalty('Ito', 120, { id: 'again' }),
      penalty('Ames', 120, { side: 'away' }),
    ]
    // The shoot-out has a score but no kicks, so the penalties of minutes 30 and 60 must not be
    // taken for them.
    const unlisted = match('football', 'finished', {
      score: { home: 1, away: 1 },
      segments: [period(4, 'PEN', 2, 1)],
      incidents: goals,
    })
    const listed = { ...unlisted, incidents: [...goals, ...kicks] }
    // The score of the shoot-out may come before its kicks.
    const ahead = { ...listed, segments: [period(4, 'PEN', 3, 1)] }
    // In each case the kicks stay out of the scorers and off the strip. The two markers are Ito's
    // goal at 30 and Ode's at 120+1; Foss's miss leaves none.
    for (const event of [unlisted, listed, ahead]) {
      expect(sides.map((side) => sideLines(event, side))).toEqual([["Ito 30' pen"], ["Ode 120+1'"]])
      expect(MinuteStripLayout.make(event).markers).toHaveLength(2)
    }
    // Kicks have PEN in place of a minute and stand above 120+1, the last one sent on top.
    expect(words(TimelineSplit.items(listed))).toEqual([
      'PEN | Ames | Penalty',
      'PEN | Ito | Penalty',
      'PEN | Lund | Penalty missed',
      'PEN | Berg | Penalty',
      "120+1' | Ode",
      "60' | Foss | Penalty missed",
      "30' | Ito | Penalty",
    ])
  })
})

test('a period ends on the timeline once a later one has a play, with its own points', () => {
  const play = (id: string, index: number) =>
    incident(id, { type: 'score', points: 3, period: index, clock: '18.4', detail: 'From afar' })
  // The segments are out of order, so they must be sorted before the plays are walked. The first
  // play of Q2 closes Q1 and that of Q3 closes Q2; Q3 has no later play and gets no line.
  const game = match('basketball', 'live', {
    segments: [period(2, 'Q2', 26, 23), period(1, 'Q1', 35, 26), period(3, 'Q3', 3, 0)],
    incidents: [play('a', 1), play('b', 2), play('c', 3)],
  })
  expect(words(TimelineSplit.playItems(game))).toEqual([
    'Q3 18.4 | 3PT | From afar',
    'End Q2 26–23',
    'Q2 18.4 | 3PT | From afar',
    'End Q1 35–26',
    'Q1 18.4 | 3PT | From afar',
  ])
  // Without plays nothing closes a period, even though the segments have scores.
  expect(TimelineSplit.playItems({ ...game, incidents: [] })).toEqual([])
})

test('runs stand by inning', () => {
  const run = (id: string, inning: number, side: 'home' | 'away') =>
    incident(id, { type: 'score', points: 3, period: inning, side })
  const incidents = [run('a', 2, 'away'), run('b', 2, 'home'), run('c', 5, 'away')]
  const items = TimelineSplit.playItems(match('baseball', 'live', { incidents }))
  // The line names the older inning below it, so the newest has none, and the jump from 5 to 2
  // makes one line, not three. T and B come from the side that bats.
  expect(words(items)).toEqual(['T5 | 3 RUNS', '2nd inning', 'B2 | 3 RUNS', 'T2 | 3 RUNS'])
  expect(items.map(TimelineSplit.itemId)).toEqual(['c', 'period-2', 'b', 'a'])
  // Three points would make a 'goal' chip in other sports, but here they are runs.
  expect(items[0]).toMatchObject({ row: { chip: 'plain', icon: { kind: 'baseball' } } })
})

test('wickets stand by innings, those of both sides together', () => {
  const wicket = (id: string, innings: number, fields: Partial<Incident> = {}) =>
    incident(id, { type: 'wicket', period: innings, clock: '10.6', ...fields })
  // Wicket c is sent last but belongs to the first innings, so it goes below b. The score isn't a
  // wicket and is left out.
  const incidents = [
    wicket('a', 1, { player: 'Ines', detail: 'caught', assist: 'Mara' }),
    wicket('b', 2, { player: '' }),
    wicket('c', 1, { side: 'away', assist: 'Mara' }),
    incident('other', { type: 'score' }),
  ]
  expect(words(TimelineSplit.wicketItems(match('cricket', 'live', { incidents })))).toEqual([
    '10.6 | Wicket',
    '1st innings',
    '10.6 | Wicket | Mara',
    '10.6 | Ines | caught · Mara',
  ])
})

test('an icon is spoken unless the words beside it say the same', () => {
  const spoken = (
    fields: Partial<Incident>,
    primary: string,
    secondary?: string,
    sport: Event['sport'] = 'football',
  ) =>
    TimelineIcon.spokenName(TimelineIcon.of(incident('a', fields), sport), {
      primary,
      ...(secondary && { secondary }),
    })
  expect(spoken({}, 'Ines')).toBe('Goal')
  expect(spoken({ type: 'yellow' }, 'Ines', 'Yellow card')).toBeUndefined()
  // The subtype outweighs the type, and "Red card" doesn't say the same, so the icon is spoken.
  expect(spoken({ type: 'red', subtype: 'secondYellow' }, 'Ines', 'Red card')).toBe('Second yellow card')
  expect(spoken({ type: 'score' }, 'TRY', undefined, 'rugby')).toBeUndefined()
  expect(TimelineIcon.of(incident('a', { type: 'score' }), 'rugby')).toEqual({
    kind: 'sportGlyph',
    glyph: 'rugbyball',
  })
})

test('a section opens on its newest twelve plays, whatever lines stand between them', () => {
  // A line follows each fourth play, after ids 3, 7 and 11.
  const items = (plays: number): TimelineItem[] =>
    Array.from({ length: plays }, (_, i) => [
      {
        kind: 'row' as const,
        row: { id: `${i}`, side: 'home' as const, minuteText: '', chip: 'plain' as const, primary: '' },
      },
      ...(i % 4 === 3 ? [{ kind: 'periodEnd' as const, id: `end ${i}`, text: '' }] : []),
    ]).flat()
  // Id 11 is the twelfth play. The cut comes right after it, before the line that follows.
  expect(MatchSections.firstPlays(items(13)).map(TimelineSplit.itemId).at(-1)).toBe('11')
  // Twelve plays fit, so nothing is cut: 12 rows and 3 lines, the last line included.
  expect(MatchSections.firstPlays(items(12))).toHaveLength(15)
})

describe('the minute strip', () => {
  // Spaces around the clock are allowed but not within it, and a plus with nothing after it means
  // no added minutes.
  it.each([
    ["63'", { minute: 63, extra: 0 }],
    [" 90+3' ", { minute: 90, extra: 3 }],
    ['90+', { minute: 90, extra: 0 }],
    ['90 + 3', undefined],
    ['HT', undefined],
    ['', undefined],
  ])('reads the clock %j', (clock, minute) => {
    expect(ClockMinute.parse(clock)).toEqual(minute)
  })

  // Minute 105 lengthens the strip to 120, and 105 / 120 is 0.875. In a break the place comes from
  // the period's label, and a finished match has no present minute even with a clock.
  it.each([
    ['live', { clock: "105'" }, 120, 0.875],
    ['live', { clock: 'HT' }, 90, undefined],
    ['break', { periodLabel: 'HT' }, 90, 0.5],
    ['break', { periodLabel: 'ET' }, 90, 1],
    ['break', {}, 90, undefined],
    ['finished', { clock: "90'" }, 90, undefined],
  ] as const)('%s with %o: %i minutes, now at %s', (phase, status, totalMinutes, now) => {
    const layout = MinuteStripLayout.make(match('football', phase, { status }))
    expect([layout.totalMinutes, layout.nowFraction]).toEqual([totalMinutes, now])
  })

  it('keeps added time in its own half, and grows with extra time', () => {
    const at = (minute: number, fields: Partial<Incident> = {}) =>
      incident(`${minute}`, { minute, ...fields })
    const incidents = [
      at(90, { extra: 4 }),
      at(45, { extra: 2 }),
      at(50, { type: 'yellow' }),
      at(70, { type: 'red' }),
    ]
    const { markers } = MinuteStripLayout.make(match('football', 'finished', { incidents }))
    // 45+2 is placed at 45 / 90 and 90+4 at the very end, so added time never runs into the next
    // half. The yellow card has no marker.
    expect(markers.map(({ label, fraction, kind }) => [label, fraction, kind])).toEqual([
      ["45+2'", 0.5, 'goal'],
      ["70'", 70 / 90, 'red'],
      ["90+4'", 1, 'goal'],
    ])
    const longer = MinuteStripLayout.make(
      match('football', 'finished', { incidents: [...incidents, at(91)] }),
    )
    // One incident at 91 makes the strip 120 minutes long, which moves half-time to 45 / 120.
    expect([longer.totalMinutes, MinuteStripLayout.halfTimeFraction(longer)]).toEqual([120, 0.375])
  })

  it('leaves out a label that would touch its neighbour on the same side', () => {
    const incidents = [58, 63, 64, 0, 90].map((minute) =>
      incident(`${minute}`, { minute, side: minute === 64 ? 'away' : 'home' }),
    )
    const layout = MinuteStripLayout.make(match('football', 'finished', { incidents }))
    const positions = MinuteStripLayout.labelPositions(layout, 300)
    // The outer labels are held 14 from the edges of 300. The others agree with 4 + 292 × minute /
    // 90, which would put 63 at 208.4, about 16 from 58 on the same side, so it is dropped. 64 is
    // even nearer to 63 but belongs to the away side.
    expect(positions).toEqual({ 0: 14, 58: expect.closeTo(192.2, 1), 64: expect.closeTo(211.6, 1), 90: 286 })
  })

  it('shows for football that has something to show, and only with details', () => {
    // A live match needs no incident for the strip to show.
    expect(showsMinuteStrip(true, match('football', 'live'))).toBe(true)
    expect(showsMinuteStrip(false, match('football', 'live'))).toBe(false)
    expect(showsMinuteStrip(true, match())).toBe(false)
    expect(showsMinuteStrip(true, match('rugby', 'live'))).toBe(false)
    expect(showsMinuteStrip(true, match('football', 'finished', { incidents: [incident('a')] }))).toBe(true)
  })
})
