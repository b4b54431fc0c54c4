// @vitest-environment happy-dom
import { cleanup, render } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { RGB } from '../../../../../core/theme/RGB'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { drawn } from '../../testing/drawn'
import { SceneHandClock } from '../../testing/SceneHandClock'
import { footballInterruptions } from '.'

// Unmounts the page rendered by one row, so that the next row's text query can't find it.
afterEach(cleanup)

const blue = 'rgb(0, 0, 255)'
const white = 'rgb(255, 255, 255)'
const muted = 'rgb(163, 159, 151)'

// Each row gives the stated winner, the resting colour and length of the home and away lanes, and
// the caption expected in the page.
test.each([
  // The lanes' ends as parts of the way to the centre.
  ['away', [muted, 0.22], [blue, 1], 'Won by Southport'],
  ['home', [white, 1], [muted, 0.22], 'Won by Northgate'],
  [undefined, [white, 0.5], [white, 0.5], undefined],
] as const)('a walkover names only a winner that is stated: %s', (side, home, away, line) => {
  const look = presentation(moment('walkover', { side }), { awayColour: RGB.fromHex(0x0000ff) })
  const { stages, View } = footballInterruptions.scenes['football.walkover.v1']!
  const marks = drawn((context) =>
    stages[0]!.draw(context, { width: 150, height: 78 }, look, look.startedAt + 60_000),
  )
  // The scene fills just the two lanes, home first; the centre line and the caps are strokes and
  // drop out here.
  const lanes = marks.filter(({ kind }) => kind === 'fill')
  // The field is 12 points narrower than the stage, which leaves 69 points from either edge to the
  // centre.
  const reach = (150 - 12) / 2
  expect(lanes.map(({ color, path }) => [color, path.boundingRect.width / reach])).toEqual(
    [home, away].map(([colour, length]) => [colour, expect.closeTo(length)]),
  )

  new SceneHandClock(0)
  const page = render(<View presentation={look} />)
  // With no winner the query returns null, and the optional chain turns that into the `undefined`
  // of the last row.
  expect(page.queryByText(/won by/i)?.textContent).toBe(line)
})
