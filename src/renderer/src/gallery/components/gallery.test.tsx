// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen, within } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { TallyfinProvider } from '../../theme/TallyfinProvider'
import { Gallery } from '../Gallery'
import { barFromQuery, scored } from './barFromQuery'

afterEach(cleanup)

test('the address may name the score bar’s sides', () => {
  const bar = (value: string) => {
    const match = barFromQuery(`?view=gallery&bar=${value}`)
    return match && [match.home, match.away].map(({ name, code, score }) => `${name} ${code} ${score}`)
  }
  // The address gives the code and the score, while the name stays that of the sample team on that
  // side.
  expect(bar('HOU:58,OKC:58')).toEqual(['Arsenal HOU 58', 'Chelsea OKC 58'])
  expect(bar('IND:194/9,AUS:336/8d')).toEqual(['Arsenal IND 194/9', 'Chelsea AUS 336/8d'])
  // Only the first two pieces around the colons count, so ":9" is dropped, and any text that isn't
  // empty will do for a code.
  expect(bar('HOU:58:9,a long one:58')).toEqual(['Arsenal HOU 58', 'Chelsea a long one 58'])
  // In order: one side, three sides, no code, an empty score, no score at all, and four digits
  // where three are the limit.
  const refused = ['HOU:58', 'A:1,B:2,C:3', ':58,OKC:58', 'HOU:,OKC:58', 'HOU,OKC:58', 'HOU:1000,OKC:58']
  for (const value of [...refused, 'HOU:1/100,OKC:58', 'HOU:5-8,OKC:58', ''])
    expect(bar(value)).toBeUndefined()
  expect(barFromQuery('?view=gallery')).toBeUndefined()
  // The three-digit limit holds for the address only, so 999 goes on to 1000.
  expect(['58', '999', '194/9'].map(scored)).toEqual(['59', '1000', '194/9'])
})

test('what is done in one place of the page shows in every other', () => {
  // Comes before render because Gallery reads the address once, when it mounts.
  history.replaceState(null, '', '?view=gallery')
  render(<Gallery />, { wrapper: TallyfinProvider })

  const bells = () => screen.getAllByRole('button', { name: 'Remind me about Arsenal v Leeds United' })
  const areOn = () => bells().map((bell) => bell.getAttribute('aria-pressed'))
  // One bell is in the window sketch and the other in the section of week rows.
  expect(areOn()).toEqual(['true', 'true'])
  fireEvent.click(bells()[0]!)
  expect(areOn()).toEqual(['false', 'false'])

  const bar = within(screen.getByTestId('gallery-scorebar'))
  fireEvent.click(bar.getByRole('button', { name: 'Score for Chelsea' }))
  expect(bar.getAllByRole('button', { name: 'Arsenal 2, Chelsea 2, 63 minutes' })).toHaveLength(2)

  const bars = screen.getByTestId('gallery-infobars')
  for (const close of within(bars).getAllByRole('button', { name: 'Close' })) fireEvent.click(close)
  // Only the section's heading is left once every bar is closed.
  expect(bars.textContent).toBe('Info bars')
})
