// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { Incident } from '../../../../../core/model/Incident'
import { RGB } from '../../../../../core/theme/RGB'
import { match } from '../../../../../testing/match'
import { Lineups } from './Lineups'
import { MapRows } from './MapRows'
import { MinuteStrip } from './MinuteStrip'
import { StatBars } from './StatBars'
import { timelineItems } from './timelineItems'

// Unmounts what a test drew and gives clientWidth its real getter back, so a faked width can't
// reach the next test.
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
})

/**
 * The id is made from the minute alone, so two goals in one strip need different minutes. Extra is
 * left off entirely when it isn't given.
 */
const goal = (minute: number, side: 'home' | 'away', extra?: number): Incident => ({
  id: `${minute}`,
  type: 'goal',
  minute,
  side,
  ...(extra !== undefined && { extra }),
})

/**
 * Draws a strip at a given width and reads back its height, marks and labels. The width is faked
 * before rendering because useWidth measures as soon as the element is attached, and the test DOM
 * does no layout. Marks carry data-kind and labels don't, which is how the selectors separate
 * them. Only the home side is given a colour.
 */
function strip(width: number, incidents: Incident[]) {
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(width)
  const event = match('football', 'live', { incidents, status: { clock: "90+3'" } })
  const { container } = render(<MinuteStrip event={event} colours={{ homeBlock: RGB.fromHex(0x102040) }} />)
  const { style } = container.firstElementChild as HTMLElement
  const marks = [...container.querySelectorAll<HTMLElement>('[data-kind]')]
  return {
    height: style.height,
    marks: marks.map(({ style }) => style.left),
    isMuted: marks.map(({ style }) => style.background === ''),
    labels: [...container.querySelectorAll<HTMLElement>('[data-side]:not([data-kind])')].map(
      ({ textContent, style }) => `${textContent} ${style.left}`,
    ),
  }
}

test('the minute strip drops labels that would touch, never their marks, and is as high as its labels need', () => {
  // Both sides have a marker, so the height is 28 + 30 = 58. The marks at 58 and 60 minutes lie 20
  // pixels apart, too close for two labels, so the second label goes but its mark stays. The last
  // label sits at 894, ten pixels left of its mark. The away mark is muted because that side has
  // no colour.
  expect(strip(908, [goal(58, 'home'), goal(60, 'home'), goal(90, 'away', 3)])).toEqual({
    height: '58px',
    marks: ['584px', '604px', '904px'],
    isMuted: [false, false, true],
    labels: ["58' 584px", "90+3' 894px"],
  })
  cleanup()
  // With only an away goal, the home side needs just the bare room: 12 + 30 = 42.
  expect(strip(308, [goal(9, 'away')]).height).toBe('42px')
  cleanup()
  // A width of 0 means not measured yet, and no labels are placed until it is.
  expect(strip(0, [goal(9, 'away')]).labels).toEqual([])
})

test('colours too dark to be seen are raised, and text reads on every one', () => {
  const pips = [0x000010, 0xffff00].map((colour, id) => ({
    id,
    label: `Map ${id}`,
    fill: RGB.fromHex(colour),
    isLive: false,
    isScheduled: false,
  }))
  // Only id 1 has a winner's name, so the hidden words are expected in the second row alone.
  render(<MapRows pips={pips} winners={{ 1: 'Southport' }} />)
  const [dark, light] = screen.getAllByRole('listitem')
  // The near-black fill must change, while the yellow one below must come through as it was.
  expect(dark!.style.background).not.toBe('#000010')
  expect([light!.style.background, light!.style.color]).toEqual(['#FFFF00', '#000000'])
  expect(light!.textContent).toBe('Map 1won by Southport')
})

test('a side without a colour has a grey bar, and nothing to nothing splits it in half', () => {
  // The share is given as 0.5 here; StatBars only turns it into a width and doesn't work it out
  // from 0 and 0.
  const row = { label: 'Shots', home: '0', away: '0', spoken: 'Shots 0 to 0', homeShare: 0.5 }
  render(<StatBars rows={[row]} colours={{}} />)
  const bar = screen.getByRole('listitem').lastElementChild as HTMLElement
  const home = bar.firstElementChild as HTMLElement
  expect([bar.style.background, home.style.background, home.style.width]).toEqual([
    '#A39F97',
    '#FFFFFF',
    '50%',
  ])
})

test('a line-up that is not out yet leaves its column empty', () => {
  const away = { starting: [{ id: 'a', name: 'Okoro', number: 9 }], bench: [] }
  const { container } = render(
    <Lineups event={{ lineups: { away } }} names={{ home: 'Rovers', away: 'United' }} />,
  )
  const columns = [...container.firstElementChild!.children].map(({ textContent }) => textContent)
  // The first column is there but empty, which shows that the away side has kept its place on the
  // right.
  expect(columns).toEqual(['', 'United9Okoro'])
  expect(screen.getByRole('list', { name: 'United starting players' })).toBeTruthy()
})

test('an icon is spoken unless the words beside it say the same', () => {
  const row = { id: 'a', side: 'home', minuteText: "9'", chip: 'plain' } as const
  const spoken = timelineItems([
    { kind: 'row', row: { ...row, primary: 'Okoro', icon: { kind: 'videoReview' } } },
    {
      kind: 'row',
      row: { ...row, primary: 'Okoro', secondary: 'Yellow card', icon: { kind: 'yellowCard' } },
    },
    { kind: 'row', row: { ...row, primary: 'Okoro', chip: 'red' } },
    { kind: 'halfTime', text: 'HT 1–0' },
  ]).map((entry) => (entry.kind === 'incident' ? [entry.type, entry.chip, entry.spoken] : entry.text))
  // A video review isn't mentioned in the words, so it is spoken; the yellow card is already named
  // by the secondary text, so its spoken name is empty. A row without an icon has no spoken field
  // at all.
  expect(spoken).toEqual([
    ['yellow', 'plain', 'var'],
    ['yellow', 'plain', ''],
    ['red', 'red', undefined],
    'HT 1–0',
  ])
})
