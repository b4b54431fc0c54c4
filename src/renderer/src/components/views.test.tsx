// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { FollowButton } from './FollowButton'
import { InfoBar } from './InfoBar'
import { Crest } from './identity/Crest'
import { Flag } from './identity/Flag'
import { monogram } from './identity/monogram'
import { SportTile } from './SportTile'

// The pictures are laid among the resources by the build.
vi.mock('./identity/flagUrl', () => ({
  // The stub knows a single file and gives undefined for the rest, so in the flag test below only
  // the code for France has a picture to draw.
  flagUrl: (file: string) => (file === 'fr.svg' ? '/fr.svg' : undefined),
}))

// Without this, markup from an earlier test would stay in the document and a later getByRole could
// fail on finding two matches.
afterEach(cleanup)

test('a name’s letter is that of its first telling word', () => {
  // In order: "FC", "AS" and "Team" are passed over for B, R and L; "FC" alone has nothing after
  // it and gives F; an empty name gives a question mark; outer spaces are dropped and "ö" is
  // raised to Ö.
  const names = ['FC Barcelona', 'AS Roma', 'Team Liquid', 'FC', '', ' ölme ']
  expect(names.map(monogram).join('')).toBe('BRLF?Ö')
})

test('the next team gets a crest of its own, until one fails to load: then letters stay', () => {
  const crest = (src: string) => <Crest name="Rovers" src={src} fill="#000000" text="#FFFFFF" />
  const { container, rerender } = render(crest('/a'))
  const image = () => container.querySelector('img')
  // Kept to compare by identity. The new src alone would also pass if the old img element were
  // reused for the next team.
  const first = image()
  rerender(crest('/b'))
  expect([image()?.getAttribute('src'), image() === first]).toEqual(['/b', false])
  // The failure belongs to '/b', yet the crest must still show the letter when '/c' arrives, with
  // no img tried again.
  fireEvent.error(image()!)
  expect(container.textContent).toBe('R')
  rerender(crest('/c'))
  expect([container.textContent, image()]).toEqual(['R', null])
})

test('a flag is drawn four by three, or takes no room', () => {
  const kinds = new Set(['flags'] as const)
  const { container, rerender } = render(<Flag code="FR" kinds={kinds} />)
  // Attributes are read as strings. The default height of 10 gives a width of 13.3, drawn as 13; a
  // height of 12 gives exactly 16.
  const size = () => ['width', 'height'].map((side) => container.querySelector('img')?.getAttribute(side))
  expect(size()).toEqual(['13', '10'])
  rerender(<Flag code="fr" kinds={kinds} height={12} />)
  expect(size()).toEqual(['16', '12'])
  for (const [code, shown] of [
    ['World', kinds],
    ['xx', kinds],
    [undefined, kinds],
    ['fr', new Set()],
  ] as const) {
    // The cast serves the type check alone: the empty set in the last case doesn't have the type
    // of `kinds`.
    rerender(<Flag code={code} kinds={shown as typeof kinds} />)
    expect(container.innerHTML).toBe('')
  }
})

test('a follow button says what it follows and whether it does', () => {
  const onToggle = vi.fn()
  const { rerender } = render(<FollowButton name="Rovers" following={false} onToggle={onToggle} />)
  // A double click is one.
  for (const detail of [1, 2]) {
    // `detail` is the browser's click count, so 1 and 2 make up a double click. The prop stays
    // false between them, so the second lookup finds the same unpressed button, and the handler
    // must have run once.
    fireEvent.click(screen.getByRole('button', { name: 'Follow Rovers', pressed: false }), { detail })
  }
  rerender(<FollowButton name="Rovers" following onToggle={onToggle} />)
  expect(screen.getByRole('button', { name: 'Following Rovers', pressed: true })).toBeDefined()
  expect(onToggle).toHaveBeenCalledTimes(1)
})

test('only an error interrupts, and only a bar that can be closed has a cross', () => {
  const [onClick, onClose] = [vi.fn(), vi.fn()]
  const { rerender } = render(<InfoBar title="Late" message="Scores may be late." />)
  expect(screen.getByRole('status').textContent).toBe('Late Scores may be late.')
  expect(screen.queryByRole('button')).toBeNull()
  rerender(
    <InfoBar
      severity="error"
      message="Offline."
      action={{ label: 'Try again', onClick }}
      onClose={onClose}
    />,
  )
  expect(screen.getByRole('alert')).toBeDefined()
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }))
  fireEvent.click(screen.getByRole('button', { name: 'Close' }))
  expect([onClick.mock.calls.length, onClose.mock.calls.length]).toEqual([1, 1])
})

test('a sport’s tile is a toggle only where one is chosen', () => {
  const { rerender } = render(<SportTile name="Tennis" liveCount={0} onOpen={() => {}} />)
  // The attribute must be absent, not "false": a tile without `selected` is a plain button, while
  // `selected={false}` below makes it an unpressed toggle.
  expect(screen.getByRole('button', { name: 'Tennis' }).hasAttribute('aria-pressed')).toBe(false)
  rerender(<SportTile name="Tennis" liveCount={3} selected={false} onOpen={() => {}} />)
  expect(screen.getByRole('button', { name: /Tennis\s*3 live/, pressed: false })).toBeDefined()
})
