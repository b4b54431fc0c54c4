// @vitest-environment happy-dom
import { cleanup, render } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { SceneHandClock } from '../../testing/SceneHandClock'
import { TeamSportAdminAwardedScene } from './TeamSportAdminAwardedScene'

// Unmounts the page, so that a line rendered for one row can't be found by the query of the next.
afterEach(cleanup)

// Only the row with both a side and a name that isn't blank expects a line.
test.each([
  ['Northgate', 'home', 'Won by Northgate'],
  ['Northgate', undefined, undefined],
  ['  ', 'home', undefined],
] as const)('a match awarded to "%s" (%s) says: %s', (homeName, side, line) => {
  new SceneHandClock(0)
  const key = { sport: 'rugby', kind: 'awarded_result' } as const
  // Lends its context, so that overriding `homeName` leaves the other fields as they were.
  const { context } = moment('awarded_result')
  const awarded = moment('awarded_result', { key, side, context: { ...context, homeName } })
  const { View } = TeamSportAdminAwardedScene('rugbyPitch')
  const page = render(<View presentation={presentation(awarded)} />)
  // `queryByText` gives null where nothing matches, which `?.` turns into the undefined that the
  // rows without a line expect.
  expect(page.queryByText(/won by/i)?.textContent).toBe(line)
})
