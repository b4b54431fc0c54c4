/*
 * Checks on which of two displays a full-screen window is found, with each way of converting
 * system pixels in turn. Both displays are asked about, so the window must be on the expected one
 * and not on the other.
 */
import { expect, it } from 'vitest'
import type { Rectangle } from '../windows/rectangles'
import { type DisplayFacilities, fullScreenOnBarDisplay } from './fullScreenOnBarDisplay'

// The second is drawn at 200 %: its pixels begin at 1920, 2160.
const displays = [
  { id: 1, bounds: { x: 0, y: 0, width: 1920, height: 1080 }, scaleFactor: 1 },
  { id: 2, bounds: { x: 960, y: 1080, width: 1920, height: 1080 }, scaleFactor: 2 },
]
/**
 * The second display in system pixels, each of its numbers doubled: 960 to 1920, 1080 to 2160.
 */
const onSecond = { x: 1920, y: 2160, width: 3840, height: 2160 }
const unable = () => {
  throw new Error('Not in this session')
}

// In the last row the window runs from -2000 to 100. Its centre at -950 is on no display, but 100
// pixels of its width reach the first.
it.each<[string, string, Partial<DisplayFacilities>, Rectangle | undefined, string | undefined]>([
  ['no window', 'win32', {}, undefined, undefined],
  ['one display', 'linux', { getAllDisplays: () => displays.slice(0, 1) }, onSecond, '2'],
  ['a rectangle', 'win32', { screenToDipRect: () => displays[1]!.bounds }, onSecond, '2'],
  ['a point', 'linux', { screenToDipPoint: ({ x, y }) => ({ x: x / 2, y: y / 2 }) }, onSecond, '2'],
  ['scale factors alone', 'linux', { screenToDipPoint: unable }, onSecond, '2'],
  ['the most overlap', 'win32', {}, { x: -2000, y: 0, width: 2100, height: 1080 }, '1'],
])('tells the display by %s', (_by, platform, facilities, window, expected) => {
  const screen = { getAllDisplays: () => displays, ...facilities }
  const isOn = (id: string) => fullScreenOnBarDisplay(window, { platform, screen, barDisplayId: () => id })
  const [first, second] = [isOn('1'), isOn('2')]
  // With a single display the answer is yes for whatever id the bar has.
  if (screen.getAllDisplays().length === 1) expect([first, second]).toEqual([true, true])
  else expect([first, second]).toEqual([expected === '1', expected === '2'])
})
