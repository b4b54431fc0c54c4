// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen, within } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { MatchRow } from './MatchRow'
import type { MatchRowProps } from './MatchRowProps'
import { RowGroup } from './RowGroup'
import { StandingsTable } from './StandingsTable'

// Queries on `screen` search the whole document, so rows left from an earlier test would be found
// too.
afterEach(cleanup)

const colours = { primary: '#034694', ink: '#FFFFFF' }
const [home, away] = [
  { name: 'Rovers', ...colours },
  { name: 'United', ...colours },
]
/**
 * Has no state, so it counts as scheduled; its score must then stay out of the row, which the
 * first case below checks.
 */
const shared: MatchRowProps = { home, away, when: 'Today', time: '17:45', score: { home: '2', away: '1' } }

/** Of each row: what stands at its end, and what a screen reader adds to the names. */
test.each<[Partial<MatchRowProps>, string, string]>([
  [{}, '17:45Today', 'Today at 17:45'],
  [{ note: 'Postponed' }, 'PostponedToday', 'Today, Postponed'],
  [{ state: 'live', clock: "63'" }, "63'2–1", 'Rovers 2, United 1, 63 minutes'],
  [{ state: 'live' }, '2–1', 'Rovers 2, United 1'],
  [{ state: 'live', clock: "63'", scoresHidden: true }, 'LiveHidden', 'scores hidden, live'],
  [{ state: 'break', clock: 'HT' }, 'HT2–1', 'Rovers 2, United 1, half time'],
  [
    { state: 'live', clock: '2.2 ov', score: { home: '60/2', away: '–' } },
    '2.2 ov60/2',
    'Rovers 60 for 2, United yet to bat, 2.2 overs',
  ],
  [{ state: 'finished' }, '2–1Full time', 'Rovers 2, United 1, full time'],
  [{ state: 'finished', note: 'AET' }, '2–1AET', 'Rovers 2, United 1, after extra time'],
  [{ state: 'finished', scoresHidden: true }, 'Hidden', 'scores hidden, full time'],
])('a row with %o ends with "%s"', (props, end, spoken) => {
  const onOpen = vi.fn()
  // Compact leaves out the day column and the bell, so the text holds just crests, names and
  // status.
  const { container } = render(<MatchRow {...shared} {...props} density="compact" onOpen={onOpen} />)
  // "RU" comes from the two crests, which have no picture here. Text content joins elements
  // without spaces, hence ends such as "17:45Today".
  expect(container.textContent).toBe(`RURovers v United${end}`)
  // A string name must match in full, so finding the button checks the whole sentence.
  fireEvent.click(screen.getByRole('button', { name: `Rovers v United, ${spoken}` }))
  expect(onOpen).toHaveBeenCalledTimes(1)
})

test('a row bears marks of what it shows, also those that no style reads', () => {
  const marks = (props: Partial<MatchRowProps>) => {
    const { container } = render(<MatchRow home={home} away={away} {...props} />)
    // The spread copies the live dataset into a plain object that can be compared as a whole.
    return { ...container.querySelector<HTMLElement>('[data-density]')!.dataset }
  }
  // The competition makes a second line, so there is no `lines` mark; the missing day is marked
  // "none".
  expect(marks({ competition: 'Cup' })).toEqual({ density: 'regular', state: 'scheduled', when: 'none' })
  expect(marks({ competition: 'Cup', when: 'Today', onOpen: () => {} })).toEqual({
    density: 'regular',
    state: 'scheduled',
    clickable: 'true',
  })
})

test('a match that is over takes its day along, for a narrow list and for a screen reader', () => {
  render(<MatchRow {...shared} state="finished" onOpen={() => {}} />)
  // One stands in the day column, the other beside the result; both are in the document, whatever
  // the styles show.
  expect(screen.getAllByText('Today')).toHaveLength(2)
  // The button's sentence leaves out the day of a finished match, so the description carries it.
  expect(screen.getByRole('button').getAttribute('aria-description')).toBe('Today')
})

test('only a match to come has a bell, and a muted one does nothing', () => {
  const onToggleReminder = vi.fn()
  // Looks the bell up anew after each render, and gives null instead of throwing when there is
  // none.
  const bell = () => screen.queryByRole('button', { name: 'Remind me about Rovers v United' })
  const { rerender } = render(<MatchRow {...shared} reminder onToggleReminder={onToggleReminder} />)
  expect(bell()?.getAttribute('aria-pressed')).toBe('true')
  fireEvent.click(bell()!)
  expect(onToggleReminder).toHaveBeenCalledTimes(1)

  rerender(<MatchRow {...shared} reminder reminderMuted onToggleReminder={onToggleReminder} />)
  // The reminder is still set, but muting makes the toggle unpressed.
  expect(bell()?.getAttribute('aria-pressed')).toBe('false')
  expect(bell()?.getAttribute('aria-disabled')).toBe('true')
  fireEvent.click(bell()!)
  // Still the one call from before: the click on the muted bell added none.
  expect(onToggleReminder).toHaveBeenCalledTimes(1)

  // A live row keeps the bell's room but puts no toggle in it.
  rerender(<MatchRow {...shared} state="live" onToggleReminder={onToggleReminder} />)
  expect(bell()).toBeNull()
  // This match is scheduled again, so it is the compact density alone that leaves out the bell.
  rerender(<MatchRow {...shared} density="compact" onToggleReminder={onToggleReminder} />)
  expect(bell()).toBeNull()
})

test('a group is a named list of its rows', () => {
  render(
    <RowGroup label="My Week">
      <MatchRow {...shared} />
      {false}
      <MatchRow {...shared} />
    </RowGroup>,
  )
  // Three children give two items, because `false` is not an element and gets no list item.
  expect(within(screen.getByRole('list', { name: 'My Week' })).getAllByRole('listitem')).toHaveLength(2)
})

test('a table shows the columns in which there is something', () => {
  // Between them the rows cover a positive, a zero and a negative difference, and a missing number
  // of games played.
  const rows = [
    { rank: 1, team: home, played: 3, goalDiff: 12, followed: true },
    { rank: 2, team: away, played: 3, goalDiff: 0 },
    { rank: 3, team: { ...away, name: 'Athletic' }, goalDiff: -4 },
  ]
  // Reads the head as well as the body; each heading joins its short form and its hidden full one,
  // as in "PPlayed".
  const cells = () =>
    screen.getAllByRole('row').map((row) => [...row.children].map(({ textContent }) => textContent))
  const { rerender } = render(<StandingsTable caption="Group A" rows={rows} />)
  expect(screen.getByRole('table', { name: 'Group A' })).toBeDefined()
  // No row has wins, draws, losses or points, so those columns are gone, while "Played" stays with
  // one empty cell.
  expect(cells()).toEqual([
    ['#Position', 'Team', 'PPlayed', 'GDGoal difference'],
    ['1', 'RRovers, followed', '3', '+12'],
    ['2', 'UUnited', '3', '0'],
    ['3', 'AAthletic', '', '-4'],
  ])

  const onOpenTeam = vi.fn()
  rerender(<StandingsTable caption="Group A" rows={rows} columns={['points']} onOpenTeam={onOpenTeam} />)
  // A column asked for by name is shown although no row has points, so its cell is empty.
  expect(cells()[1]).toEqual(['1', 'RRovers, followed', ''])
  fireEvent.click(screen.getByRole('button', { name: 'United' }))
  // The callback gets the whole row, not just the team or its name.
  expect(onOpenTeam).toHaveBeenCalledWith(rows[1])
})
