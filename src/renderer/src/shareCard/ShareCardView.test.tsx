// @vitest-environment happy-dom
import { cleanup, fireEvent, render } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { ShareCard } from '../../../core/ui/match/ShareCard'
import { FittedName } from './FittedName'
import { ShareCardView } from './ShareCardView'

// The width spies sit on the shared prototype and would give later tests false measurements if
// left in place.
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
})

/**
 * There is a home crest id but no away one, and the crest test depends on that difference.
 */
const card: ShareCard = {
  sport: 'esports',
  typeName: 'Dota 2',
  mark: { kind: 'asset', value: 'title-dota-2' },
  startNoun: 'Starts',
  homeName: 'Tundra Esports',
  awayName: 'Evil Geniuses',
  homeCode: 'TUN',
  awayCode: 'EG',
  competitionLine: 'Riverside Major, best of 3',
  timeLine: 'Sat 17 Oct 19:00',
  zoneLine: 'UTC',
  homeCrestId: 'es:tm:1',
  homeColour: { r: 1, g: 0.5, b: 0 },
}
const crest = 'data:image/png;base64,AAAA'

// The share of room is 400 / need. For 600 that is two thirds, and 51px becomes 34px. For 1200 it
// is a third, held at half, so 25.5px with the end cut.
test.each([
  [400, 'full size', '51px', 'clip'],
  [600, 'a smaller size', '34px', 'clip'],
  [1200, 'half its size, cut', '25.5px', 'ellipsis'],
])('a name %i wide, where 400 fit, is drawn in %s', (need, _how, fontSize, textOverflow) => {
  // The test DOM does no layout, so the widths are supplied. They must be in place before
  // rendering, because the name is measured during it.
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(400)
  vi.spyOn(HTMLElement.prototype, 'scrollWidth', 'get').mockReturnValue(need)
  const { getByText } = render(<FittedName text="Rovers" isFitted className="" />)
  expect(getByText('Rovers').style).toMatchObject({ fontSize, textOverflow })
})

test('a card says who plays whom, in what and when', () => {
  const { container } = render(<ShareCardView card={card} />)
  expect(container.textContent).toBe(
    'Tundra EsportsTUNvEvil GeniusesEGDota 2Riverside Major, best of 3StartsSat 17 Oct 19:00UTC',
  )
})

test('a side shows its crest only where it may, and the sport’s glyph where that fails', () => {
  const { container, rerender } = render(<ShareCardView card={card} homeCrest={crest} awayCrest={crest} />)
  const crests = () => container.querySelectorAll(`img[src="${crest}"]`)
  const glyphs = () => container.querySelectorAll('svg')
  // Both crests are passed, but without an away id that side shows its glyph.
  expect([crests().length, glyphs().length]).toEqual([1, 1])
  fireEvent.error(crests()[0]!)
  expect([crests().length, glyphs().length]).toEqual([0, 2])

  // Of a game that the program has no drawing for, the name remains.
  const images = () => container.querySelectorAll('img').length
  // The one picture left is the game's own mark, as the failed crest has been taken away.
  expect(images()).toBe(1)
  // Only the mark changes. It has no picture, so the type name is all that tells the game.
  rerender(<ShareCardView card={{ ...card, mark: { kind: 'asset', value: 'title-chess' } }} />)
  expect([images(), container.textContent]).toEqual([0, expect.stringContaining('Dota 2')])
})
