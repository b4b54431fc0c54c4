// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen, within } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { PlateMatch } from './PlateMatch'
import { barCaption, plateLabel, widestScore } from './plateWords'
import { ScorePlate } from './ScorePlate'

// `getAnimations` is assigned straight to the prototype, which neither of the two calls before it
// undoes, so it is deleted by hand.
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
  Reflect.deleteProperty(Element.prototype, 'getAnimations')
})

const colours = { primary: '#034694', ink: '#FFFFFF' }
/**
 * A match in play with all that a plate may tell; the tests spread it and change what they are
 * about.
 */
const live: PlateMatch = {
  id: 'm',
  home: { name: 'Rovers', code: 'ROV', score: '2', detail: "Okoro 23'", ...colours },
  away: { name: 'United', code: 'UNI', score: '1', ...colours },
  state: 'live',
  clock: "63'",
  period: 'Second half',
  competition: 'First Division',
  detail: "61' Okoro",
  series: ['home', 'live'],
}
/**
 * It keeps the score of `live`, so the sentences for a match to come also show that its figures
 * aren't spoken.
 */
const scheduled: PlateMatch = {
  ...live,
  state: 'scheduled',
  clock: undefined,
  day: 'Today',
  kickoff: '17:45',
}

// Figures are spoken only if both sides have them: a missing score, or W and L, gives "Rovers v
// United". With scores hidden the minute goes too and "live" takes its place. An empty away name
// leaves out the "v" as well.
test.each<[string, PlateMatch, string]>([
  ['live', live, 'Rovers 2, United 1, 63 minutes'],
  ['hidden', { ...live, scoresHidden: true }, 'Rovers v United, scores hidden, live'],
  ['at a break', { ...live, state: 'break', clock: 'HT' }, 'Rovers 2, United 1, half time'],
  ['without a score', { ...live, home: { ...live.home, score: undefined } }, 'Rovers v United, 63 minutes'],
  [
    'won without figures',
    {
      ...live,
      state: 'finished',
      clock: 'FT',
      home: { ...live.home, score: 'W' },
      away: { ...live.away, score: 'L' },
      outcome: 'Rovers won',
    },
    'Rovers v United, full time, Rovers won',
  ],
  ['to come', { ...scheduled, clock: '16m' }, 'Rovers v United, today at 17:45, starts in 16 minutes'],
  ['on another day', { ...scheduled, day: 'Sat' }, 'Rovers v United, sat at 17:45'],
  ['a motor race', { ...scheduled, away: { ...live.away, name: '' } }, 'Rovers, today at 17:45'],
])('a match %s in one sentence', (_, match, sentence) => {
  expect(plateLabel(match)).toBe(sentence)
})

test('the bar’s tooltip tells what the plate has no room for', () => {
  expect(barCaption(live)).toBe("Second half, First Division, 61' Okoro. Drag to move the bar.")
  const won = { ...live, period: undefined, outcome: 'Rovers won 5–4 on penalties' }
  // The outcome takes the place of the last event, so Okoro's goal is no longer told.
  expect(barCaption(won)).toBe('First Division, Rovers won 5–4 on penalties. Drag to move the bar.')
  // The period goes along with the goal when scores are hidden.
  expect(barCaption({ ...live, scoresHidden: true })).toBe('First Division. Drag to move the bar.')
  // Empty texts leave no stray commas behind.
  expect(barCaption({ ...scheduled, period: '', competition: '', detail: '' })).toBe('Drag to move the bar.')
})

test('the bar makes room for the longer score', () => {
  const scores = [
    ['2', '1'],
    ['9', '10'],
    ['104', '98'],
    ['194/9', '7'],
  ]
  // The longer side decides, whichever it is: 9 and 10 give '2'. One character each gives no step,
  // and the five of 194/9 still give '4'.
  const steps = scores.map(([home, away]) =>
    widestScore({ ...live, home: { ...live.home, score: home }, away: { ...live.away, score: away } }),
  )
  expect(steps).toEqual([undefined, '2', '3', '4'])
})

test('a tile tells the news first, which then isn’t cut', () => {
  const { container } = render(<ScorePlate size="tile" {...live} />)
  // The bar's caption has these two the other way round.
  expect(container.textContent).toContain("61' Okoro, First Division")
})

test.each(['bar', 'tile', 'hero'] as const)('with scores hidden a %s plate shows no digit', (size) => {
  const { container } = render(<ScorePlate size={size} {...live} scoresHidden />)
  // The doubled letter is the crest's, which has no picture here, followed by the code.
  expect(container.textContent).toMatch(/^RROV.*UUNI.*Live/)
  expect(container.textContent).not.toMatch(/\d|Okoro/)
  expect(container.querySelectorAll('.ty-led-fade')).toHaveLength(1)
})

test('before the match its start stands between the sides, and its day at the end', () => {
  // The kick-off stays although scores are hidden and it is made of digits.
  const { container, rerender } = render(<ScorePlate size="bar" {...scheduled} scoresHidden />)
  expect(container.textContent).toBe('RROV17:45UUNIToday')
  // `clockRunning` counts even though the match isn't live, and the clock takes the day's place.
  rerender(<ScorePlate size="bar" {...scheduled} clock="16m" clockRunning />)
  expect(container.textContent).toBe('RROV17:45UUNI16m')
  expect(container.querySelector('[data-running]')?.textContent).toBe('16m')
  expect(container.querySelector('.ty-led-fade')).toBeNull()
})

test('a page of plates looks for its fading lights once, before they are seen', async () => {
  const getAnimations = vi.fn(() => [])
  vi.stubGlobal('CSSAnimation', class {})
  Object.assign(Element.prototype, { getAnimations })
  // None of these lights is lit, so nothing else looks.
  const over: PlateMatch = { ...live, state: 'finished', series: undefined }
  render(['a', 'b', 'c'].map((id) => <ScorePlate key={id} size="tile" {...over} />))
  // Lets waiting microtasks run before the looks are counted.
  await Promise.resolve()
  expect(getAnimations).toHaveBeenCalledTimes(1)
})

test('a plate is a picture, a button, or a group with the names as buttons', () => {
  const [onOpen, onOpenTeam] = [vi.fn(), vi.fn()]
  const { rerender } = render(<ScorePlate size="hero" {...live} />)
  expect(screen.getByRole('img', { name: plateLabel(live) })).toBeDefined()
  expect(screen.queryByRole('button')).toBeNull()

  rerender(<ScorePlate size="hero" {...live} onOpenTeam={onOpenTeam} />)
  // A reader's arrow keys find only words.
  expect(within(screen.getByRole('group')).getByText(plateLabel(live))).toBeDefined()
  fireEvent.click(screen.getByRole('button', { name: 'Open United' }))
  expect(onOpenTeam.mock.calls).toEqual([['away']])

  rerender(<ScorePlate size="hero" {...live} onOpen={onOpen} onOpenTeam={onOpenTeam} />)
  // Throws if there are several buttons, so this also shows that with `onOpen` the names are none,
  // even though `onOpenTeam` is given.
  fireEvent.click(screen.getByRole('button'))
  expect(onOpen).toHaveBeenCalledTimes(1)
})

/** Everything in the page is that wide, and has that much room. */
function widths(room: number, width: number) {
  // The getters sit on the prototype, so they also answer for elements drawn later.
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(room)
  vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(width)
}

test.each(['bar', 'tile', 'hero'] as const)('only a word is drawn smaller to fit the end of a %s', (size) => {
  // The plate before it is removed first, or the second 'Postponed' would be found twice.
  const scaleOf = (clock: string) => {
    cleanup()
    render(<ScorePlate size={size} {...live} clock={clock} />)
    return screen.getByText(clock).style.scale
  }
  // 54 / 72 is 0.75 for the word; the time is just as wide but isn't scaled.
  widths(54, 72)
  expect([scaleOf('Postponed'), scaleOf("45+2'")]).toEqual(['0.75', ''])
  // 54 / 540 would be 0.1, but the clock goes no smaller than 0.6.
  widths(54, 540)
  expect(scaleOf('Postponed')).toBe('0.6')
})

test.each(['bar', 'tile'] as const)('a long name on a %s is drawn as small as its block asks for', (size) => {
  // 36 / 72 is 0.5, less than the clock's 0.6 would allow.
  widths(36, 72)
  const home = { ...live.home, code: 'CARDOSO', serving: true }
  render(<ScorePlate size={size} {...live} home={home} />)
  const name = screen.getByText('CARDOSO')
  expect(name.style.scale).toBe('0.5')
  // The dot that says who serves.
  expect(name.childElementCount).toBe(1)
  // Measured as too wide like all the rest, but with three characters it is within the four that
  // count as fitting.
  expect(screen.getByText('UNI').style.scale).toBe('')
})
