/*
 * Draws scenes long after their start and checks which marks remain in each side's colour and how
 * strong they are. `settled` does the drawing, and the tests vary the moment it is given.
 */
import { expect, test } from 'vitest'
import type { MomentKind } from '../../../../../core/moments/MomentKind'
import type { SportsMoment } from '../../../../../core/moments/SportsMoment'
import { RGB } from '../../../../../core/theme/RGB'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { drawn } from '../../testing/drawn'
import { handball } from '.'

/**
 * Pure red and blue, so that marks can be told apart by their exact colour string.
 */
const colours = { homeColour: RGB.fromHex(0xff0000), awayColour: RGB.fromHex(0x0000ff) }

/** What stays in a side's colour: how strong each mark is. */
function settled(kind: MomentKind, fields: Partial<SportsMoment>) {
  const look = presentation(moment(kind, { key: { sport: 'handball', kind }, ...fields }), colours)
  const [stage] = handball.scenes[look.recipe.id]!.stages
  const marks = drawn((context) =>
    stage!.draw(context, { width: 150, height: 78 }, look, look.startedAt + 60_000),
  )
  const strengthsOf = (colour: string) =>
    marks.filter(({ color }) => color === colour).map(({ alpha }) => alpha)
  return { home: strengthsOf('rgb(255, 0, 0)'), away: strengthsOf('rgb(0, 0, 255)') }
}

// Surrounding spaces are ignored and whole numbers are held between 3 and 6. A fraction, twenty
// nines or no text at all count as unreadable and fall back to 3.
test.each([
  ['4', 4],
  [' 5 ', 5],
  ['+12', 6],
  ['-1', 3],
  ['4.5', 3],
  ['9'.repeat(20), 3],
  [undefined, 3],
])('a run of %s goals leaves %i marks behind the goal', (detailText, goals) => {
  const { context } = moment('scoring_run')
  const { home, away } = settled('scoring_run', { side: 'away', context: { ...context, detailText } })
  // The last ball stays on the ground in full colour, while the earlier ones have faded out.
  const lastBall = 1
  expect([home.length, away.filter((strength) => strength === 1).length]).toEqual([0, goals + lastBall])
})

test.each(['full_time', 'final_after_extra_time'] as const)('%s goes by the score alone', (kind) => {
  // The side is fixed to home even where away wins 31 to 30, which shows that it has no influence.
  const goalsAfter = (home: number, away: number) =>
    settled(kind, { side: 'home', scoreAfter: { home, away } })
  expect(goalsAfter(30, 31)).toEqual({ home: [0.4], away: [1] })
  expect(goalsAfter(30, 30)).toEqual({ home: [1], away: [1] })
})

test('a shoot-out resolves to its winner, and to nobody where none is stated', () => {
  const penalties = (side?: 'home' | 'away') => {
    const { home, away } = settled('shootout_final', { side })
    // Each penalty leaves both a ring and a fill, so the strongest mark stands for the side.
    return [home, away].map((strengths) => Math.max(...strengths))
  }
  expect([penalties('home'), penalties('away'), penalties()]).toEqual([
    [1, 0.35],
    [0.35, 1],
    [1, 1],
  ])
})
