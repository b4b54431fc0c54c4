/*
 * Checks what the team sports share: the outlines of playing areas, dashed lines, flights, the
 * fitted sheet, quarter numbers and the reading of leader and gainer. Most checks compare plain
 * geometry or values, and only the sheet test paints, into a recorder.
 */
import { expect, test } from 'vitest'
import { moment } from '../../../../testing/moment'
import { presentation } from '../../../../testing/presentation'
import { Color } from '../kit/Color'
import { Flight } from '../kit/Flight'
import { Path } from '../kit/Path'
import { drawn } from '../testing/drawn'
import { quarterIndex } from './quarterIndex'
import { dashed } from './shapes'
import { finalColours, gainingSide } from './sideColours'
import { TeamSportFrames } from './TeamSportFrames'
import { boxScene } from './teamScene'

const frames = ['court', 'field', 'rink', 'cricketOval', 'rugbyPitch', 'handballCourt'] as const

test.each(frames)('every line of the %s lies within its edge', (frame) => {
  const area = TeamSportFrames.rect(frame, { width: 300, height: 80 }, 10)
  // The height is 80 less an inset of 10 at both ends. The width is left out here, and only the
  // middle is fixed.
  expect([area.midX, area.midY, area.height]).toEqual([150, 40, expect.closeTo(60)])
  const { minX, maxX, minY, maxY } = TeamSportFrames.outline(frame, area).boundingRect
  expect([minX, maxX, minY, maxY]).toEqual(
    [area.minX, area.maxX, area.minY, area.maxY].map((edge) => expect.closeTo(edge, 6)),
  )
  // On a narrow stage the area takes the full width between the insets.
  const narrow = TeamSportFrames.rect(frame, { width: 60, height: 80 }, 10)
  expect([narrow.minX, narrow.maxX]).toEqual([10, 50])
  // Two insets of 10 do not fit into a height of 15, so there is no outline at all.
  const nowhere = TeamSportFrames.rect(frame, { width: 60, height: 15 }, 10)
  expect(TeamSportFrames.outline(frame, nowhere).isEmpty).toBe(true)
})

test('a dashed line begins and ends in a dash, a closed one ends in a gap', () => {
  const dashesOf = (points: [number, number][], ...rest: [number, boolean?]) =>
    dashed(
      points.map(([x, y]) => ({ x, y })),
      ...rest,
    ).svgPathData
  const corner: [number, number][] = [
    [0, 0],
    [25, 0],
    [25, 25],
  ]
  // The line is 50 long, and three dashes with two gaps make five pieces of 10. The second dash
  // runs from 20 to 30 and so bends round the corner at 25.
  expect(dashesOf(corner, 3)).toBe('M 0 0 L 10 0 M 20 0 L 25 0 L 25 5 M 25 15 L 25 25')
  const square: [number, number][] = [
    [10, 0],
    [20, 0],
    [20, 20],
    [0, 20],
    [0, 0],
    [10, 0],
  ]
  // The way round is 80, cut into two dashes and two gaps of 20. The last gap, from 60 to 80,
  // leads back to the start.
  expect(dashesOf(square, 2, true)).toBe('M 10 0 L 20 0 L 20 10 M 10 20 L 0 20 L 0 10')
  // No points and two equal points both have no length to divide, so the path stays empty.
  expect([
    dashesOf([], 3),
    dashesOf(
      [
        [5, 5],
        [5, 5],
      ],
      3,
    ),
  ]).toEqual(['', ''])
})

test('a flight rises over the line between its ends and leaves its trail behind it', () => {
  const flight = Flight.over({ x: 0, y: 50 }, { x: 100, y: 50 }, 30)
  // Shares outside 0 to 1 are held at the ends, and the lift of 30 is reached halfway, at y 20.
  expect([-1, 0.5, 2].map((u) => flight.point(u))).toEqual([
    { x: 0, y: 50 },
    { x: 50, y: 20 },
    { x: 100, y: 50 },
  ])
  // As y grows downward, a negative heading means rising.
  expect([flight.heading(0) < 0, flight.heading(0.5), flight.heading(1) > 0]).toEqual([true, 0, true])
  const trail = flight.trail(0.25, 0.75)
  expect([trail.elements[0], trail.currentPoint]).toEqual([
    { kind: 'move', to: flight.point(0.25) },
    flight.point(0.75),
  ])
  expect(trail.boundingRect.minY).toBeCloseTo(20)
  // A trail whose end lies before its start is empty.
  expect(flight.trail(0.7, 0.3).isEmpty).toBe(true)
})

test('the sheet is fitted whole into the stage, which stays empty when it is too small', () => {
  const scene = boxScene({
    name: 'sheet',
    draw: (context, box) => context.fill(Path.rect(box.rect(0, 0, 160, 86)), Color.white),
  })
  const played = presentation(moment('goal'))
  const marksIn = (width: number, height: number) =>
    drawn((context) => scene.stages[0]!.draw(context, { width, height }, played, 0))
  expect(marksIn(150, 78)).toHaveLength(1)
  // A height of 17 over 86 units gives about 0.198 points a unit, just under the smallest unit of
  // 0.2.
  expect([marksIn(150, 17), marksIn(0, 0)]).toEqual([[], []])
})

// Quarters count from 0, so the third is 2. Overtime falls to the last quarter, 3, with or without
// a number in front, while a number behind it is not understood.
test.each([
  [' q3 ', 2],
  ['Q5', undefined],
  ['ot', 3],
  ['2OT', 3],
  ['OT2', undefined],
  ['SHOOT', undefined],
  [undefined, undefined],
])('the period %s ends quarter %s', (detailText, quarter) => {
  const { context } = moment('period_end')
  const { entry } = presentation(moment('period_end', { context: { ...context, detailText } }))
  expect(quarterIndex(entry)).toBe(quarter)
})

test('who leads and who gained follow from what the moment says, never from a guess', () => {
  const final = (fields: Parameters<typeof moment>[1]) => presentation(moment('final', fields))
  const scores = [{ home: 30, away: 24 }, { home: 1, away: 3 }, { home: 2, away: 2 }, { home: 30 }]
  // Only opacity tells the sides apart here: 1 for a leader or for both when level, 0.4 for the
  // side behind. The last score lacks the away side, so nobody counts as behind.
  const strengths = scores.map((scoreAfter) => {
    const { home, away } = finalColours(final({ scoreAfter }))
    return [home.a, away.a]
  })
  expect(strengths).toEqual([
    [1, 0.4],
    [0.4, 1],
    [1, 1],
    [1, 1],
  ])
  // With only its own side named, the moment's gain goes to the opponent; a named beneficiary
  // takes precedence.
  expect(gainingSide(final({ side: 'home' }).entry)).toBe('away')
  expect(gainingSide(final({ side: 'home', beneficiarySide: 'home' }).entry)).toBe('home')
  expect(gainingSide(final({}).entry)).toBeUndefined()
})
