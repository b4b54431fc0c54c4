/*
 * Checks the bar's geometry with plain numbers, needing no window or display. The computed home
 * place is passed on to the scene and anchor functions, which must agree on one corner, and
 * snapping is tried on both sides of its limit.
 */
import { describe, expect, it } from 'vitest'
import type { Rectangle } from '../windows/rectangles'
import {
  barAnchor,
  barCorner,
  gripScale,
  oppositeCorner,
  sceneBarBounds,
  scoreBarHome,
  snapToWorkArea,
} from './barPlacement'

const rect = (x: number, y: number, width: number, height: number): Rectangle => ({ x, y, width, height })
const display = rect(0, 0, 1920, 1080)
/** With a taskbar of 40 at the bottom. */
const workArea = rect(0, 0, 1920, 1040)

describe('the score bar', () => {
  const bar = (x: number, y: number) => rect(x, y, 300, 56)

  it('starts at the bottom right, and its scene opens from there', () => {
    const home = scoreBarHome(workArea, { width: 300, height: 56 })
    expect(home).toEqual(bar(1604, 968))
    // The scene keeps the bar's corner at (1904, 1024): 1904 - 480 = 1424 and 1024 - 144 = 880.
    expect(sceneBarBounds(home, workArea, { width: 480, height: 144 })).toEqual({
      bounds: rect(1424, 880, 480, 144),
      corner: 'bottomRight',
    })
    expect(barAnchor(home, workArea).point).toEqual({ x: 1904, y: 1024 })
    expect(oppositeCorner('bottomRight')).toBe('topLeft')
    // This bar's centre is exactly the area's, (960, 520). Only a greater centre counts as right
    // or bottom, so a tie gives the top left.
    expect(barCorner(bar(810, 492), workArea)).toBe('topLeft')
  })

  it.each([
    ['standard', 300, 670],
    // It is never left of the middle.
    ['largest', 600, 387],
  ])('starts right of the start menu of KDE on a laptop, at its %s size', (_size, width, x) => {
    const laptop = rect(0, 0, 1366, 724)
    const size = { width, height: 56 }
    // 1366 * 0.71 - 300 is 669.86, so 670. At a width of 600 that gives 369.86, less than the
    // centred 383 plus 4, so 387 wins.
    expect(scoreBarHome(laptop, size, 'middle')).toEqual({ x, y: 652, ...size })
  })

  it('snaps to an edge it is dropped near', () => {
    expect(snapToWorkArea(bar(10, 500), workArea)).toEqual(bar(0, 500))
    expect(snapToWorkArea(bar(13, 500), workArea)).toEqual(bar(13, 500))
    expect(snapToWorkArea(bar(1630, 500), workArea)).toEqual(bar(1620, 500))
    // Where the bar may sit over the taskbar.
    expect(snapToWorkArea(bar(500, 974), workArea, 12, display)).toEqual(bar(500, 984))
    // The lower edge, 1064, is 24 from the work area's and 16 from the display's, both more than
    // 12.
    expect(snapToWorkArea(bar(500, 1008), workArea, 12, display)).toEqual(bar(500, 1008))
    expect(snapToWorkArea(bar(500, 1020), workArea, 12, display)).toEqual(bar(500, 1024))
  })

  it('grows with the distance of the pointer from its anchor', () => {
    const anchor = { x: 0, y: 0 }
    expect(gripScale(1, anchor, { x: 30, y: 40 }, { x: 60, y: 80 }, 2)).toBe(2)
    expect(gripScale(1, anchor, { x: 30, y: 40 }, { x: 60, y: 80 }, 1.4)).toBe(1.4)
    // Pressed on the anchor itself, the first distance is 0 and can't divide, so the starting
    // scale stays.
    expect(gripScale(1.2, anchor, anchor, { x: 60, y: 80 }, 2)).toBe(1.2)
  })
})
